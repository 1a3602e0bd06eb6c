import { apiaxios } from '@/common/request'

/** A shop's stars, of five. */
export async function findStars(shop_id: number) {
  const reply = await apiaxios<{ reshop?: { star_level?: number } }>({
    url: '/shop_star/findShopStar',
    data: { shop_id },
    hideToast: true,
  })
  return reply.ok ? reply.data.reshop?.star_level : undefined
}

/** How many items a shop has sold. */
export async function getShopSoldTotal(ID: number) {
  const reply = await apiaxios<{ total?: number }>({
    url: '/shop/getShopSoldTotal',
    data: { ID },
    hideToast: true,
  })
  return reply.ok ? reply.data.total : undefined
}

/** A count for a shop's header, such as "12.3万". It is rounded to two decimals and then cut to one. */
export function shopfansStr(count: number) {
  return count < 100_000 ? String(count) : `${(count / 10_000).toFixed(2).slice(0, -1)}万`
}
