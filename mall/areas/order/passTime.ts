import { day } from '../../../src/common/dates'
import { byCourier, stateOf } from '../../../src/features/order/records'
import { settleOrders } from '../chain/booking'
import type { Mall } from '../../mall'
import { changeOrder } from './change'
import type { Order } from './record'
import { signedAfter } from './traces'

/** When an order that is on its way counts as received: a day after it was signed for, or after seven days. */
function receivedBy(order: Order) {
  if (order.is_serve === 1)
    return order.order_confirmation_status === 1 ? Date.parse(order.UpdatedAt) + 7 * day : Infinity
  return Date.parse(order.deliver_time) + (order.deliver_method === byCourier ? signedAfter + day : 7 * day)
}

/** Goods that are exchanged travel back and forth meanwhile. */
const exchangeTakes = 7 * day

/** Does what has become due since somebody last asked. */
export function passTime(mall: Mall) {
  const { store, now } = mall
  for (const order of store.orders.all()) {
    const state = stateOf(order)
    if (state === 'unpaid' && Date.parse(order.CreatedAt) + day <= now()) {
      changeOrder(mall, order, 'cancelled', 'mall')
    }
    if (state === 'shipped' && receivedBy(order) <= now()) {
      changeOrder(mall, order, 'received', 'mall', { is_auto_receive: true })
    }
    if (state === 'exchanging' && Date.parse(order.UpdatedAt) + exchangeTakes <= now()) {
      changeOrder(mall, order, 'exchanged', 'mall')
    }
  }
  for (const refund of store.refunds.all()) {
    const order = store.orders.find(refund.order_id)!
    if (stateOf(order) !== 'refunding' || refund.ends > now()) continue
    refund.success_time = new Date(refund.ends).toISOString()
    changeOrder(mall, order, 'refunded', 'mall')
  }
  settleOrders(mall)
}
