import { reaches } from '@/features/goods/quote'

export const byInvitation = 1
export const expanding = 2

/** A coupon as the shop issues it; amounts in cents. */
export interface CouponRecord {
  ID: number
  /** 0 plain, 1 usable once new users were invited, 2 growing with each share. */
  use_type: number
  /** For an expanding coupon the most it can grow to. */
  denomination: number
  mix_denomination?: number
  money_door: number
  remaining: number
  activation_number: number
  dead_line: string
}

/** A coupon that the buyer has claimed. */
export interface Holding {
  coupon_id: number
  coupon_process_id: number
  activate_number: number
  activation_number: number
  expanded_amount: number
  /** 1 is used. */
  status: number
}

/** A coupon of an item with what the buyer has of it; `denomination` is what it is worth now. */
export interface GoodsCoupon extends CouponRecord {
  max_denomination: number
  held?: Holding
}

export function withHolding(coupon: CouponRecord, holdings: Holding[]): GoodsCoupon {
  const held = holdings.find(({ coupon_id }) => coupon_id === coupon.ID)
  const grown = held ? held.expanded_amount : (coupon.mix_denomination ?? 0)
  return {
    ...coupon,
    max_denomination: coupon.denomination,
    denomination: coupon.use_type === expanding ? grown : coupon.denomination,
    activation_number: held?.activation_number ?? coupon.activation_number,
    held,
  }
}

const toInvite = ({ use_type, activation_number, held }: GoodsCoupon) =>
  use_type === byInvitation ? activation_number - (held?.activate_number ?? 0) : 0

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
  if (coupon.use_type === expanding) return `最高可膨胀至${coupon.max_denomination / 100}元`
  const missing = toInvite(coupon)
  return missing > 0 ? `${coupon.held ? '还' : ''}需邀请${missing}名新用户激活` : ''
}

/** The usable coupon that takes off the most. */
export function bestCoupon(coupons: GoodsCoupon[], amount: number) {
  return coupons
    .filter(coupon => couponState(coupon, amount) === '使用')
    .sort((a, b) => b.denomination - a.denomination)[0]
}
