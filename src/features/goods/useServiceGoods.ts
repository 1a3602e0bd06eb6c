import { computed, reactive } from 'vue'
import { useFollowOn } from '@/common/useFollowOn'
import { type Paging, usePagedList } from '@/common/usePagedList'
import type { Parameters } from '@/runtime/address'
import type { GoodsCard } from './card'
import type { Category } from './categories'
import { getGoodsForUser, getGoodsList, getGoodsListTypeList } from './categoryGoods'
import { services } from './categoryHosts'
import { likeGoods } from './likeGoods'
import { useChosenGoods } from './useChosenGoods'

const root = services.first.ID
const serviceList = 4

const cityName = (city: string) => city.replace(/市$/, '')

const getServeGoodsList = (paging: Paging, filter: Parameters) =>
  getGoodsList(
    { ...paging, first_id: root, ...filter, like: likeGoods().join() || undefined },
    { refused: '获取商品列表失败', failed: '获取商品列表出错' },
  )

interface OneShop {
  shop: number
  /** Nothing of other shops follows. */
  alone: boolean
}

/**
 * The services of a city under the chosen tab, or those of one shop; at their end follow recommended goods.
 */
export function useServiceGoods(tab: () => Category, city: () => string, only?: OneShop) {
  /** The tab's category; nothing on the tab that shows all. */
  const category = () => (tab().ID === root ? undefined : tab().ID)

  /** A service is carried out in its city alone. */
  const isHere = ({ city_name }: GoodsCard) =>
    !city_name || !city() || cityName(city_name) === cityName(city())

  async function getChosen() {
    if (category()) return []
    const picked = (await getGoodsListTypeList(serviceList)).filter(isHere)
    return only ? picked.filter(({ ShopID }) => ShopID === only.shop) : picked
  }

  const found = usePagedList({
    async load(paging) {
      const reply = await getServeGoodsList(paging, {
        second_id: category(),
        city_name: city(),
        shop_id: only?.shop,
      })
      await chosen.inTime()
      return reply
    },
    isBrowsed: true,
  })
  const chosen = useChosenGoods([getChosen], () => found.rows)
  const recommended = usePagedList({
    load: paging => getGoodsForUser({ ...paging, first_id: category() }),
    isBrowsed: true,
  })
  const restart = useFollowOn(found, recommended, () => !only?.alone && found.state === 'ended')

  return reactive({
    services: computed(() => chosen.rows),
    found,
    recommended,
    /** For a tab that the user has chosen: starts anew without the mall's own picks in front. */
    start() {
      chosen.clear()
      return restart()
    },
    /** The mall's own picks stand in front. */
    reload() {
      chosen.clear()
      chosen.load()
      return restart()
    },
  })
}
