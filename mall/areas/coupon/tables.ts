import type { CouponApplication, CouponRecord } from '../../../src/features/coupon/records'
import type { Row, TableOf } from '../../store'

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

interface GreetingClass extends Row {
  name: string
}

/** A background for greetings. */
interface Greeting extends Row {
  classify_id: number
  url: string
}

/** Goods with a red packet for new buyers. */
interface RedPacket extends Row {
  goods_id: number
  Amount: number
  Name: string
  Cover: string
}

/** What a red packet may take off a specification. */
export interface RedQuota extends Row {
  sku_id: number
  available_denominations: number
}

interface RedHolding extends Row {
  user_id: number
  coupon_id: number
  balance: number
}

export const couponTables = (tableOf: TableOf) => ({
  coupons: tableOf<CouponRecord>(),
  couponHoldings: tableOf<CouponHolding>(),
  couponHelps: tableOf<CouponHelp>(),
  couponApplications: tableOf<CouponApplication>(),
  greetingClasses: tableOf<GreetingClass>(),
  greetings: tableOf<Greeting>(),
  invitations: tableOf<Invitation>(),
  redPackets: tableOf<RedPacket>(),
  redQuotas: tableOf<RedQuota>(),
  redHoldings: tableOf<RedHolding>(),
})
