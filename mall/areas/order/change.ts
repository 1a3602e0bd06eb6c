import { hasHappened } from '../../../src/common/dates'
import { type Actor, isRepeated, moveFault } from '../../../src/features/order/moves'
import { type OrderState, orderStatus } from '../../../src/features/order/records'
import { orderAmounts } from '../../../src/features/order/summary'
import type { Mall } from '../../mall'
import { Refusal } from '../../replies'
import { unbookOrder } from '../chain/booking'
import { firstDayAfter, pointsStart } from '../points/ledger'
import { isPaid } from './money'
import { giveBack } from './place'
import type { Order } from './tables'

/** Points that would have started while the shop decided on a return start on the day after its decision. */
const pointsResume = (time: string, { points_start, return_change_time }: Order) => ({
  points_start:
    points_start && points_start > return_change_time && points_start < time
      ? firstDayAfter(Date.parse(time))
      : points_start,
})

/** What the mall itself notes at a change. */
const notes: Partial<Record<OrderState, (time: string, order: Order) => Partial<Order>>> = {
  shipped: time => ({ deliver_time: time }),
  received: time => ({ receive_time: time, points_start: pointsStart(time) }),
  // Orders that are picked up or done at once skip "received", and get its dates here.
  done: (time, { receive_time, points_start }) =>
    hasHappened(receive_time) ? {} : { receive_time: time, points_start: points_start ?? pointsStart(time) },
  returnRefused: pointsResume,
  exchangeRefused: pointsResume,
  exchanged: pointsResume,
  returnAsked: time => ({ return_change_time: time }),
  exchangeAsked: time => ({ return_change_time: time }),
  refunding: (_time, order) => ({ refund_amount: orderAmounts(order).due }),
  refunded: time => ({ refundTime: time, pay_status: '2' }),
}

/** The one way in which an order's state changes. What happens by itself may have happened before somebody asks. */
export function changeOrder(
  mall: Mall,
  order: Order,
  to: OrderState,
  by: Actor,
  fields: Partial<Order> = {},
  at = mall.now(),
) {
  if (isRepeated(order, to, by, fields)) return order
  const time = new Date(at).toISOString()
  const fault = moveFault(order, to, by, time, fields)
  if (fault) throw new Refusal(fault)
  if (to === 'refunding' && !isPaid(mall, order)) throw new Refusal('未找到订单相关支付记录')

  const isNew = order.status !== orderStatus[to]
  const noted = isNew ? notes[to]?.(time, order) : undefined
  Object.assign(order, fields, noted, { status: orderStatus[to], UpdatedAt: time })
  if (to === 'cancelled' || to === 'refunded') giveBack(mall, order)
  if (to === 'refunded') unbookOrder(mall, order)
  return order
}
