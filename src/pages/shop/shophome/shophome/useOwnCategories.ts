import { computed, reactive, shallowRef } from 'vue'
import { apiaxios } from '@/common/request'
import { categoryFields } from '@/features/storefront/shopGoods'

interface OwnCategory {
  cateGoryID: number
  cate_gory_name: string
}

/** Below the last level there is nothing to ask for. */
const depth = 4

/** The categories below a path of others; none below the last one, which some servers answer with itself. */
async function getNextCategories(shop_id: number, path: number[]) {
  if (path.length === depth) return []
  const reply = await apiaxios<{ recategories?: OwnCategory[] | null }>({
    url: '/goods_categories/getNextCategories',
    data: { shop_id, ...categoryFields(path) },
    hideToast: true,
  })
  if (!reply.ok) return
  const rows = reply.data.recategories ?? []
  return rows[0]?.cateGoryID === path.at(-1) ? [] : rows
}

/**
 * A shop's own categories, walked down level by level. `path` leads to the category whose goods are wanted; a
 * category without others below it is marked where it stands.
 */
export function useOwnCategories(shop: () => number) {
  /** The level that shows: what lies above it, and its rows. */
  const level = shallowRef<{ above: number[]; rows: OwnCategory[] }>({ above: [], rows: [] })
  /** 0 is all of the level. */
  const chosen = shallowRef(0)
  const path = computed(() => [...level.value.above, ...(chosen.value ? [chosen.value] : [])])
  /** The path to the level that could not be had: the next load asks for that one. */
  const missing = shallowRef<number[]>()

  /** Not the path: a category has the same one among its neighbours and as the level of those below it. */
  const place = () => [...level.value.above, chosen.value].join()

  async function show(above: number[]) {
    const from = place()
    const rows = await getNextCategories(shop(), above)
    // Another one may have been chosen meanwhile.
    if (from !== place()) return
    missing.value = rows ? undefined : above
    if (!rows?.length) return
    level.value = { above, rows }
    if (!rows.some(({ cateGoryID }) => cateGoryID === chosen.value)) chosen.value = 0
  }

  return reactive({
    path,
    chosen,
    tabs: computed(() => [
      { key: 0, name: '全部' },
      ...level.value.rows.map(({ cateGoryID, cate_gory_name }) => ({
        key: cateGoryID,
        name: cate_gory_name,
      })),
    ]),
    isBelow: computed(() => level.value.above.length > 0),
    failed: computed(() => missing.value !== undefined),
    load: () => show(missing.value ?? level.value.above),
    choose(category: number) {
      chosen.value = category
      missing.value = undefined
      if (category) show(path.value)
    },
    /** One level up, with all that it holds. */
    leave() {
      chosen.value = 0
      return show(level.value.above.slice(0, -1))
    },
  })
}
