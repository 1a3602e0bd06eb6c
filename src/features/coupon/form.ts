import { cents, yuan } from '@/common/money'
import { type CouponRecord, type CouponTerms, expanding } from './records'
import { endOfDay } from './rules'

/** A coupon as it is typed: amounts in yuan, the last day as a day. */
export type TypedCoupon = {
  [K in keyof CouponTerms]: K extends 'card_type' | 'use_type' | 'able_goods_id' ? number : string
}

const amounts = ['money_door', 'denomination', 'mix_denomination', 'expansion_denomination'] as const

/** What is typed, as the mall takes it. Fields that its kind has no use for are empty. */
export function toTerms(typed: TypedCoupon): CouponTerms {
  const number = (text: string) => Number(text) || 0
  return {
    ...typed,
    ...(Object.fromEntries(amounts.map(name => [name, cents(typed[name]) ?? 0])) as Record<
      (typeof amounts)[number],
      number
    >),
    coupon_name: typed.coupon_name.trim(),
    number: number(typed.number),
    activation_number: number(typed.activation_number),
    dead_line: typed.dead_line && endOfDay(typed.dead_line),
  }
}

export const toTyped = (coupon: CouponRecord): TypedCoupon => ({
  coupon_name: coupon.coupon_name,
  card_type: coupon.card_type ?? 0,
  use_type: coupon.use_type,
  money_door: yuan(coupon.money_door),
  denomination: yuan(coupon.denomination),
  mix_denomination: coupon.use_type === expanding ? yuan(coupon.mix_denomination) : '',
  expansion_denomination: coupon.use_type === expanding ? yuan(coupon.expansion_denomination) : '',
  activation_number: String(coupon.activation_number || ''),
  number: String(coupon.number),
  able_goods_id: coupon.able_goods_id,
  dead_line: (coupon.dead_line ?? '').split('T')[0],
})

/** No amount of a coupon is above its threshold: one that is comes down to it. */
export function lowered(typed: TypedCoupon): Partial<TypedCoupon> {
  const door = cents(typed.money_door)
  const above = (name: (typeof amounts)[number]) => (cents(typed[name]) ?? 0) > (door ?? Infinity)
  return Object.fromEntries(amounts.filter(above).map(name => [name, yuan(door!)]))
}
