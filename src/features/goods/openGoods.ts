import { buildAddress, type Parameters } from '@/runtime/address'
import { open } from '@/runtime/page'
import { rememberLikeGoods } from './likeGoods'

/** The lists whose taps tell what a buyer likes. */
export type CardHost = 'home' | 'category' | 'cosmetic'

/** `share` says who recommended the item. */
export const goodsAddress = (id: number, share?: Parameters) =>
  buildAddress('/pages/goods/goods', { id, ...share })

export function toGoods(id: number, from?: CardHost, share?: Parameters) {
  if (from) rememberLikeGoods(id)
  open(goodsAddress(id, share))
}
