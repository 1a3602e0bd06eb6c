/*
 * Finds names for the shops of orders, asking only for those whose order has none.
 */
import { cutText } from '@/common/text'
import { useSummaries } from '@/common/useSummaries'
import { findShop } from '@/features/shop/shopInfo'
import type { OrderRecord } from './records'

type Sold = Pick<OrderRecord, 'ShopID' | 'shopName'>

/** The names of the shops that orders are from; some orders don't carry one. */
export function useShopNames() {
  const { summaries, askFor } = useSummaries(async ID => {
    const reply = await findShop({ ID })
    return reply.ok ? { ok: true, data: reply.data.reshop } : reply
  })
  return {
    askFor: (orders: Sold[]) =>
      askFor(orders.filter(({ shopName }) => !shopName).map(({ ShopID }) => ShopID)),
    nameOf: ({ ShopID, shopName }: Sold) =>
      cutText(shopName || summaries.get(ShopID)?.name || `店铺${ShopID || ''}`, 10)!,
  }
}
