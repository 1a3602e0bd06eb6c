import type { GoodsRecord } from './records'

/** What a list knows of an item: at least which one it is. */
export type KnownGoods = Pick<GoodsRecord, 'ID'> & Partial<GoodsRecord>

let handedOver: KnownGoods | undefined

/** Leaves what a card knows for the page that is about to open. */
export const handOver = (goods: KnownGoods) => (handedOver = goods)

/**
 * The picture, name and price that the tapped card showed. What decides about buying, such as the stock, is
 * left out: it comes from the mall.
 */
export function knownGoods(id: number) {
  // Of an item that is gone, some lists have no name, and 0 as its price.
  if (handedOver?.ID !== id || !handedOver.name || handedOver.marketPrice === undefined) return
  const { ID, name, marketPrice, virtually_price, GoodsBannerImgs, freight } = handedOver
  return { ID, name, marketPrice, virtually_price, GoodsBannerImgs, freight } satisfies GoodsRecord
}
