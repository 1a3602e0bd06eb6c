/*
 * Turns a payment or refund record into the ordered label-and-text rows that a person reads. Codes
 * are looked up in the tables of the records module, while sums and times pass through two small
 * formatters, so both lists show them alike. Rows flagged `isMinor` carry numbers and attached
 * data.
 */
import { hasHappened, timeText } from '@/common/dates'
import { yuan } from '@/common/money'
import type { Fact } from '../facts'
import {
  type OrderRecord,
  type PaymentRecord,
  refundChannels,
  type RefundRecord,
  refundStates,
  tradeStates,
  tradeTypes,
} from '../records'

/**
 * Zero, a negative sum and a missing one all read ￥0; `yuan` sees positive cents alone.
 */
const money = (cents: number) => `￥${cents > 0 ? yuan(cents) : 0}`
/**
 * A moment that hasn't happened leaves its row in place with an empty text.
 */
const time = (text: string) => (hasHappened(text) ? timeText(text) : '')

/** A payment as people read it. */
export const paymentRows = (order: Pick<OrderRecord, 'is_x'>, payment: PaymentRecord): Fact[] => [
  { name: '商户订单号', text: payment.out_trade_no, isMinor: true },
  { name: '微信订单号', text: payment.transaction_id, isMinor: true },
  { name: '交易类型', text: order.is_x ? '小程序支付' : tradeTypes[payment.trade_type] },
  { name: '交易状态', text: tradeStates[payment.trade_state]?.text },
  { name: '交易状态描述', text: payment.trade_state_desc },
  ...(payment.attach ? [{ name: '附加数据', text: payment.attach, isMinor: true }] : []),
  { name: '支付完成时间', text: time(payment.success_time) },
  { name: '订单总金额', text: money(payment.total) },
  { name: '用户支付金额', text: money(payment.payer_total) },
]

/**
 * Unlike a payment it needs no order; a channel or status absent from its table leaves that text
 * undefined.
 */
export const refundRows = (refund: RefundRecord): Fact[] => [
  { name: '商户订单号', text: refund.out_trade_no, isMinor: true },
  { name: '微信订单号', text: refund.transaction_id, isMinor: true },
  { name: '商户退款单号', text: refund.out_refund_no, isMinor: true },
  { name: '微信退款单号', text: refund.refund_id, isMinor: true },
  { name: '退款渠道', text: refundChannels[refund.channel] },
  { name: '退款入账账户', text: refund.user_received_account },
  { name: '退款创建时间', text: time(refund.create_time) },
  { name: '退款成功时间', text: time(refund.success_time) },
  { name: '退款状态', text: refundStates[refund.status] },
  { name: '退款金额', text: money(refund.amount_refund) },
  { name: '用户退款金额', text: money(refund.amount_payer_refund) },
  { name: '优惠退款金额', text: money(refund.amount_discount_refund) },
]
