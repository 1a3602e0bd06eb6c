import { buildAddress, type Parameters } from '@/runtime/address'
import { open } from '@/runtime/page'
import { handOver, type KnownGoods } from './knownGoods'
import { rememberLikeGoods } from './likeGoods'

/** The lists whose taps tell what a buyer likes. */
export type CardHost = 'home' | 'category' | 'cosmetic'

/** `share` says who recommended the item. */
export const goodsAddress = (id: number, share?: Parameters) =>
  buildAddress('/pages/goods/goods', { id, ...share })

/** Opens the goods page, which shows at once what its card knows. */
export function toGoods(goods: KnownGoods, from?: CardHost, share?: Parameters) {
  if (from) rememberLikeGoods(goods.ID)
  handOver(goods)
  open(goodsAddress(goods.ID, share))
}
