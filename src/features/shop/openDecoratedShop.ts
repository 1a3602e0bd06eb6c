import { askMessages } from '@/common/messaging'
import { apiaxios } from '@/common/request'
import { open } from '@/runtime/page'
import { topPage } from '@/runtime/stack'

/** Whether the shop has decorated its home; a shop whose record can't be read counts as one that has. */
async function isDecorated(shop: number) {
  const decoration = await apiaxios<{ redecora?: { ID: number; is_use?: number | boolean } }>({
    url: '/shop_decoration/getLastUpLoad',
    data: { shop_ID: shop },
    hideToast: true,
  })
  if (!decoration.ok) return decoration.why === 'refused'
  const { redecora } = decoration.data
  if (redecora?.ID && redecora.is_use) return Number(redecora.is_use) === 1

  const parts = await askMessages<{ List?: unknown[] }>(`getDiyList?shop_id=${shop}`, {
    method: 'POST',
    hideToast: true,
  })
  return parts.ok && Boolean(parts.data.List)
}

/** Opens a shop by the older rule, which knows decorated homes and plain ones. */
export async function openDecoratedShop(shop: number) {
  const from = topPage()
  const decorated = await isDecorated(shop)
  const composed = await apiaxios<{ list?: unknown[] }>({
    url: '/super_diy/getSuper_diyList',
    data: { shop_id: shop },
  })
  if (!composed.ok || topPage() !== from) return
  if (decorated || composed.data.list?.length) open('/pages/shop/shophome/jingdongs', { shopid: shop })
  else open('/pages/shop/shophome/shophome', { shopid: shop, diy: false })
}
