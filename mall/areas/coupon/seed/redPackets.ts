import { skus } from '../../goods/seed/skus'
import { flagship } from './coupons'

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
