import type { PageOf } from '@/common/usePagedList'
import { apiaxios, type RequestOptions } from '@/common/request'

/** The number under which WeChat Pay knows a shop: empty when it has none, nothing when it can't be learned. */
export async function findMerchant(shop_id: number, texts: Partial<RequestOptions> = { hideToast: true }) {
  const reply = await apiaxios<PageOf<{ merchant_id: string }>>({
    url: '/wx_shop/getWxShopList',
    data: { shop_id, status: 1 },
    retry: true,
    ...texts,
  })
  return reply.ok ? (reply.data.list?.[0]?.merchant_id ?? '') : undefined
}
