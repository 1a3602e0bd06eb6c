import { computed, reactive } from 'vue'
import { usePagedList } from '@/common/usePagedList'
import { apiaxios } from '@/common/request'
import { buyer, signedIn } from '@/common/session'
import { type GoodsCard, toGoodsCard } from '@/features/goods/card'
import { getGoodsForUser, getGoodsListTypeList } from '@/features/goods/categoryGoods'
import { likeGoods } from '@/features/goods/likeGoods'
import type { GoodsRecord } from '@/features/goods/records'
import { useChosenGoods } from '@/features/goods/useChosenGoods'
import { readStorage, writeStorage } from '@/runtime/storage'

/** The server wants three goods: too few are filled up with the last. */
export const likeIds = (ids: number[]) => [0, 1, 2].map(index => ids[index] ?? ids.at(-1)).join()

/** Goods like those that the buyer opened last, for buyers who want recommendations. */
async function findLike(): Promise<GoodsCard[]> {
  const user = signedIn()
  const ids = likeGoods()
  if (user?.userType !== buyer || !ids.length) return []
  const reply = await apiaxios<{ reoff?: GoodsRecord[] | null }>({
    url: '/office/findLike',
    data: { id: likeIds(ids), user_id: user.uid },
  })
  return ((reply.ok && reply.data.reoff) || []).map(toGoodsCard)
}

/** What the operator picked when a guest last came: it stands where today's goods are still on their way. */
const storageKey = 'homegoods'

async function findPicked() {
  const goods = await getGoodsListTypeList(1)
  if (goods.length) writeStorage(storageKey, goods.slice(0, 6))
  return goods
}

/** The goods under the chosen category tab; `categoryId` answers 0 on the recommendations. */
export function useGoodsFeed(categoryId: () => number) {
  const recommended = usePagedList({
    async load(paging) {
      const reply = await getGoodsForUser({ ...paging })
      await chosen.inTime()
      return reply
    },
    endless: true,
    isBrowsed: true,
  })
  const chosen = useChosenGoods([findLike, findPicked], () => recommended.rows)
  const category = usePagedList({
    load: paging => getGoodsForUser({ ...paging, first_id: categoryId() }),
    isBrowsed: true,
  })
  const lastPicked = (!signedIn() && readStorage<GoodsCard[]>(storageKey)) || []
  const list = computed(() => (categoryId() ? category : recommended))

  function reload() {
    if (!categoryId()) chosen.load()
    return list.value.reload()
  }

  return reactive({
    list,
    rows: computed(() => {
      if (categoryId()) return category.rows
      return recommended.state === 'waiting' && !chosen.rows.length ? lastPicked : chosen.rows
    }),
    reload,
    renew: () => list.value.renew(),
    /** Starts with another tab, whose goods take the place of the last one's. */
    start() {
      category.clear()
      return reload()
    },
  })
}
