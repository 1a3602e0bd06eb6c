import { randomBytes } from 'node:crypto'
import { unsetTime } from '../../../src/common/dates'
import { isPayable } from '../../../src/features/order/records'
import { orderAmounts } from '../../../src/features/order/summary'
import type { Mall } from '../../mall'
import { Refusal } from '../../replies'
import { bookOrder } from '../chain/booking'
import { changeOrder } from './change'
import { tellPaid } from './notices'
import type { Order, Payment } from './tables'

/** Money goes to one shop at a time, and it is exactly what the orders cost. */
export function preparePayment({ store }: Mall, orders: Order[], total: number) {
  if (!orders.length || !orders.every(isPayable)) throw new Refusal('订单已支付或已关闭')
  if (new Set(orders.map(({ ShopID }) => ShopID)).size > 1) throw new Refusal('不同店铺的订单请分别支付')
  const due = orders.reduce((sum, order) => sum + orderAmounts(order).due, 0)
  if (!due || due !== total) throw new Refusal('支付金额与订单金额不符')
  return store.payments.create({
    prepay_id: randomBytes(16).toString('hex'),
    order_ids: orders.map(({ ID }) => ID),
    total,
    trade_state: 'NOTPAY',
    success_time: unsetTime,
  })
}

/** A quick order is done as soon as it is paid. */
export function markPaid(mall: Mall, order: Order) {
  const time = new Date(mall.now()).toISOString()
  const paid = { paidTime: time, paid_time: time, pay_status: '1' }
  changeOrder(mall, order, order.is_fast ? 'done' : 'paid', 'mall', paid)
  bookOrder(mall, order)
  tellPaid(mall, order)
}

/** The payer's decision, taken once. A payment for orders that have ended meanwhile takes no money. */
export function decidePayment(mall: Mall, payment: Payment, pays: boolean) {
  if (payment.trade_state !== 'NOTPAY') return
  const orders = payment.order_ids.map(id => mall.store.orders.find(id)!)
  if (!orders.every(isPayable)) payment.trade_state = 'CLOSED'
  else if (!pays) payment.trade_state = 'PAYERROR'
  else {
    payment.trade_state = 'SUCCESS'
    payment.success_time = new Date(mall.now()).toISOString()
    for (const order of orders) markPaid(mall, order)
  }
}
