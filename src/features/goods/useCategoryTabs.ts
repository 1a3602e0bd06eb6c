import { computed, reactive, ref, shallowReactive, shallowRef } from 'vue'
import { open } from '@/runtime/page'
import { type Category, getCategoriesList, getCategoriesRecommendList } from './categories'
import type { CategoryHost } from './categoryHosts'

/**
 * The category tabs of a page, each with the grid of its sub-categories.
 * `chosen` hears every choice, by a tap on a tab or a swipe of the grid.
 */
export function useCategoryTabs(host: CategoryHost, chosen: (tab: Category) => void) {
  const { load: ask = getCategoriesList, recommended = getCategoriesRecommendList } = host
  const tabs = shallowRef([host.first])
  const index = ref(0)
  const current = computed(() => tabs.value[index.value])
  const hasGrid = computed(() => index.value > 0 || host.firstGrid !== 'none')
  /** The grids by the ID of their tab; one still on its way is missing. */
  const grids = shallowReactive(new Map<number, Category[]>())

  /** The tabs whose grid could not be had; 'tabs' for the tabs themselves. */
  const failed = shallowReactive(new Set<number | 'tabs'>())

  async function loadGrid(tab: Category) {
    const kind = tab.ID === host.first.ID ? host.firstGrid : 'children'
    if (kind === 'none') return
    const isRecommended = kind === 'recommended'
    const reply = await (isRecommended ? recommended() : ask({ parentId: tab.ID, ...host.scope }))
    if (!reply.ok) return void failed.add(tab.ID)
    failed.delete(tab.ID)
    const rows = reply.data.list ?? []
    grids.set(tab.ID, isRecommended ? rows : host.cells(rows))
  }

  /** The tabs stay while they are loaded again, and so does the chosen one. */
  async function load() {
    loadGrid(current.value)
    const reply = await ask({ parentId: host.parentId, ...host.scope })
    if (!reply.ok) return void failed.add('tabs')
    failed.delete('tabs')
    const arrived = [host.first, ...host.tabs(reply.data.list ?? [])]
    const kept = arrived.findIndex(tab => tab.ID === current.value.ID)
    tabs.value = arrived
    if (kept < 0) choose(0)
    else index.value = kept
  }

  function choose(to: number) {
    index.value = to
    loadGrid(current.value)
    chosen(current.value)
  }

  /** Opens the goods of a sub-category; its address names the categories from the top down. */
  function openGoods(category: Category) {
    const above = host.parentId && current.value.ID !== host.parentId ? [host.parentId] : []
    // The mall's own list finds a recommended category without its parent.
    const parent = current.value.ID || (host.goodsPath && category.parentId) || 0
    const [fid, sid, tid] = [...above, parent, category.ID]
    open(host.goodsPath ?? '/pages/goods/goods-list/goods-list', { ...host.goodsQuery, fid, sid, tid })
  }

  return reactive({
    tabs,
    index,
    current,
    hasGrid,
    grids,
    failed,
    more: host.more,
    compact: host.compact,
    load,
    choose,
    openGoods,
  })
}

export type CategoryTabs = ReturnType<typeof useCategoryTabs>
