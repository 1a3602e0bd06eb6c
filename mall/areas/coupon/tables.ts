import type { CouponApplication, CouponRecord } from '../../../src/features/coupon/records'
import type { Row, TableOf } from '../../store'
import { couponApplications, couponHoldings, coupons, greetingClasses, greetings } from './seed/coupons'

export interface CouponHolding extends Row {
  user_id: number
  coupon_id: number
  /** 1 is used. */
  status: number
  /** What the buyer has claimed. It stays so, whatever becomes of the coupon. */
  terms: CouponRecord
}

/** A new buyer, whom somebody has brought by sharing a coupon. */
interface CouponHelp extends Row {
  coupon_id: number
  share_id: number
  user_id: number
}

/** Somebody whom a buyer invites by phone. */
interface Invitation extends Row {
  sharer: number
  sharer_superior: number
  good_id: number
  china_id: number
  shop_id: number
}

export const couponTables = (tableOf: TableOf) => ({
  coupons: tableOf<CouponRecord>(coupons),
  couponHoldings: tableOf<CouponHolding>(couponHoldings),
  couponHelps: tableOf<CouponHelp>(),
  couponApplications: tableOf<CouponApplication>(couponApplications),
  greetingClasses: tableOf(greetingClasses),
  greetings: tableOf(greetings),
  invitations: tableOf<Invitation>(),
})
