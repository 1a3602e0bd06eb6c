import { flagship } from '../areas/coupon/seed'
import type { GoodsRecord } from '../../src/features/goods/records'
import { goods } from './goods'
import { skus } from './skus'
import { daysAgo } from './time'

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
const inRedPacket = [301, 308].map(flagship)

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
