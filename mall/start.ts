/**
 * The local mall: every server that the client talks to, in one process, with a fresh story at each run.
 * PORT changes the port; MALL_HOST=0.0.0.0 lets other devices in; MALL_ADDRESS is where its client is served.
 */
import { seedPassword } from './areas/account/seed/people'
import { openMall } from './open'
import { createMall } from './server'

const port = Number(process.env.PORT) || 8080
const address = process.env.MALL_ADDRESS || `http://localhost:${port}`
const app = createMall({ mall: openMall({ say: console.log }) })
await app.listen({ port, host: process.env.MALL_HOST || 'localhost' })
for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => app.close())

console.log(`
  橙屿商城  ${address}

  密码都是 ${seedPassword}，短信验证码都是 123456
  买家  buyer01  buyer02
  商家  owner01  owner02（审核中）  owner03（未通过）  owner04（官方客服）
  店员  staff01（全部权限）  staff02（订单管理）
  审核  ${address}/operator
`)
