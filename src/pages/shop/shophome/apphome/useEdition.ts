import { reactive, ref, type ShallowRef, shallowRef } from 'vue'
import type { PageOf } from '@/common/usePagedList'
import { apiaxios, type Reply } from '@/common/request'
import type { GoodsCard } from '@/features/goods/card'
import { type Category, getCategoriesByIDs } from '@/features/goods/categories'
import { findOffered } from '@/features/goods/categoryGoods'
import { findEdition, type HomePageEdition } from '@/features/shop/edition'
import { idsOf } from './edition'

/** Leads to a page that the mall composed. */
export interface NavigationEntry {
  ID: number
  name: string
  icon: string
  universal_id?: number
}

const getNavigationEntries = (ids: string) =>
  apiaxios<{ list?: NavigationEntry[] }>({
    url: '/home_navigation_categories/getGetHomeNavigationCategoriesByIDs',
    data: { ids },
    hideToast: true,
  })

/** What a shop has named by its ids; what could not be had stays as it was. Answers whether it is missing then. */
async function fill<T>(
  rows: ShallowRef<T[]>,
  ids: string | undefined,
  ask: (ids: string) => Promise<Reply<PageOf<T>>>,
) {
  const reply = ids ? await ask(ids) : undefined
  if (!reply || reply.ok) rows.value = reply?.data.list ?? []
  return reply?.ok === false && reply.why === 'failed' && !rows.value.length
}

/** How a shop has built its home, and what stands in it. A shop that has not begun has an empty one. */
export function useEdition(shop: number) {
  const edition = shallowRef<HomePageEdition>()
  const failed = ref(false)
  const entries = shallowRef<NavigationEntry[]>([])
  const categories = shallowRef<Category[]>([])
  /** The goods that the shop selected. With fewer than two, all of its goods are shown instead. */
  const featured = shallowRef<GoodsCard[]>()

  async function load() {
    const reply = await findEdition(shop, { hideToast: true })
    if (reply.ok) edition.value = reply.data.reedition || {}
    const { goods_id, categories_id, central_navigation_id } = edition.value ?? {}
    const missing = await Promise.all([
      fill(entries, central_navigation_id, getNavigationEntries),
      fill(categories, categories_id, getCategoriesByIDs),
      findOffered(idsOf(goods_id)).then(found => void (featured.value = found ?? featured.value ?? [])),
    ])
    failed.value = !edition.value || missing.includes(true)
  }
  return reactive({ edition, failed, entries, categories, featured, load })
}
