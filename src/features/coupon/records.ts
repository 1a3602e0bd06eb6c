/** How a coupon is used. */
export const plain = 0
/** Once its holder has brought enough new users. */
export const byInvitation = 1
/** At once, and it grows with each new user. */
export const expanding = 2

/** How a coupon stands with the operator: 0 waits for a decision. */
export const published = 1
export const refused = 2

/** What a coupon says of itself. Amounts are in cents. */
export interface CouponTerms {
  coupon_name: string
  /** 0 red packet, 1 activity card, 2 coupon. */
  card_type: number
  use_type: number
  /** What the goods must cost for it, without freight. */
  money_door: number
  /** What it takes off; of an expanding coupon the most that it can grow to. */
  denomination: number
  /** What an expanding coupon begins with, and what each new user adds. */
  mix_denomination: number
  expansion_denomination: number
  /** How many new users wake it up. */
  activation_number: number
  /** How many there are. */
  number: number
  /** The item that it is good for. */
  able_goods_id: number
  dead_line: string
}

/** A coupon as its shop issues it. */
export interface CouponRecord extends CouponTerms {
  ID: number
  shop_id: number
  /** Not yet claimed. */
  remaining: number
  examine_status: number
  /** Why the operator has refused it. */
  fail_reason: string
}

/** How far the holder of a coupon has come with it. */
export interface Progress {
  /** New users brought. */
  activate_number: number
  /** What an expanding coupon is worth now. */
  expanded_amount: number
}

/** The item of a coupon, as lists show it. */
interface CouponGoods {
  name: string
  GoodsBannerImgs?: string
  goodsDetailsImgs?: string
}

/** A row of a list of coupons; `ID` is the row's own. A buyer's own coupons have progress. */
export interface CouponRow extends CouponRecord, CouponGoods, Partial<Progress> {
  coupon_id: number
}

/** A shop's wish to make coupons. */
export interface CouponApplication {
  ID: number
  shop_id: number
  /** 0 waits, 1 is approved, 2 refused for a `reason`. */
  status: number
  reason: string
}
