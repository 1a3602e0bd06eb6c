import { moveFault } from '../../../src/features/order/moves'
import { type OrderState, stateOf } from '../../../src/features/order/records'
import type { Mall } from '../../mall'
import { payCommissions } from '../chain/booking'

const kept: OrderState[] = ['received', 'done', 'exchanged', 'returnRefused', 'exchangeRefused']

/** Once the goods can't be sent back any more, the shop has its money, and all others theirs. */
export function settleOrders(mall: Mall) {
  for (const order of mall.store.orders.all()) {
    if (order.is_money === 1 || !kept.includes(stateOf(order)!)) continue
    if (!moveFault(order, 'returnAsked', 'buyer', mall.now())) continue
    order.is_money = 1
    payCommissions(mall, order)
  }
}
