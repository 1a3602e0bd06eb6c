import { role } from '../../../src/common/roles'
import { buyer, staff } from '../../../src/common/session'
import type { Side } from '../../../src/features/order/records'
import type { Mall } from '../../mall'
import { Refusal } from '../../replies'
import { sideOf, type Speaker } from '../../speaker'
import type { Order } from './tables'

/** From which side somebody sees an order; nothing for a stranger. Who only serves sees what they are sent to. */
export function seenFrom(speaker: Speaker, order: Order): Side | undefined {
  const side = sideOf(speaker, { buyer: order.userID, shop: order.ShopID, supplier: order.supplier_id })
  const { may } = speaker
  const onlyServes = speaker.userType === staff && may(role.area) && !may(role.orders) && !may(role.service)
  return side === 'shop' && onlyServes && order.dispatch_id !== speaker.id ? undefined : side
}

/** Only the buyer reads the code that the goods are handed over for. */
export const shownTo = ({ id, userType }: Speaker, order: Order): Order =>
  userType === buyer && order.userID === id ? order : { ...order, code: '', is_code_hidden: true }

/** The order and the asker's side of it. A stranger's order and a missing one look alike. */
export function ownOrder({ store }: Mall, speaker: Speaker, id: unknown) {
  const order = store.orders.find(id)
  const side = order && seenFrom(speaker, order)
  if (!side) throw new Refusal('订单不存在')
  return { order, side }
}

/** The same for somebody who wants to change it. */
export function changedOrder(mall: Mall, speaker: Speaker, id: unknown) {
  const own = ownOrder(mall, speaker, id)
  if (own.side === 'shop' && !speaker.may(role.orders)) throw new Refusal('员工权限不足')
  return own
}
