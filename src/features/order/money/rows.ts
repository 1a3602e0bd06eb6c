import { hasHappened, timeText } from '@/common/dates'
import { yuan } from '@/common/money'
import {
  type OrderRecord,
  type PaymentRecord,
  refundChannels,
  type RefundRecord,
  refundStates,
  tradeStates,
  tradeTypes,
} from '../records'

const money = (cents: number) => `￥${cents > 0 ? yuan(cents) : 0}`
const time = (text: string) => (hasHappened(text) ? timeText(text) : '')

/** A payment as people read it: names with their values. */
export function paymentRows(order: Pick<OrderRecord, 'is_x'>, payment: PaymentRecord) {
  return [
    ['商户订单号', payment.out_trade_no],
    ['微信订单号', payment.transaction_id],
    ['交易类型', order.is_x ? '小程序支付' : tradeTypes[payment.trade_type]],
    ['交易状态', tradeStates[payment.trade_state]?.text],
    ['交易状态描述', payment.trade_state_desc],
    ...(payment.attach ? [['附加数据', payment.attach]] : []),
    ['支付完成时间', time(payment.success_time)],
    ['订单总金额', money(payment.total)],
    ['用户支付金额', money(payment.payer_total)],
  ]
}

export function refundRows(refund: RefundRecord) {
  return [
    ['商户订单号', refund.out_trade_no],
    ['微信订单号', refund.transaction_id],
    ['商户退款单号', refund.out_refund_no],
    ['微信退款单号', refund.refund_id],
    ['退款渠道', refundChannels[refund.channel]],
    ['退款入账账户', refund.user_received_account],
    ['退款创建时间', time(refund.create_time)],
    ['退款成功时间', time(refund.success_time)],
    ['退款状态', refundStates[refund.status]],
    ['退款金额', money(refund.amount_refund)],
    ['用户退款金额', money(refund.amount_payer_refund)],
    ['优惠退款金额', money(refund.amount_discount_refund)],
  ]
}
