import { byInvitation, expanding } from '../../src/features/coupon/goodsCoupons'
import type { GoodsRecord } from '../../src/features/goods/records'
import { goods } from './goods'
import { skus } from './skus'
import { daysAgo } from './time'

export const ordinary = 0

const plain = { use_type: ordinary, mix_denomination: 0, activation_number: 0 }

/** Amounts are in cents. The first three are for everybody to find; two shops have each kind. */
const offers = [
  { shop_id: 301, name: '满99减15', money_door: 9900, denomination: 1500 },
  { shop_id: 306, name: '满199减40', money_door: 19900, denomination: 4000 },
  { shop_id: 304, name: '满39.5减5', money_door: 3950, denomination: 500 },
  ...[301, 308].flatMap(shop_id => [
    { shop_id, name: '满30减4', money_door: 3000, denomination: 400 },
    {
      shop_id,
      name: '邀2位新友，满80减20',
      money_door: 8000,
      denomination: 2000,
      use_type: byInvitation,
      activation_number: 2,
    },
    {
      shop_id,
      name: '膨胀券，最高12元',
      money_door: 2000,
      denomination: 1200,
      mix_denomination: 300,
      use_type: expanding,
    },
  ]),
]

const sellable = (shop: number) =>
  goods.filter(({ ShopID, status, isOnSale }) => ShopID === shop && status === 2 && isOnSale)

export const coupons = offers.map((offer, index) => ({
  ...plain,
  ...offer,
  ID: index + 1,
  coupon_id: index + 1,
  GoodsBannerImgs: sellable(offer.shop_id)[index].GoodsBannerImgs,
  goodsDetailsImgs: '',
  dead_line: daysAgo(-30),
  number: 500,
  remaining: 320 - index * 30,
}))

/** What buyers hold. `status` 1 is used. */
export const couponHoldings = [{ ID: 1, user_id: 5, coupon_id: 6, status: 0 }]

export const shopPoints = [301, 304, 306, 308].map((shop_id, index) => ({
  ID: index + 1,
  user_id: 5,
  shop_id,
  points: 6000 - index * 1500,
  /** Given for orders, but not signed for yet. */
  unsigned: 120 - index * 40,
}))

const byId = new Map<number, GoodsRecord>(goods.map(item => [item.ID, item]))

/** How far points pay for a specification. */
export const pointsRules = skus
  .map(sku => ({ sku, item: byId.get(sku.goodsID)! }))
  .filter(({ item }) => item.max_value)
  .map(({ sku, item }, index) => ({
    ID: index + 1,
    sku_id: sku.ID,
    goods_id: item.ID,
    shop_id: sku.ShopID,
    integral_id: 1000 + sku.ShopID!,
    max_value: item.max_value!,
    remaining: 20,
    IntegralRes: item.integral_res ?? 0,
    rebate: item.integral_res ?? 0,
    integral_logo: '/pictures/icon/orange.svg',
    dead_line: daysAgo(-30),
  }))

/** Goods with a red packet for new buyers. */
const inRedPacket = [301, 308].map(shop => sellable(shop).find(({ max_value }) => max_value)!)

export const redPackets = inRedPacket.map((item, index) => ({
  ID: 901 + index,
  goods_id: item.ID,
  Amount: 300,
  Name: '新人专享红包',
  Cover: item.GoodsBannerImgs!.split(',')[0],
}))

/** What a red packet may take off a specification. */
export const redQuotas = skus
  .filter(({ goodsID }) => inRedPacket.some(({ ID }) => ID === goodsID))
  .map(({ ID }, index) => ({ ID: index + 1, sku_id: ID, available_denominations: 500 }))

export const redHoldings = [{ ID: 1, user_id: 5, coupon_id: 901, balance: 300 }]
