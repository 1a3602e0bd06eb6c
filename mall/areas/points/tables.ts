import type { PointsRule, PointsSetup, SetupReview, TopUp } from '../../../src/features/points/records'
import type { Row, TableOf } from '../../store'

interface StoredTopUp extends TopUp {
  /** The points of this wish alone. `integral_number` is the shop's total, and other wishes may be granted first. */
  wished: number
}

/** An item whose specifications give points or take them. */
interface BoundGoods extends Row {
  shop_id: number
  goods_id: number
  status: number
  reason: string
  is_off: number
  CreatedAt: string
}

/** A movement of a buyer's points at a shop. Every figure of points is a sum of these. */
export interface Entry extends Row {
  user_id: number
  shop_id: number
  integral_id: number
  /** The order whose points are collected, or that is paid with points, or that somebody's sharing has led to. */
  order_id: number
  kind: 'earlier' | 'signed' | 'shared' | 'spent' | 'returned'
  points: number
  CreatedAt: string
}

/** The video that is watched for a day's points. */
interface Advert extends Row {
  shop_id: number
  goods_id: number
  video_url: string
  status: number
  is_start: boolean
}

interface NewUserGift extends Row {
  is_on: boolean
  sign_writing: string
  sign_img: string
  video_url: string
  integral_id: number
  goods_id: number
  rebate: number
  sign_integral_number: number
  watch_time: number
}

export const pointsTables = (tableOf: TableOf) => ({
  pointsSetups: tableOf<PointsSetup>(),
  setupReviews: tableOf<SetupReview & Row>(),
  topUps: tableOf<StoredTopUp>(),
  boundGoods: tableOf<BoundGoods>(),
  pointsRules: tableOf<PointsRule>(),
  ledger: tableOf<Entry>(),
  adverts: tableOf<Advert>(),
  newUserGifts: tableOf<NewUserGift>(),
})
