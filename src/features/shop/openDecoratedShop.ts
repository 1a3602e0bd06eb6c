import { apiaxios } from '@/common/request'
import { open } from '@/runtime/page'
import { topPage } from '@/runtime/stack'
import { getDiyList, getLastUpLoad, isInUse } from './decoration'
import { shopHomes } from './shopHome'

/** Whether the shop has decorated its home; a shop whose record can't be read counts as one that has. */
async function isDecorated(shop: number) {
  const decoration = await getLastUpLoad(shop, { hideToast: true })
  if (!decoration.ok) return decoration.why === 'refused'
  const { redecora } = decoration.data
  if (redecora?.ID && redecora.is_use) return isInUse(redecora)

  const parts = await getDiyList(shop)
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
  const home = decorated || composed.data.list?.length ? shopHomes.flagshipOrDecorated : shopHomes.goods
  const { path, query } = home(shop)
  open(path, query)
}
