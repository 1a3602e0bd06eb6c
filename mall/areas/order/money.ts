/*
 * Works out what was paid and refunded for an order, from the payment and refund tables. Payments
 * may cover several orders, so the records are built per order: the payment gives ID and state,
 * the order gives the amount. A refund begins with startRefund, stays open until its end time has
 * passed, and shows in both records from its first moment.
 */
import { unsetTime } from '../../../src/common/dates'
import type { PaymentRecord, RefundRecord } from '../../../src/features/order/records'
import { orderAmounts } from '../../../src/features/order/summary'
import type { Mall } from '../../mall'
import type { Row } from '../../store'
import type { Order } from './tables'

/**
 * Milliseconds, as it is added to now().
 */
const refundTakes = 3000

/** The payment of an order, else what came of the last try; one that waits for the payer is none yet. */
function paymentOf({ store }: Mall, order: Order) {
  // A joint payment lists several orders, so it is found from each of them.
  const tries = store.payments
    .all()
    .filter(({ order_ids, trade_state }) => order_ids.includes(order.ID) && trade_state !== 'NOTPAY')
  // A try that has a success time wins over later ones, so a closed second payment doesn't hide
  // the one that went through.
  return tries.find(({ success_time }) => success_time !== unsetTime) ?? tries.at(-1)
}

export const isPaid = (mall: Mall, order: Order) => paymentOf(mall, order)?.trade_state === 'SUCCESS'

/**
 * The unset success_time marks the refund as still running. It is filled in from ends when time is
 * passed on.
 */
export function startRefund({ store, now }: Mall, order: Order) {
  store.refunds.create({
    order_id: order.ID,
    create_time: new Date(now()).toISOString(),
    success_time: unsetTime,
    ends: now() + refundTakes,
  })
}

/**
 * The latest refund counts if there are several.
 */
const refundOf = ({ store }: Mall, order: Order) =>
  store.refunds.all().findLast(({ order_id }) => order_id === order.ID)

/**
 * Pads the ID to ten digits: payment 12 becomes 42000000000012.
 */
const transaction = ({ ID }: Row) => `4200${String(ID).padStart(10, '0')}`

/** A payment as it concerns one of its orders. */
export function paymentRecord(mall: Mall, order: Order): PaymentRecord | undefined {
  const payment = paymentOf(mall, order)
  if (!payment) return
  // The share of this order alone, not the sum of a joint payment.
  const { due } = orderAmounts(order)
  // A refund that is still running counts too.
  const isRefunded = Boolean(refundOf(mall, order))
  return {
    ID: payment.ID,
    out_trade_no: order.order_id,
    transaction_id: transaction(payment),
    trade_type: 'MWEB',
    trade_state: isRefunded && payment.trade_state === 'SUCCESS' ? 'REFUND' : payment.trade_state,
    trade_state_desc: '',
    attach: payment.order_ids.join(','),
    success_time: payment.success_time,
    total: due,
    payer_total: due,
  }
}

export function refundRecord(mall: Mall, order: Order): RefundRecord | undefined {
  const refund = refundOf(mall, order)
  const payment = paymentOf(mall, order)
  if (!refund || !payment) return
  const { due } = orderAmounts(order)
  return {
    ID: refund.ID,
    out_trade_no: order.order_id,
    out_refund_no: order.order_id,
    transaction_id: transaction(payment),
    refund_id: `5030${String(refund.ID).padStart(10, '0')}`,
    channel: 'ORIGINAL',
    user_received_account: '支付用户零钱',
    create_time: refund.create_time,
    success_time: refund.success_time,
    status: refund.success_time === unsetTime ? 'PROCESSING' : 'SUCCESS',
    amount_refund: due,
    amount_payer_refund: due,
    amount_discount_refund: 0,
  }
}
