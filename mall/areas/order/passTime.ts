import { day } from '../../../src/common/dates'
import { byCourier, type OrderState, stateOf } from '../../../src/features/order/records'
import type { Mall } from '../../mall'
import { expirePoints } from '../points/bindings'
import { changeOrder } from './change'
import { settleOrders } from './settling'
import type { Order } from './tables'
import { signedAfter } from './traces'

/** When an order that is on its way counts as received: a day after it was signed for, or after seven days. */
function receivedBy(order: Order) {
  if (order.is_serve === 1)
    return order.order_confirmation_status === 1 ? Date.parse(order.UpdatedAt) + 7 * day : Infinity
  return Date.parse(order.deliver_time) + (order.deliver_method === byCourier ? signedAfter + day : 7 * day)
}

/** Goods that are exchanged travel back and forth meanwhile. */
const exchangeTakes = 7 * day

/** What becomes of an order by itself, and at which moment. */
const ownWays: Partial<
  Record<OrderState, { to: OrderState; at: (order: Order) => number; fields?: Partial<Order> }>
> = {
  unpaid: { to: 'cancelled', at: ({ CreatedAt }) => Date.parse(CreatedAt) + day },
  shipped: { to: 'received', at: receivedBy, fields: { is_auto_receive: true } },
  exchanging: { to: 'exchanged', at: ({ UpdatedAt }) => Date.parse(UpdatedAt) + exchangeTakes },
}

/** Does what has become due since somebody last asked. */
export function passTime(mall: Mall) {
  const { store, now } = mall
  for (const order of store.orders.all()) {
    const way = ownWays[stateOf(order)!]
    if (way && way.at(order) <= now()) changeOrder(mall, order, way.to, 'mall', way.fields, way.at(order))
  }
  for (const refund of store.refunds.all()) {
    const order = store.orders.find(refund.order_id)!
    if (stateOf(order) !== 'refunding' || refund.ends > now()) continue
    refund.success_time = new Date(refund.ends).toISOString()
    changeOrder(mall, order, 'refunded', 'mall', {}, refund.ends)
  }
  settleOrders(mall)
  expirePoints(mall)
}
