import { existsSync } from 'node:fs'
import { resolve } from 'node:path'
import compress from '@fastify/compress'
import files from '@fastify/static'
import fastify, { type FastifyInstance } from 'fastify'
import { readBodies } from './input'
import { type Mall, openMall } from './mall'
import { pictures } from './pictures'
import { answerAs, apiReply } from './replies'
import { account } from './routes/account'
import { start } from './routes/start'
import { uploads } from './routes/uploads'

export interface MallOptions {
  /** Folder of the built client, served at "/". */
  client?: string
  /** Hears what would reach people outside: text messages, decisions. */
  say?: (line: string) => void
}

type Routes = (app: FastifyInstance, mall: Mall) => void

const mainServer: Routes[] = [start, account]

/** A whole mall in one server, with a fresh state of its own. */
export function createMall({ client = 'dist', say = () => {} }: MallOptions = {}) {
  const app = fastify({ logger: { level: 'error' } })
  const mall = openMall(say)
  readBodies(app)
  app.register(compress, { encodings: ['gzip'] })

  app.register(
    async api => {
      answerAs(api, apiReply)
      for (const routes of mainServer) routes(api, mall)
    },
    { prefix: '/api' },
  )
  app.register(async part => uploads(part, mall))
  app.register(pictures, { prefix: '/pictures' })
  if (existsSync(client)) {
    app.register(files, { root: resolve(client) })
    // The names under /assets change with their content.
    app.register(files, {
      root: resolve(client, 'assets'),
      prefix: '/assets/',
      decorateReply: false,
      immutable: true,
      maxAge: '1y',
    })
  }
  return app
}
