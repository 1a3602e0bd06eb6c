import { hasHappened } from '@/common/dates'
import { yuan } from '@/common/money'
import { handlerGoodSkuNameDispaly } from '@/common/text'
import { expanding } from '@/features/coupon/records'
import { firstPicture } from '@/features/goods/card'
import { type Amounts, settle } from '@/features/goods/quote'
import { type OrderRecord, type OrderState, stateOf, tradeStates } from './records'

type Priced = Pick<
  OrderRecord,
  | 'price'
  | 'total'
  | 'freight'
  | 'denomination'
  | 'use_type'
  | 'expanded_amount'
  | 'integral_number'
  | 'red_number'
>

/** What an order costs: what is charged, and what is given back in the end. */
export function orderAmounts(order: Priced): Amounts {
  const coupon = order.use_type === expanding ? order.expanded_amount : order.denomination
  return settle(order.price * order.total, order.freight ?? 0, {
    coupon,
    points: order.integral_number,
    redPacket: order.red_number,
  })
}

/** What has come off a price. */
export const reduction = (cents: number) => `${cents ? '-' : ''}￥${yuan(cents)}`

export const skuText = (order: Pick<OrderRecord, 'SkuName'>) => handlerGoodSkuNameDispaly(order.SkuName)

/** The picture of the specification, else that of the goods. */
export const orderImage = (order: Pick<OrderRecord, 'sku_thumb' | 'GoodsBannerImgs'>) =>
  order.sku_thumb || firstPicture(order.GoodsBannerImgs)

/** The states that an order can be in without a payment. */
const withoutPayment: OrderState[] = ['unpaid', 'cancelled', 'paying', 'paymentFailed', 'paymentClosed']

/** Whether an order was ever paid, whatever has become of it since. Of a free one only its state may tell. */
export const wasPaid = (order: Pick<OrderRecord, 'status' | 'paid_time' | 'paidTime' | 'pay_status'>) =>
  !withoutPayment.includes(stateOf(order) ?? 'unpaid') ||
  order.pay_status === tradeStates.SUCCESS.payStatus ||
  hasHappened(order.paid_time) ||
  hasHappened(order.paidTime)
