import { apiaxios } from '@/common/request'
import type { GoodsRecord } from '@/features/goods/records'

/** With fewer goods the section is not shown. */
const fewest = 3

/** The first goods of a shop that its chain spreads, or that points can pay; nothing where there are too few. */
export async function getSpecialGoods(kind: 'Chain' | 'Integral', ID: number) {
  const reply = await apiaxios<{ list?: GoodsRecord[] }>({
    url: `/shop/getShop${kind}Goods`,
    data: { ID },
    hideToast: true,
  })
  if (!reply.ok) return
  const goods = reply.data.list ?? []
  return goods.length < fewest ? [] : goods.slice(0, fewest)
}
