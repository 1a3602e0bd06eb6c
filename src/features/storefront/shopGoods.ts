import type { Sorting } from '@/common/SortBar.vue'
import type { Paging } from '@/common/usePagedList'
import { getOwnCategoryGoods, onOffer, searchGoods } from '@/features/goods/categoryGoods'
import { type GoodsOrder, sortFields } from '@/features/goods/sorting'
import type { Parameters } from '@/runtime/address'

/** The ids of a category and those above it, from the top down. */
const levels = ['first_id', 'second_id', 'third_id', 'fourth_id']
export const categoryFields = (path: number[]): Parameters =>
  Object.fromEntries(path.map((id, level) => [levels[level], id]))

/** What a shop sells now, in the wanted order; below a category of its own, if one is chosen. */
export function getShopGoods(
  shop: number,
  paging: Paging,
  sorting: Sorting<GoodsOrder>,
  path: number[] = [],
) {
  const order = sortFields(sorting)
  return path.length
    ? getOwnCategoryGoods({ ...paging, shop_id: shop, ...categoryFields(path), ...onOffer, ...order })
    : searchGoods({ ...paging, ShopID: shop, ...onOffer, ...order })
}
