/** What a shop's points are, how many there are and until when: one record for each shop. */
export interface PointsSetup {
  ID: number
  /** The same id in the rows of a list. */
  integral_id?: number
  /** The shop's name and "积分". */
  integral_name: string
  shop_id: number
  shop_name?: string
  integral_logo: string
  integral_cover: string
  /** Points of the first issue; top-ups come on top. */
  issue_total: number
  dead_line: string
  /** See `setupStatus`. */
  integral_status: number
  remark: string
  issue_date: string
}

export const setupStatus = { waiting: 0, refused: 1, approved: 2, issued: 3, expired: 4 } as const
export const setupStatusTexts = ['未审核', '审核未通过', '审核通过未发行', '已发行', '已过期']

/** The operator's decision on a shop's points. */
export interface SetupReview {
  integral_id: number
  /** See `reviewTexts`. */
  examine_status: number
  fail_reason: string
}
export const reviewTexts = ['待审核', '通过', '未通过']

/** A shop's wish for more points, and what the operator said to it. */
export interface TopUp {
  ID: number
  integral_id: number
  shop_id: number
  /** All points of the shop once this wish is granted, not the wish alone. */
  integral_number: number
  /** See `topUpTexts`. */
  status: number
  reason: string
  /** Who asked: the shop's id, or a staff member's when `is_shop` is false. */
  oper_id: number
  is_shop: boolean
  created_at: string
  updated_at: string
}
export const topUpTexts = ['未审核', '通过', '未通过']

/** What one specification of a shop gives and takes in points. */
export interface PointsRule {
  ID: number
  shop_id: number
  goods_id: number
  sku_id: number
  /** The shop's points that it belongs to. */
  integral_id: number
  status: number
  reason: string
  /** Pieces that were bound at first, and those still sold with points. */
  bind_number: number
  remaining: number
  /** Points that a piece gives its buyer, who collects them day by day. */
  rebate: number
  /** Points of one day, and the seconds of video that go before them. */
  sign_integral_number: number
  watch_time: number
  /** The most points that pay towards a piece; one point pays a cent. */
  max_value: number
  is_off: number
  created_at: string
}

/** An order's points as its buyer collects them, a part each day. */
export interface Entitlement {
  ID: number
  order_id: number
  shop_id: number
  /** Empty for the mall's gift to new buyers. */
  shop_name?: string
  integral_id: number
  sign_number: number
  sign_integral_number: number
  have_number: number
  surplus_number: number
  /** The first day, in the time of Beijing and with a fraction. */
  created_at: string
  name: string
  GoodsBannerImgs: string
  goods_id: number
  paidTime: string
  /** Empty as long as the days are not fixed. */
  acti_time: string
  over_time: string
  /** Today's points are paid. */
  is_signed?: boolean
  /** The price in cents, before the points that were spent; one point pays a cent. */
  totalFee: number
  integral_number?: number
  /** What the coupon has left of the price; nothing or 0 without one. */
  use_coupon_money?: number
}

/** A shop's advert, which a buyer watches before the day's points. */
export interface Advert {
  goods_id: number
  video_url: string
}
