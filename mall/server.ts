import compress from '@fastify/compress'
import files from '@fastify/static'
import websocket from '@fastify/websocket'
import fastify, { type FastifyError } from 'fastify'
import { existsSync } from 'node:fs'
import { resolve } from 'node:path'
import { areaRoutes } from './areas'
import type { Routes } from './area'
import { readBodies } from './input'
import { type Mall, openMall } from './mall'
import { pictures } from './pictures'
import { answerOnce } from './once'
import { answerAs, apiReply, Refusal, refusalFrom, serviceReply } from './replies'
import { account } from './areas/account/routes/account'
import { addresses } from './areas/account/routes/addresses'
import { assets } from './areas/account/routes/invited'
import { bankCards } from './areas/account/routes/bankCards'
import { chat } from './areas/chat/routes/line'
import { cloudAddresses } from './areas/account/routes/cloudAddresses'
import { discounts } from './areas/coupon/routes/redPackets'
import { favourites } from './areas/goods/routes/favourites'
import { follows } from './areas/shop/routes/follows'
import { goods } from './areas/goods/routes/goods'
import { home } from './areas/home/routes/home'
import { identity } from './areas/account/routes/identity'
import { invoices } from './areas/invoice/routes'
import { market } from './areas/home/routes/picks'
import { messages } from './areas/chat/routes/profiles'
import { newcomers } from './areas/points/routes/newcomers'
import { office } from './areas/home/routes/office'
import { operator } from './operator'
import { orderNotices } from './areas/order/routes/notices'
import { orders } from './areas/order/routes/orders'
import { outside } from './areas/account/routes/outside'
import { paymentPage } from './areas/order/routes/paymentPage'
import { timePasser } from './areas/order/passTime'
import { payments } from './areas/order/routes/payments'
import { reviewed } from './areas/account/routes/proofs'
import { reviews } from './areas/review/routes'
import { search } from './areas/goods/routes/search'
import { shops } from './areas/shop/routes/shops'
import { start } from './areas/home/routes/start'
import { uploads } from './uploads'
import { webApplications } from './areas/home/routes/webApplications'

interface MallOptions {
  /** Folder of the built client, served at "/". */
  client?: string
  mall?: Mall
}

/** The three services that the client speaks to, and how each puts its answers. */
const services: {
  area: 'api' | 'market' | 'mq'
  shape: typeof apiReply
  routes: Routes[]
}[] = [
  {
    area: 'api',
    shape: apiReply,
    routes: [
      start,
      account,
      addresses,
      cloudAddresses,
      bankCards,
      shops,
      goods,
      favourites,
      home,
      office,
      identity,
      reviewed,
      orders,
      invoices,
      payments,
    ],
  },
  {
    area: 'market',
    shape: serviceReply,
    routes: [market, search, newcomers, discounts, assets],
  },
  { area: 'mq', shape: serviceReply, routes: [messages, follows, reviews, orderNotices] },
]

/** A whole mall in one server, with a fresh state unless one is given. */
export function createMall({ client = 'dist', mall = openMall() }: MallOptions = {}) {
  const app = fastify({ logger: { level: 'error' }, forceCloseConnections: true })
  readBodies(app)
  app.addHook('preHandler', timePasser(mall))
  app.register(compress, { encodings: ['gzip'] })
  app.register(websocket, { options: { maxPayload: 1024 * 1024 } })
  // The services have their own answers to this; see `answerAs`.
  app.setErrorHandler((error: FastifyError, _request, reply) => {
    const refusal = refusalFrom(error)
    return refusal ? reply.code(400).send(refusal.message) : reply.send(error)
  })

  for (const { area, shape, routes } of services) {
    app.register(
      async service => {
        answerOnce(service, mall)
        answerAs(service, shape)
        service.setNotFoundHandler(async ({ method, url }) => {
          const missing = `接口不存在：${method} ${url.split('?')[0]}`
          mall.say(missing)
          throw new Refusal(missing)
        })
        for (const add of [...routes, ...areaRoutes.flatMap(one => one[area] ?? [])]) add(service, mall)
      },
      { prefix: `/${area}` },
    )
  }
  app.register(async part => chat(part, mall), { prefix: '/mq' })
  app.register(async part => uploads(part, mall))
  app.register(async part => operator(part, mall))
  app.register(async part => outside(part, mall), { prefix: '/outside' })
  app.register(async part => paymentPage(part, mall), { prefix: '/outside' })
  app.register(
    async part => areaRoutes.flatMap(({ outside = [] }) => outside).forEach(add => add(part, mall)),
    { prefix: '/outside' },
  )
  app.register(async part => webApplications(part))
  app.register(pictures, { prefix: '/pictures' })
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
