/*
 * Asks the market service for a page of chain goods and turns the records into cards. The chosen
 * column and direction become the service's order fields, which join the paging in one query.
 */
import { askMarket } from '@/common/market'
import type { PageOf, Paging } from '@/common/usePagedList'
import type { Sorting } from '@/common/SortBar.vue'
import { toGoodsCards } from '@/features/goods/card'
import type { GoodsRecord } from '@/features/goods/records'
import type { Parameters } from '@/runtime/address'

export type ChainOrder = 'all' | 'newest' | 'sales' | 'price'

export const chainColumns = [
  { key: 'all', name: '全部' },
  { key: 'newest', name: '推荐' },
  { key: 'sales', name: '销量', first: 'descending' },
  { key: 'price', name: '价格', first: 'ascending' },
] as const

/**
 * There is no entry for `all`, so `orderFields` has to handle that choice before it looks here.
 */
const fields = { newest: 'created_at', sales: 'total_sell_count', price: 'market_price' }

/**
 * For `all` the direction is ignored: most sold first and, among equals, the cheaper first. Price
 * with `ascending` true gives `market_price` with `order_desc_sort` false.
 */
const orderFields = ({ by, ascending }: Sorting<ChainOrder>): Parameters =>
  by === 'all'
    ? {
        order_field: 'total_sell_count',
        order_desc_sort: true,
        order_field_sec: 'market_price',
        order_desc_sort_sec: false,
      }
    : { order_field: fields[by], order_desc_sort: !ascending }

/** The goods of one chain, or of all chains that a member belongs to. */
export async function getChainGoods(
  whose: { user?: number; chain?: number },
  paging: Paging,
  sorting: Sorting<ChainOrder>,
) {
  const { user: UserID, chain } = whose
  const path = UserID ? 'getChainGoodsRecommendation' : 'getChainGoodsRecommendationNoUser'
  // A chain of 0 counts as no chain, just as a user of 0 takes the path without a user.
  const query = { ...paging, UserID, ChainID: chain || undefined, ...orderFields(sorting) }
  return toGoodsCards(await askMarket<PageOf<GoodsRecord>>(path, query))
}
