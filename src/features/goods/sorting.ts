import type { Sorting } from '@/common/SortBar.vue'
import type { Parameters } from '@/runtime/address'

const fields = {
  recommended: 'market_price',
  sales: 'total_sell_count',
  newest: 'created_at',
  price: 'market_price',
}

/** What goods are sorted by; the order of the server is `any`. */
export type GoodsOrder = keyof typeof fields | 'any'

/** How a list of goods is asked for in an order. */
export const sortFields = ({ by, ascending }: Sorting<GoodsOrder>): Parameters =>
  by === 'any'
    ? {}
    : {
        order_field: fields[by],
        order_desc_sort: by !== 'recommended' && !ascending,
        // Of two that cost the same, the one that more people buy.
        ...(by === 'recommended' && { order_field_sec: 'total_sell_count', order_desc_sort_sec: true }),
      }
