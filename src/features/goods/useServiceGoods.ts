import { computed, reactive } from 'vue'
import { useFollowOn } from '@/common/followOn'
import { type Paging, usePagedList } from '@/common/pagedList'
import type { Category } from './categories'
import { getGoodsForUser, getGoodsList, getGoodsListTypeList } from './categoryGoods'
import { services } from './categoryHosts'
import { likeGoods } from './likeGoods'
import { useChosenGoods } from './useChosenGoods'

const root = services.first.ID
const serviceList = 4

const getServeGoodsList = (paging: Paging, city_name: string, second_id?: number) =>
  getGoodsList(
    { ...paging, first_id: root, second_id, city_name, like: likeGoods().join() || undefined },
    { refused: '获取商品列表失败', failed: '获取商品列表出错' },
  )

/** The services of a city under the chosen tab; at their end follow recommended goods. */
export function useServiceGoods(tab: () => Category, city: () => string) {
  /** The tab's category; nothing on the tab that shows all. */
  const category = () => (tab().ID === root ? undefined : tab().ID)

  const found = usePagedList({
    async load(paging) {
      const reply = await getServeGoodsList(paging, city(), category())
      await chosen.inTime()
      return reply
    },
  })
  const chosen = useChosenGoods([() => getGoodsListTypeList(serviceList)], () => found.rows)
  const recommended = usePagedList({
    load: paging => getGoodsForUser({ ...paging, first_id: category() }),
  })
  const start = useFollowOn(found, recommended)

  return reactive({
    services: computed(() => (category() ? found : chosen).rows),
    found,
    recommended,
    start,
    reload() {
      chosen.load()
      return start()
    },
    renew() {
      found.renew()
      if (recommended.state !== 'new') recommended.renew()
    },
  })
}
