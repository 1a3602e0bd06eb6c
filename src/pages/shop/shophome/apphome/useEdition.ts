import { reactive, ref, shallowRef } from 'vue'
import { apiaxios } from '@/common/request'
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

/** How a shop has built its home, and what stands in it. A shop that has not begun has an empty one. */
export function useEdition(shop: number) {
  const edition = shallowRef<HomePageEdition>()
  const failed = ref(false)
  const entries = shallowRef<NavigationEntry[]>([])
  const categories = shallowRef<Category[]>([])
  /** The goods that the shop selected. With fewer than two, all of its goods are shown instead. */
  const featured = shallowRef<GoodsCard[]>()

  async function loadFeatured({ goods_id }: HomePageEdition) {
    featured.value = (await findOffered(idsOf(goods_id))) ?? featured.value ?? []
  }

  async function load() {
    const reply = await findEdition(shop, { hideToast: true })
    failed.value = !reply.ok && !edition.value
    if (reply.ok) edition.value = reply.data.reedition || {}
    const { categories_id, central_navigation_id } = edition.value ?? {}
    await Promise.all([
      loadFeatured(edition.value ?? {}),
      central_navigation_id &&
        getNavigationEntries(central_navigation_id).then(answer => {
          if (answer.ok) entries.value = answer.data.list ?? []
        }),
      categories_id &&
        getCategoriesByIDs(categories_id).then(answer => {
          if (answer.ok) categories.value = answer.data.list ?? []
        }),
    ])
  }
  return reactive({ edition, failed, entries, categories, featured, load })
}
