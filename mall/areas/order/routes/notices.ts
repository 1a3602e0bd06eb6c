/*
 * Takes a notice about an order and keeps it for the other side. The payload supplies the order's
 * id, ownOrder settles which side is speaking, and the addressee is then worked out from the
 * stored order.
 */
import type { FastifyInstance } from 'fastify'
import { role } from '../../../../src/common/roles'
import { buyer, staff } from '../../../../src/common/session'
import { asNumber, fields, readJson } from '../../../../src/common/text'
import { noticeKinds } from '../../../../src/features/order/sendNotices'
import { inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import type { Addressee } from '../../chat/tables'
import { keepNotice, noticeTitles, shopOf } from '../notices'
import { ownOrder } from '../sides'

/** Messaging service: what happens to an order reaches its other side, whoever the request names. */
export function orderNotices(app: FastifyInstance, mall: Mall) {
  app.post('/user/updateConversationByUserAndType', async request => {
    const { subType, payload, direction } = inputOf(request)
    const kind = number(subType)
    if (!noticeTitles[kind]) throw new Refusal('通知类型不正确')
    const { orderId } = readJson(text(payload), fields({ orderId: asNumber }), {})
    const { order, side } = ownOrder(mall, mall.speaker(request), orderId)

    // A supplier tells the buyer as the shop, and the shop as a buyer.
    const speaksAsBuyer = side === 'buyer' || (side === 'supplier' && text(direction) === '1')
    // While order_confirmation_status is 0, a service notice goes to the shop's side even when the
    // shop itself sends it; from 1 on, the shop's notice reaches the buyer.
    const isToBuyer =
      !speaksAsBuyer && !(kind === noticeKinds.service && order.order_confirmation_status === 0)
    const toBuyer: Addressee = { userType: buyer, userId: order.userID }
    // A dispatch_id of 0 means that nobody has been sent yet, so the notice falls back to the
    // shop.
    const toShop: Addressee =
      kind === noticeKinds.service && order.dispatch_id
        ? { userType: staff, userId: order.dispatch_id, role: role.area }
        : shopOf(order)
    const { ID } = keepNotice(mall, isToBuyer ? toBuyer : toShop, kind, text(payload))
    return { ID }
  })
}
