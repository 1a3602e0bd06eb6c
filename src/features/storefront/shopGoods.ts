import type { Sorting } from '@/common/SortBar.vue'
import type { Paging } from '@/common/pagedList'
import { getOwnCategoryGoods, onOffer, searchGoods } from '@/features/goods/categoryGoods'
import type { Parameters } from '@/runtime/address'

/** How the server is asked for an order; a sort that is missing here leaves it to the server. */
const orders: Record<string, (ascending: boolean) => Parameters> = {
  /** The cheapest first, and of these the most sold. */
  recommended: () => ({
    order_field: 'market_price',
    order_desc_sort: false,
    order_field_sec: 'total_sell_count',
    order_desc_sort_sec: true,
  }),
  sales: () => ({ order_field: 'total_sell_count', order_desc_sort: true }),
  newest: () => ({ order_field: 'created_at', order_desc_sort: true }),
  price: ascending => ({ order_field: 'market_price', order_desc_sort: !ascending }),
}

/** The ids of a category and those above it, from the top down. */
const levels = ['first_id', 'second_id', 'third_id', 'fourth_id']
export const categoryFields = (path: number[]): Parameters =>
  Object.fromEntries(path.map((id, level) => [levels[level], id]))

/** What a shop sells now, in the wanted order; below a category of its own, if one is chosen. */
export function getShopGoods(
  shop: number,
  paging: Paging,
  { by, ascending }: Sorting<string>,
  path: number[] = [],
) {
  const order = orders[by]?.(ascending)
  return path.length
    ? getOwnCategoryGoods({ ...paging, shop_id: shop, ...categoryFields(path), ...onOffer, ...order })
    : searchGoods({ ...paging, ShopID: shop, ...onOffer, ...order })
}
