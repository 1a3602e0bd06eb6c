/*
 * Puts together the three malls that a page can show through the one shape of `MallHost`.
 * `marketMall` builds the requests and the category host for the two malls of the market service;
 * `pointsMall` and `chainMall` spread that host, add their own goods page and narrow the goods to
 * `onOffer`. `otherMall` takes the ordinary categories and goods instead.
 */
import { askMarket } from '@/common/market'
import { listAt, type PageOf } from '@/common/usePagedList'
import { buyer, signedIn } from '@/common/session'
import { toGoodsCard, toGoodsCards } from '@/features/goods/card'
import type { Category } from '@/features/goods/categories'
import { getGoodsList, onOffer } from '@/features/goods/categoryGoods'
import { type CategoryHost, otherHome } from '@/features/goods/categoryHosts'
import type { GoodsRecord } from '@/features/goods/records'
import type { Parameters } from '@/runtime/address'
import { settings } from '@/store/settings'
import { getBanner } from './banners'
import type { LoadGoods, MallHost } from './mallHosts'

/** The market service keeps a mall for points and one for chains; they differ in names alone. */
function marketMall<List extends string, Recommended extends string, Goods extends string>(
  name: 'Integral' | 'Chain',
  names: { categories: List; recommended: Recommended; goods: Goods },
) {
  const categories = async (filter: Parameters = {}) => {
    // The rows come under a key that differs by mall and request, so the type is built from the
    // name that was passed in.
    type Answer = { [name in List]?: Category[] }
    return listAt<List, Category>(await askMarket<Answer>(`get${name}Categories`, filter), names.categories)
  }
  const recommended = async () => {
    type Answer = { [name in Recommended]?: Category[] }
    const reply = await askMarket<Answer>(`get${name}CategoriesRecommend`)
    return listAt<Recommended, Category>(reply, names.recommended)
  }
  const goods: LoadGoods = async filter => {
    type Answer = { [name in Goods]?: GoodsRecord[] }
    const reply = await askMarket<Answer>(`get${name}CategoriesList`, filter)
    return toGoodsCards(listAt<Goods, GoodsRecord>(reply, names.goods))
  }
  // Sorts the copy that `filter` makes, so the reply keeps its order. A row without `sort` counts
  // as 0: 2, none, 1 becomes none, 1, 2.
  const shownByOrder = (rows: Category[]) =>
    rows.filter(row => row.isIndexShow).sort((a, b) => (a.sort ?? 0) - (b.sort ?? 0))
  const host: CategoryHost = {
    ...otherHome,
    // Tabs ask by `parentId`, the market service by `first_id`; other fields of the filter are not
    // passed on.
    load: ({ parentId } = {}) => categories({ first_id: parentId }),
    recommended,
    tabs: shownByOrder,
    more: 'picture',
  }
  return { categories, goods, host }
}

export const points = marketMall('Integral', {
  categories: 'reintegral',
  recommended: 'reintegral',
  goods: 'reintegral',
})
export const chains = marketMall('Chain', {
  categories: 'rechain_goods',
  recommended: 'rechain',
  goods: 'rechain',
})

/**
 * Stays undefined when the banners could not be had, which differs from an empty list.
 */
const bannersAt = async (place?: number) =>
  (await getBanner(place))?.map(({ bannerFile, bgColor, openUrl }) => ({
    picture: bannerFile,
    colour: bgColor,
    link: openUrl,
  }))

/**
 * A failed reply gives an empty list too, so the goods behind these can show without them.
 */
async function chosenPointsGoods() {
  const filter = { searchType: 2, page: 1, pageSize: 10 }
  const reply = await askMarket<PageOf<GoodsRecord>>('getGoodsListTypeList', filter)
  return ((reply.ok && reply.data.list) || []).map(toGoodsCard)
}

export const pointsMall: MallHost = {
  title: '积分商品',
  hasBack: true,
  colour: '#c8500a',
  banners: () => bannersAt(3),
  categories: { ...points.host, goodsPath: '/pages/goods/goods-list/integralgoods-list' },
  layout: 'points',
  chosen: chosenPointsGoods,
  // The user is read at each request, so signing in or out counts from the next page on. `onOffer`
  // comes after the filter and wins where both name a field.
  goods(filter) {
    const user = signedIn()
    return points.goods({
      ...filter,
      ...onOffer,
      user_id: user?.userType === buyer ? user.uid : undefined,
    })
  },
  otherGoods: filter => points.goods({ ...filter, ...onOffer }),
}

/**
 * An empty category here is filled from the general list of goods, not from other chain goods.
 */
export const chainMall: MallHost = {
  title: '链动商城',
  hasBack: true,
  colour: '#1f7f70',
  banners: () => bannersAt(2),
  categories: { ...chains.host, goodsPath: '/pages/goods/goods-list/chaingoods-list' },
  goods: filter => chains.goods({ ...filter, ...onOffer }),
  otherGoods: getGoodsList,
}

export const otherMall: MallHost = {
  title: settings.appName,
  banners: () => bannersAt(),
  categories: otherHome,
  goods: getGoodsList,
}
