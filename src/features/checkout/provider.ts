import { getIP } from '@/common/ip'
import type { PageOf } from '@/common/usePagedList'
import { apiaxios } from '@/common/request'
import { findMerchant } from '@/features/order/money/merchant'
import type { PaymentRecord } from '@/features/order/records'
import { wait } from '@/runtime/wait'
import { settings } from '@/store/settings'
import type { Payment } from './payments'

declare module '@/common/session' {
  interface SessionRecord {
    /** The payment that was opened last, until its end is known. */
    prepare_payment_order: {
      out_trade_no: string
      /** Milliseconds. */
      timestamp: number
      /** The orders that it covers. */
      orders?: number[]
      /** The mark of an earlier try that has failed. */
      before?: string
    }
    /** The orders that the provider has called paid last: the mall may note it later. */
    settled_orders: number[]
  }
}

/** Who is paid, and from where. No payment can do without them, so a lost answer is asked for once more. */
export const findParties = (shop: number) =>
  Promise.all([findMerchant(shop), getIP().then(device => device ?? getIP())])

/** Prepares a payment; answers the address where the payer decides, or why there is none. */
export async function preparePayment(
  { open, due }: Payment,
  [sub_mchid, device]: Awaited<ReturnType<typeof findParties>>,
): Promise<{ address: string } | { fault: string }> {
  if (sub_mchid === undefined) return { fault: '获取商家的商户号失败' }
  if (!sub_mchid) return { fault: '没有商家的商户号，无法交易' }
  if (!device?.ip) return { fault: '获取网络地址失败，请重试' }

  const reply = await apiaxios<{ resp?: { h5_url?: string } }>({
    url: '/payment_form/wechatTransactionsH5',
    method: 'POST',
    data: JSON.stringify({
      sp_appid: settings.sp_appid,
      sp_mchid: settings.sp_mchid,
      sub_mchid,
      description: open[0].GoodsName,
      out_trade_no: open[0].order_id,
      /** All that this payment covers. */
      attach: open.map(({ ID }) => ID).join(','),
      notify_url: `${settings.baseUrl}/payment_notify/callbackForWeChat`,
      amount: { currency: 'CNY', total: due },
      scene_info: { payer_client_ip: device.ip, h5_info: { type: 'Wap' } },
    }),
    refused: msg => `支付调用失败:${msg}`,
    failed: '支付调用出错，请重试',
    hideToast: true,
  })
  if (!reply.ok) return { fault: reply.msg }
  const address = reply.data.resp?.h5_url
  return address ? { address } : { fault: '返回无结果' }
}

/** What the provider knows of the payment of an order; nothing while there is none. */
export async function askProvider(out_trade_no: string) {
  const reply = await apiaxios<PageOf<PaymentRecord>>({
    url: '/payment_order/getPaymentOrderWeChatList',
    data: { out_trade_no },
    retry: true,
    refused: msg => `查询订单支付信息失败(${msg})`,
    failed: '查询订单支付信息出错',
  })
  return reply.ok ? { ok: true as const, payment: reply.data.list?.[0] } : { ok: false as const }
}

/** Tells one try from the next, also where both have one record, or one without a number. */
export const markOf = ({ ID, transaction_id, trade_state }: PaymentRecord) =>
  [ID, transaction_id, trade_state].join()

/** The provider tells the mall in its own time: when to ask again, in milliseconds. */
const patience = [1000, 2000]

/** What has become of a payment that the payer comes back from; the try `before` it says nothing. */
export async function findEnd(out_trade_no: string, before?: string) {
  const isNew = ({ payment }: { payment?: PaymentRecord }) => payment && markOf(payment) !== before
  let found = await askProvider(out_trade_no)
  for (const pause of patience) {
    if (!found.ok || isNew(found)) return found
    await wait(pause)
    found = await askProvider(out_trade_no)
  }
  return !found.ok || isNew(found) ? found : { ok: true as const, payment: undefined }
}
