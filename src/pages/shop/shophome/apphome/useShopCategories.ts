/*
 * Drives a shop's home by category: a top category is chosen, the ones below it are fetched as
 * tabs, and the paged goods follow whichever is current. `chooseTop` resets the lower level before
 * it starts the goods and asks for the tabs, while `choose` only switches within the tabs. The
 * recommended entry stands for the home itself and asks for neither.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { type PageOf, type Paging, usePagedList } from '@/common/usePagedList'
import { apiaxios } from '@/common/request'
import { toGoodsCards } from '@/features/goods/card'
import type { Category } from '@/features/goods/categories'
import type { GoodsRecord } from '@/features/goods/records'

/** Stands for the home itself. */
export const recommended: Category = { ID: 0, name: '推荐' }

const getShopNextCategories = (ShopID: number, { ID, level }: Category) =>
  apiaxios<{ list?: Category[] }>({
    url: '/categories/getShopNextCategories',
    data: { ShopID, ID, level },
    hideToast: true,
  })

/**
 * `IsShop` is false only for a category whose `ShopID` is 0; one without a `ShopID` counts as the
 * shop's own.
 */
const getGoodListsX = async (ShopID: number, category: Category, paging: Paging) =>
  toGoodsCards(
    await apiaxios<PageOf<GoodsRecord>>({
      url: '/shop_goods/getGoodListsX',
      data: {
        ...paging,
        ShopID,
        shop_categories_id: category.ID,
        CateLevel: category.level,
        IsShop: category.ShopID !== 0,
      },
    }),
  )

/** A shop's home by category: the chosen one, those below it, and its goods. */
export function useShopCategories(shop: number) {
  const top = shallowRef(recommended)
  const below = shallowRef<Category[]>([])
  /** Whether those below could not be had. */
  const failed = ref(false)
  const chosen = ref(0)
  // The first tab carries the key of the top category, which is not among those below, so the
  // search falls back to the top one.
  const current = computed(() => below.value.find(({ ID }) => ID === chosen.value) ?? top.value)

  // The category is read anew at each load, so `chosen` has to be set before the list is started.
  const goods = usePagedList({ load: paging => getGoodListsX(shop, current.value, paging) })

  function choose(category: number) {
    chosen.value = category
    goods.start()
  }

  async function loadBelow() {
    const category = top.value
    const reply = await getShopNextCategories(shop, category)
    // Another top category may have been chosen while this one was asked for; its tabs must not be
    // overwritten.
    if (top.value !== category) return
    // A failed refresh counts only when there are no tabs left to show.
    failed.value = !reply.ok && !below.value.length
    if (reply.ok) below.value = reply.data.list ?? []
  }

  return reactive({
    top,
    failed,
    chosen,
    tabs: computed(() => [
      { key: top.value.ID, name: '全部' },
      ...below.value.map(({ ID, name }) => ({ key: ID, name })),
    ]),
    isRecommended: computed(() => top.value.ID === recommended.ID),
    goods,
    choose,
    chooseTop(category: Category) {
      top.value = category
      // Emptied before `choose`, so that `current` cannot find a row of the previous category.
      below.value = []
      failed.value = false
      if (category.ID === recommended.ID) return goods.clear()
      choose(category.ID)
      // Not awaited: the goods and the tabs load side by side.
      loadBelow()
    },
    async renew() {
      if (top.value.ID !== recommended.ID) await Promise.all([loadBelow(), goods.renew()])
    },
  })
}
