import { type OrderRecord, orderStatus } from '@/features/order/records'
import { orderAmounts } from '@/features/order/summary'

/** Orders of one shop, which are paid in one go: money goes to one shop at a time. */
export interface Payment {
  shop: number
  shopName: string
  orders: OrderRecord[]
  /** Those that are still to be paid. */
  open: OrderRecord[]
  due: number
}

/** What orders cost together, in cents. */
export function sumOf(orders: OrderRecord[]) {
  const amounts = orders.map(orderAmounts)
  const sum = (part: keyof (typeof amounts)[number]) =>
    amounts.reduce((total, amount) => total + amount[part], 0)
  return {
    /** After coupons and points. */
    goods: sum('goods') - sum('coupon') - sum('points'),
    freight: sum('freight'),
    redPacket: sum('redPacket'),
    due: sum('due'),
  }
}

/** The payments that orders take. Those in `settled` are paid, whether or not the mall has noted it yet. */
export function paymentsOf(orders: OrderRecord[], settled: number[] = []): Payment[] {
  const shops = [...new Set(orders.map(({ ShopID }) => ShopID))]
  return shops.map(shop => {
    const own = orders.filter(({ ShopID }) => ShopID === shop)
    const open = own.filter(order => order.status === orderStatus.unpaid && !settled.includes(order.ID))
    return { shop, shopName: own[0].shopName || `店铺${shop}`, orders: own, open, due: sumOf(open).due }
  })
}

/** By an unpaid order's `pay_status`: why it can't be paid now. */
export const unpayable: Record<string, string> = {
  1: '订单已支付，如果订单状态未变更请联系平台客服',
  2: '订单已转入退款，如果订单状态未变更请联系平台客服',
  4: '订单已关闭，请取消订单或联系平台客服',
  6: '用户支付中（付款码支付）',
  7: '支付失败（其他原因，如银行返回失败）',
  8: '已接收，等待退款',
}
