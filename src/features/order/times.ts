import { checkIsExceedOneYear, getDiffTimeIsLessDayHours, hasHappened, hour, type Time } from '@/common/dates'
import { hasStatusFrom, type OrderRecord } from './records'

type Shipping = Pick<OrderRecord, 'paidTime' | 'latest_time'>

const hoursToShip = (order: Shipping) => order.latest_time || 24

/** Until when the shop has promised to ship; nothing for an order that isn't paid. */
export const shipDeadline = (order: Shipping) =>
  hasHappened(order.paidTime)
    ? new Date(new Date(order.paidTime).getTime() + hoursToShip(order) * hour)
    : undefined

/** Whole hours left to ship: 0 during the last one, negative afterwards. */
export function hoursLeft(order: Shipping, now: Time): number {
  const passed = new Date(now).getTime() - new Date(order.paidTime).getTime()
  return hoursToShip(order) - Math.max(0, Math.floor(passed / hour)) - 1
}

export function hoursLeftText(hours: number): string {
  if (hours < 0) return '已超时未发货'
  return hours ? `剩余${hours}小时` : '剩余不足1小时'
}

export const isShipTimeShort = (hours: number) => hours < 4

/** From which state on the seven days after receipt count. An exchange has no limits. */
const weekCountsFrom = { refund: 'paid', return: 'received', payBack: 'received' } as const

export const afterSaleTexts = {
  year: '交易时间超过一年的订单不能申请退货和退款。请自行联系商家。',
  week: '在买家确认收货的7个24小时后无法进行退货和退款操作！请自行联系商家。',
}

type Claimed = Pick<OrderRecord, 'status' | 'paid_time' | 'receive_time' | 'return_change_time'>

/**
 * Which limit forbids a buyer's `refund` or `return` request, or the shop to `payBack`; nothing when none does.
 * Goods that travel back take days, so the shop pays back whatever was asked for in time.
 */
export function afterSaleLimit(
  order: Claimed,
  step: keyof typeof weekCountsFrom,
  now: Time,
): keyof typeof afterSaleTexts | undefined {
  const isAsked = step === 'payBack' && hasHappened(order.return_change_time)
  const at = isAsked ? order.return_change_time : now

  if (
    hasStatusFrom(order, 'paid') &&
    hasHappened(order.paid_time) &&
    checkIsExceedOneYear(order.paid_time, at)
  )
    return 'year'
  const isLate = hasHappened(order.receive_time) && !getDiffTimeIsLessDayHours(at, order.receive_time, 7)
  return hasStatusFrom(order, weekCountsFrom[step]) && isLate ? 'week' : undefined
}
