import type { createOrderBody } from '@/features/order/body'

/** How the goods page and the older `goods_backup` page differ. */
export interface GoodsPageHost {
  order: Parameters<typeof createOrderBody>[0]
  /** A guest signs in over the page, or on the sign-in page. */
  signIn: 'popup' | 'page'
  /** The payment page comes to lie on this page, or in its place. */
  payment: 'open' | 'redirect'
  /** The storefront behind the entry at the bottom. */
  shopEntry: 'storefront' | 'decorated'
  redPackets: boolean
  /** A buyer with several keys of a chain chooses one. */
  chainKeys: boolean
  poster: boolean
  /** Knows `isfast`, the way in from a shop's own QR code. */
  quickBuy: boolean
  /** Shows what is left to pay beside the points, and the reference price. */
  otherPrices: boolean
  /** Field of a points rule that says what buying gives back. */
  reward: 'IntegralRes' | 'rebate'
  /** Says how far points go where they are used. */
  explainsPoints: boolean
  /** A document can be ordered without an address. */
  sendsDocuments: boolean
  /** Orders nothing once the points activity of the goods is over. */
  endsWithActivity: boolean
  /** A service shows its stock and promise like other goods, and less about itself. */
  plainServices: boolean
}

export const goodsPage: GoodsPageHost = {
  order: 'goods',
  signIn: 'popup',
  payment: 'open',
  shopEntry: 'storefront',
  redPackets: true,
  chainKeys: true,
  poster: true,
  quickBuy: true,
  otherPrices: true,
  reward: 'IntegralRes',
  explainsPoints: false,
  sendsDocuments: true,
  endsWithActivity: false,
  plainServices: false,
}

export const olderGoodsPage: GoodsPageHost = {
  order: 'olderGoods',
  signIn: 'page',
  payment: 'redirect',
  shopEntry: 'decorated',
  redPackets: false,
  chainKeys: false,
  poster: false,
  quickBuy: false,
  otherPrices: false,
  reward: 'rebate',
  explainsPoints: true,
  sendsDocuments: false,
  endsWithActivity: true,
  plainServices: true,
}
