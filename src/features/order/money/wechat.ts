import type { PageOf } from '@/common/usePagedList'
import { apiaxios, type RequestOptions, withReason } from '@/common/request'
import { dialog, toast } from '@/runtime/feedback'
import { settings } from '@/store/settings'
import type { OrderRecord, PaymentRecord, RefundRecord } from '../records'
import { orderAmounts } from '../summary'
import { findMerchant } from './merchant'

/** What a payment is found by. */
type Paid = Pick<OrderRecord, 'ID' | 'order_id' | 'is_x'>

/** Who took the money of an order placed in the mini-program, and where its refund is reported. */
async function findMiniProgram({ ID }: Paid, options: Partial<RequestOptions> = {}) {
  const reply = await apiaxios<{ list?: { app_id: string; mchID: string } }>({
    url: '/order/findOrderX',
    data: { ID, is_x: true },
    ...options,
  })
  if (!reply.ok) return reply
  const { app_id: appid = '', mchID: mchid = '' } = reply.data.list ?? {}
  return { ok: true as const, data: { appid, mchid } }
}

const ownMerchant = {
  ok: true as const,
  data: { sp_appid: settings.sp_appid, sp_mchid: settings.sp_mchid },
}
const merchantOf = async (order: Paid, options?: Partial<RequestOptions>) =>
  order.is_x ? findMiniProgram(order, options) : ownMerchant

async function findRecord<T extends { trade_state?: string }>(
  order: Paid,
  url: string,
  name: string,
  options?: Partial<RequestOptions>,
) {
  const merchant = await merchantOf(order, options)
  if (!merchant.ok) return merchant
  const reply = await apiaxios<PageOf<T>>({
    url,
    data: { out_trade_no: order.order_id, ...merchant.data },
    refused: `查询${name}失败`,
    failed: `查询${name}出错`,
    ...options,
  })
  if (!reply.ok) return reply
  const { list } = reply.data
  // A payment that was tried again may have a record for each try: money counts first, then what may become some.
  const told = ['SUCCESS', 'USERPAYING', 'ACCEPT'].map(state => list?.find(row => row.trade_state === state))
  const record = told.find(Boolean) ?? list?.[0]
  return { ok: true as const, data: { record } }
}

/** What WeChat Pay knows of an order's payment, and of its refund; no record when it knows of none. */
export const findPayment = (order: Paid, options?: Partial<RequestOptions>) =>
  findRecord<PaymentRecord>(order, '/payment_order/getPaymentOrderWeChatList', '支付结果', options)
export const findRefund = (order: OrderRecord) =>
  findRecord<RefundRecord & { trade_state?: never }>(
    order,
    '/refund_order/getRefundOrderWeChatList',
    '退款结果',
  )

/** Who gives the money back, and who hears of it; or why that can't be found out. */
async function payer(order: OrderRecord): Promise<Record<string, string>> {
  const merchant = await merchantOf(order)
  // A server may refuse without a word.
  if (!merchant.ok) return { fault: merchant.msg || '获取商家的商户号失败' }
  if ('mchid' in merchant.data) {
    const { mchid: mchID } = merchant.data
    const reply = await apiaxios<{ list?: string }>({ url: '/order/getCallBack', data: { mchID } })
    if (!reply.ok || !reply.data.list) return { fault: (!reply.ok && reply.msg) || '没有退款通知地址' }
    return { ...merchant.data, notify_url: settings.baseUrl + reply.data.list }
  }
  const sub_mchid = await findMerchant(order.ShopID)
  if (sub_mchid === undefined) return { fault: '获取商家的商户号失败' }
  if (!sub_mchid) return { fault: '没有商家的商户号，无法交易' }
  return { ...merchant.data, sub_mchid, notify_url: `${settings.baseUrl}/refund_notify/callbackForWeChat` }
}

/** What a refund can't do without, looked for before the order changes; nothing when it is missing. */
export async function prepareRefund({ order }: { order: OrderRecord }) {
  const payment = await findPayment(order)
  if (!payment.ok) return
  if (!payment.data.record) {
    const message = '抱歉，并未找到订单相关支付记录。请联系买家或平台客服。'
    return void dialog({ title: '提示', message, alert: true })
  }
  const { fault } = await payer(order)
  return fault ? void toast(fault) : {}
}

/**
 * Asks WeChat Pay to give back what was charged, and answers why it won't, if so. One order has one refund, so it may
 * be asked for again.
 */
export async function fileRefund(order: OrderRecord, reason = ''): Promise<string | undefined> {
  if (!reason) return '没有退款原因'
  const from = await payer(order)
  if (from.fault) return from.fault
  const { due } = orderAmounts(order)
  const reply = await apiaxios({
    url: order.is_x ? '/payment_form/wechatRequestRefundX' : '/payment_form/wechatRequestRefund',
    method: 'POST',
    data: JSON.stringify({
      out_trade_no: order.order_id,
      out_refund_no: order.order_id,
      amount: { refund: due, total: due, currency: 'CNY' },
      reason,
      ...from,
    }),
    loading: true,
    done: '退款申请成功',
    refused: withReason('退款申请失败'),
    failed: '退款申请出错',
    hideToast: true,
  })
  return reply.ok ? undefined : reply.msg
}
