/*
 * Asks the market for a page of a chain's goods and turns each row into a goods card that also
 * carries its binding to the chain. The sorting chosen by the user becomes request fields, with a
 * fixed order for 'any'.
 */
import type { PageOf, Paging } from '@/common/usePagedList'
import { askMarket } from '@/common/market'
import type { Sorting } from '@/common/SortBar.vue'
import { type GoodsCard, toGoodsCard } from '@/features/goods/card'
import type { GoodsRecord } from '@/features/goods/records'
import { type GoodsOrder, sortFields } from '@/features/goods/sorting'
import { type ChainGoods, goodsStatus } from '@/features/chain/records'

/** An item of a chain with its card. */
export interface ChainCard extends GoodsCard {
  binding: ChainGoods
}

export const chainSorts = [
  { key: 'any', name: '默认' },
  { key: 'sales', name: '销量' },
  { key: 'newest', name: '上新' },
  { key: 'price', name: '价格', first: 'ascending' },
] as const

const oldestFirst = {
  order_field: 'created_at',
  order_desc_sort: false,
  order_field_sec: 'total_sell_count',
  order_desc_sort_sec: true,
}

/**
 * The ID follows the spread so that the card names the goods; the row's own fields, its ID among
 * them, stay in the binding.
 */
const toCard = (row: ChainGoods & GoodsRecord): ChainCard => ({
  ...toGoodsCard({
    ...row,
    name: row.goods_name,
    GoodsBannerImgs: row.goods_img,
    marketPrice: row.price,
  }),
  ID: row.goods_id,
  binding: { ...row, status: Number(row.status) },
})

/** The goods of a chain; those who don't run it see what they can buy. */
export async function findChainGoods(
  chain_id: number,
  paging: Paging,
  sorting: Sorting<GoodsOrder>,
  runsIt: boolean,
) {
  const reply = await askMarket<PageOf<ChainGoods & GoodsRecord>>(
    'getchaingoodslist',
    {
      chain_id,
      ...paging,
      ...(!runsIt && { status: goodsStatus.approved }),
      ...(sorting.by === 'any' ? oldestFirst : sortFields(sorting)),
      Sale: true,
    },
    'POST',
  )
  // A refused or failed reply passes through unchanged, and a reply without a list keeps it
  // undefined.
  return reply.ok ? { ...reply, data: { ...reply.data, list: reply.data.list?.map(toCard) } } : reply
}
