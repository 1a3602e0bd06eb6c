import compress from '@fastify/compress'
import files from '@fastify/static'
import websocket from '@fastify/websocket'
import fastify, { type FastifyError, type FastifyInstance } from 'fastify'
import { existsSync } from 'node:fs'
import { resolve } from 'node:path'
import type { AreaRoutes } from './area'
import { areas } from './areas'
import { announceKeys, honourKeys } from './idempotency'
import { readBodies } from './input'
import type { Mall } from './mall'
import { openMall } from './open'
import { operator } from './operator'
import { pictures } from './pictures'
import { answerAs, apiReply, Refusal, refusalFrom, serviceReply } from './replies'
import { onceASecond } from './time'
import { uploads } from './uploads'

interface MallOptions {
  /** Folder of the built client, served at "/". */
  client?: string
  mall?: Mall
}

/** The three services that the client speaks to, and how each puts its answers. */
const services = { api: apiReply, market: serviceReply, mq: serviceReply }

/** A whole mall in one server, with a fresh state unless one is given. */
export function createMall({ client = 'dist', mall = openMall() }: MallOptions = {}) {
  const app = fastify({ logger: { level: 'error' }, forceCloseConnections: true })
  readBodies(app)
  announceKeys(app, ['/api', '/market', '/mq', '/outside'])
  const passTime = onceASecond(mall.now, () => areas.forEach(area => area.passTime?.(mall)))
  app.addHook('preHandler', async () => passTime())
  app.register(compress, { encodings: ['gzip'] })
  app.register(websocket, { options: { maxPayload: 1024 * 1024 } })
  // The services have their own answers to this; see `answerAs`.
  app.setErrorHandler((error: FastifyError, _request, reply) => {
    const refusal = refusalFrom(error)
    return refusal ? reply.code(400).send(refusal.message) : reply.send(error)
  })

  const addRoutes = (part: FastifyInstance, where: Exclude<keyof AreaRoutes, 'desks' | 'passTime'>) => {
    for (const area of areas) for (const add of area[where] ?? []) add(part, mall)
  }

  for (const name of ['api', 'market', 'mq'] as const) {
    app.register(
      async service => {
        honourKeys(service, mall)
        answerAs(service, services[name])
        service.setNotFoundHandler(async ({ method, url }) => {
          const missing = `接口不存在：${method} ${url.split('?')[0]}`
          mall.say(missing)
          throw new Refusal(missing)
        })
        addRoutes(service, name)
      },
      { prefix: `/${name}` },
    )
  }
  app.register(async part => uploads(part, mall))
  app.register(async part => operator(part, Object.assign({}, ...areas.map(({ desks }) => desks?.(mall)))))
  app.register(async part => addRoutes(part, 'own'))
  app.register(
    async part => {
      honourKeys(part, mall)
      addRoutes(part, 'outside')
    },
    { prefix: '/outside' },
  )
  app.register(
    async part => {
      pictures(part)
      addRoutes(part, 'pictures')
    },
    { prefix: '/pictures' },
  )
  if (existsSync(client)) {
    app.register(files, { root: resolve(client) })
    // The names under /assets change with their content.
    app.register(files, {
      root: resolve(client, 'assets'),
      prefix: '/assets/',
      decorateReply: false,
      immutable: true,
      preCompressed: true,
      maxAge: '1y',
    })
  }
  return app
}
