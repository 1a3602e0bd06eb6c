/*
 * Asks for one page of goods, with paging and filter sent together as one set of parameters, and
 * turns the records of the reply into cards.
 */
import type { PageOf, Paging } from '@/common/pagedList'
import { apiaxios } from '@/common/request'
import { toGoodsCards } from '@/features/goods/card'
import type { GoodsRecord } from '@/features/goods/records'
import type { Parameters } from '@/runtime/address'

/** Goods by category, for guests and users alike. */
export async function getGoodsList(filter: Paging & Parameters) {
  const reply = await apiaxios<PageOf<GoodsRecord>>({
    url: '/goods_categories/getGoods_categoriesList',
    data: filter,
    hideLoading: true,
  })
  return toGoodsCards(reply)
}
