import type { PageOf } from '@/common/usePagedList'
import type { Reply } from '@/common/request'
import { pictures } from '@/common/text'
import type { ChainGoodsRecord, GoodsRecord } from './records'

/** A goods item as every list shows it: the whole record and what its card reads. */
export interface GoodsCard extends GoodsRecord {
  goods_thumb: string
  price: number
  total_sell_count: number
  /** Set when the item belongs to a marketing chain. */
  chain_icon?: string
}

export const firstPicture = (text?: string) => pictures(text)[0] ?? ''

export function toGoodsCard(row: GoodsRecord | ChainGoodsRecord): GoodsCard {
  const chain = row as Partial<ChainGoodsRecord>
  return {
    ...row,
    ID: chain.goods_id ?? row.ID,
    name: row.name ?? '',
    goods_thumb: firstPicture(row.GoodsBannerImgs),
    price: row.marketPrice,
    total_sell_count: row.totalSellCount ?? 0,
    chain_icon: chain.icon,
    integral_res: chain.IntegralRes ?? row.integral_res,
  }
}

/** Turns the answer to a goods request into one with cards, ready for a paged list. */
export function toGoodsCards(reply: Reply<PageOf<GoodsRecord>>): Reply<PageOf<GoodsCard>> {
  return reply.ok ? { ...reply, data: { ...reply.data, list: reply.data.list?.map(toGoodsCard) } } : reply
}
