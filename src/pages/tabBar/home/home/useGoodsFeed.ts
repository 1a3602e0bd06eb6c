import { computed, reactive } from 'vue'
import { type PageOf, type Paging, usePagedList } from '@/common/pagedList'
import { apiaxios, type Reply } from '@/common/request'
import { buyer, getStorage, signedIn } from '@/common/session'
import { type GoodsCard, toGoodsCard } from '@/features/goods/card'
import { likeGoods } from '@/features/goods/likeGoods'
import type { GoodsRecord } from '@/features/goods/records'
import { getGoodsForUser, getGoodsListTypeList } from '@/features/goods/categoryGoods'

/** The server wants three goods: too few are filled up with the last. */
export const likeIds = (ids: number[]) => [0, 1, 2].map(index => ids[index] ?? ids.at(-1)).join()

/** Goods like those that the buyer opened last, for buyers who want recommendations. */
async function findLike(): Promise<GoodsCard[]> {
  const user = signedIn()
  const ids = likeGoods()
  if (user?.userType !== buyer || !getStorage('isSwitch') || !ids.length) return []
  const reply = await apiaxios<{ reoff?: GoodsRecord[] | null }>({
    url: '/office/findLike',
    data: { id: likeIds(ids), user_id: user.uid },
  })
  return ((reply.ok && reply.data.reoff) || []).map(toGoodsCard)
}

/** The first page begins with goods chosen for the buyer, then by the operator. */
async function getRecommended(paging: Paging): Promise<Reply<PageOf<GoodsCard>>> {
  if (paging.page > 1) return getGoodsForUser({ ...paging })
  const [like, typeList, reply] = await Promise.all([
    findLike(),
    getGoodsListTypeList(1),
    getGoodsForUser({ ...paging }),
  ])
  if (!reply.ok) return reply
  return { ok: true, data: { list: [...like, ...typeList, ...(reply.data.list ?? [])] } }
}

/** The goods under the chosen category tab; `categoryId` answers 0 on the recommendations. */
export function useGoodsFeed(categoryId: () => number) {
  const recommended = usePagedList({ load: getRecommended, endless: true })
  const category = usePagedList({
    load: paging => getGoodsForUser({ ...paging, first_id: categoryId() }),
  })
  const list = computed(() => (categoryId() ? category : recommended))

  return reactive({
    list,
    reload: () => list.value.reload(),
    next: () => list.value.next(),
    /** Starts with another tab, whose goods take the place of the last one's. */
    start() {
      category.clear()
      return list.value.reload()
    },
  })
}
