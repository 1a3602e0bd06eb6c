/*
 * Derives the points data from the goods and their specifications, so that the parts agree. The
 * rules come first; the bound goods are the distinct goods of those rules, the setups are the
 * distinct shops of the bound goods, and the setup reviews follow the setups. Rules, setups and
 * ledger entries meet in `integral_id`, which is 1000 plus the shop's id, so shop 301 has 1301.
 * That sum must stay the same in all three places.
 */
import { isOnOffer } from '../../../../src/features/goods/records'
import { type PointsRule, type PointsSetup, type SetupReview } from '../../../../src/features/points/records'
import { settings } from '../../../../src/store/settings'
import { daysAgo } from '../../../time'
import { goods } from '../../goods/seed/goods'
import { skus } from '../../goods/seed/skus'
import type { MallGoods } from '../../goods/tables'
import { shops } from '../../shop/seed/shops'
import type { Entry } from '../tables'

/**
 * Every specification must find its goods here, because the filter of the rules reads `item`
 * without a check.
 */
const byId = new Map<number, MallGoods>(goods.map(item => [item.ID, item]))

/** The specifications of all goods whose cards promise points: every card says what a rule gives. */
export const pointsRules: PointsRule[] = skus
  .map(sku => ({ sku, item: byId.get(sku.goodsID)! }))
  .filter(({ item }) => item.max_value || item.integral_res)
  .map(({ sku, item }, index) => ({
    ID: index + 1,
    shop_id: item.ShopID,
    goods_id: item.ID,
    sku_id: sku.ID,
    integral_id: 1000 + item.ShopID,
    status: 1,
    reason: '',
    bind_number: 20,
    remaining: Math.min(20, sku.Stock),
    rebate: item.integral_res!,
    sign_integral_number: Math.ceil(item.integral_res! / 5),
    watch_time: 5,
    max_value: item.max_value!,
    is_off: 0,
    created_at: daysAgo(80),
  }))

/**
 * The set keeps the order of first appearance, so goods with several specifications are bound
 * once.
 */
const bound = [...new Set(pointsRules.map(({ goods_id }) => goods_id))].map(id => byId.get(id)!)

export const boundGoods = bound.map(({ ID, ShopID }, index) => ({
  ID: index + 1,
  shop_id: ShopID,
  goods_id: ID,
  status: 1,
  reason: '',
  is_off: 0,
  CreatedAt: daysAgo(80),
}))

/** Never the id of the gift for new buyers, by which its orders are found. */
export const setups: PointsSetup[] = [...new Set(bound.map(({ ShopID }) => ShopID))].map(shop => ({
  ID: 1000 + shop,
  integral_name: `${shops.find(({ ID }) => ID === shop)!.name}积分`,
  shop_id: shop,
  integral_logo: '/pictures/icon/orange.svg',
  integral_cover: '/pictures/banner/fruit.svg',
  issue_total: 500_000,
  dead_line: daysAgo(-3000),
  integral_status: 3,
  remark: '购物得积分，签到领取，下次购买当钱花。',
  issue_date: daysAgo(90),
}))

/**
 * Each setup has exactly one review, tied to it by `integral_id`.
 */
export const setupReviews = setups.map(({ ID }, index): SetupReview & { ID: number } => ({
  ID: index + 1,
  integral_id: ID,
  examine_status: 1,
  fail_reason: '',
}))

/** What a buyer had before this story begins. */
export const ownedPoints: Entry[] = [301, 304, 306, 308].map((shop_id, index) => ({
  ID: index + 1,
  user_id: 5,
  shop_id,
  integral_id: 1000 + shop_id,
  order_id: 0,
  kind: 'earlier',
  points: 6000 - index * 1500,
  CreatedAt: daysAgo(100),
}))

/**
 * The shop must have something on offer, for the adverts read `.ID` from the result at once.
 */
const firstOf = (shop: number) => goods.find(item => item.ShopID === shop && isOnOffer(item))!

/** The mall's own shop lends its advert to those who have none. */
export const adverts = [301, settings.fallbackShop].map((shop_id, index) => ({
  ID: index + 1,
  shop_id,
  goods_id: firstOf(shop_id).ID,
  video_url: '/static/video/act.mp4',
  status: 1,
  is_start: true,
}))
