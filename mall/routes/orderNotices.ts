import type { FastifyInstance } from 'fastify'
import { role } from '../../src/common/roles'
import { buyer, owner, staff } from '../../src/common/session'
import { readJson } from '../../src/common/text'
import { noticeKinds } from '../../src/features/order/sendNotices'
import type { Addressee } from '../areas/chat/tables'
import { inputOf, number, text } from '../input'
import type { Mall } from '../mall'
import { ownOrder } from '../orders/sides'
import { Refusal } from '../replies'

const titles: Record<number, string> = { 1: '交易通知', 2: '物流通知', 3: '发票通知', 5: '区域服务' }

/** Messaging service: what happens to an order reaches its other side, whoever the request names. */
export function orderNotices(app: FastifyInstance, mall: Mall) {
  app.post('/user/updateConversationByUserAndType', async request => {
    const { subType, payload } = inputOf(request)
    const kind = number(subType)
    if (!titles[kind]) throw new Refusal('通知类型不正确')
    const { orderId } = readJson<{ orderId?: number }>(text(payload), {})
    const { order, side } = ownOrder(mall, mall.speaker(request), orderId)

    const isToBuyer =
      side !== 'buyer' && !(kind === noticeKinds.service && order.order_confirmation_status === 0)
    const toBuyer: Addressee = { userType: buyer, userId: order.userID }
    const toShop: Addressee =
      kind === noticeKinds.service && order.dispatch_id
        ? { userType: staff, userId: order.dispatch_id, role: role.area }
        : { userType: owner, userId: order.ShopID, role: role.orders }
    const { ID } = mall.store.serviceNotices.create({
      ...(isToBuyer ? toBuyer : toShop),
      m_type: 3,
      m_sub_type: kind,
      timestamp: Math.floor(mall.now() / 1000),
      title: titles[kind],
      payload: text(payload),
    })
    return { ID }
  })
}
