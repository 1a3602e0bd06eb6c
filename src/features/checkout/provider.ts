import { getIP } from '@/common/ip'
import { apiaxios } from '@/common/request'
import { findMerchant } from '@/features/order/money/merchant'
import { settings } from '@/store/settings'
import type { Payment } from './payments'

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
