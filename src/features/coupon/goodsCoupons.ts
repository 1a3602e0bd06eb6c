import { reaches } from '@/features/goods/quote'
import { type CouponRecord, expanding, type Progress } from './records'
import { friendsMissing, shortYuan, worthOf } from './rules'

/** What the goods page is told of a coupon. */
export type OfferedCoupon = Pick<
  CouponRecord,
  'ID' | 'use_type' | 'denomination' | 'money_door' | 'remaining' | 'activation_number' | 'dead_line'
> &
  Partial<Pick<CouponRecord, 'mix_denomination'>>

/** A coupon that the buyer has claimed. */
export interface Holding extends Progress {
  coupon_id: number
  coupon_process_id: number
  activation_number: number
  /** 1 is used. */
  status: number
}

/** A coupon of an item with what the buyer has of it; `denomination` is what it is worth now. */
export interface GoodsCoupon extends OfferedCoupon {
  max_denomination: number
  held?: Holding
}

export function withHolding(coupon: OfferedCoupon, holdings: Holding[]): GoodsCoupon {
  const held = holdings.find(({ coupon_id }) => coupon_id === coupon.ID)
  return {
    ...coupon,
    max_denomination: coupon.denomination,
    denomination: worthOf({ ...coupon, expanded_amount: held?.expanded_amount }),
    activation_number: held?.activation_number ?? coupon.activation_number,
    held,
  }
}

const toInvite = (coupon: GoodsCoupon) =>
  friendsMissing({ ...coupon, activate_number: coupon.held?.activate_number })

type CouponState = '立即领取' | '领光了' | '已使用' | '待激活' | '已领取' | '未达门槛' | '使用'

/** What a buyer can do with a coupon for goods of this amount; without one they only claim. */
export function couponState(coupon: GoodsCoupon, amount?: number): CouponState {
  if (!coupon.held) return coupon.remaining > 0 ? '立即领取' : '领光了'
  if (coupon.held.status === 1) return '已使用'
  if (toInvite(coupon) > 0) return '待激活'
  if (amount === undefined) return '已领取'
  return reaches(amount, coupon) ? '使用' : '未达门槛'
}

/** What else a coupon asks or promises. */
export function couponNote(coupon: GoodsCoupon) {
  if (coupon.use_type === expanding) return `最高可膨胀至${shortYuan(coupon.max_denomination)}元`
  const missing = toInvite(coupon)
  return missing > 0 ? `${coupon.held ? '还' : ''}需邀请${missing}名新用户激活` : ''
}

/**
 * The coupon to use for goods of this amount: the chosen one if it can be used, else the one that the buyer has come
 * to use (`meant`). If a chosen one no longer fits, the usable coupon that takes off the most.
 */
export function fittingCoupon(coupons: GoodsCoupon[], amount: number, chosen?: number, meant?: number) {
  const usable = coupons
    .filter(coupon => couponState(coupon, amount) === '使用')
    .sort((a, b) => b.denomination - a.denomination)
  const find = (id?: number) => usable.find(({ ID }) => ID === id)
  return find(chosen) ?? find(meant) ?? (chosen === undefined ? undefined : usable[0])
}
