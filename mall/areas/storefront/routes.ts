/*
 * Answers what a shop's home asks for: its goods, banners, decoration, composed pages and
 * categories. The handlers only read the store, and none looks at who is asking. Goods go through
 * `offered` first, so each answer about them leaves out what isn't on offer. The single parts of a
 * home are answered under `mq`, apart from the rest, and the window pictures are drawn under the
 * name `front`.
 */
import type { FastifyInstance } from 'fastify'
import { isOnOffer } from '../../../src/features/goods/records'
import type { AreaRoutes } from '../../area'
import { flag, type Input, inputOf, number, originOf, text } from '../../input'
import type { Mall } from '../../mall'
import { drawn } from '../../pictures'
import { list } from '../../store'
import { spreadGoods } from '../chain/goods'
import { listGoods } from '../goods/lists'
import { frontPicture } from './pictures'

/**
 * Keeps the order asked for: "3,1" gives 3, then 1. A part that isn't a number becomes NaN, and
 * the handlers drop ids for which `find` has nothing.
 */
const idsOf = (input: Input) => text(input.ids).split(',').map(Number)

/** What a shop's home is made of. Anybody may look at a shop. */
function storefronts(app: FastifyInstance, { store }: Mall) {
  const offered = (shop: number) =>
    store.goods.all().filter(goods => goods.ShopID === shop && isOnOffer(goods))
  const isShops = (shop: unknown) => (row: { shop_id: number }) => row.shop_id === number(shop)

  // Counts only goods that are on offer now, so the total falls when one is withdrawn. A missing
  // count is taken as 0, or the sum would be NaN.
  app.get('/shop/getShopSoldTotal', async request => {
    const own = offered(number(inputOf(request).ID))
    return { total: own.reduce((sum, { totalSellCount = 0 }) => sum + totalSellCount, 0) }
  })
  app.get('/shop/getShopChainGoods', async request => {
    const spread = spreadGoods(store)
    const own = offered(number(inputOf(request).ID))
    return list(
      own.filter(({ ID }) => spread.has(ID)),
      {},
    )
  })
  app.get('/shop/getShopIntegralGoods', async request => {
    const own = offered(number(inputOf(request).ID))
    return list(
      own.filter(({ integral_res }) => integral_res),
      {},
    )
  })

  app.get('/shop_banner/getShopBannerList', async request => {
    const input = inputOf(request)
    // Without a `ShopID` the banners of all shops pass. Those with status 0 are left out only when
    // `StatusIsNotNull` is set.
    const rows = store.shopBanners
      .all()
      .filter(row => !text(input.ShopID) || isShops(input.ShopID)(row))
      .filter(({ status }) => status || !flag(input.StatusIsNotNull))
    const origin = originOf(request)
    // The address goes onto a copy, so that the stored row keeps its bare path and suits whatever
    // origin the next request has.
    return list(
      rows.map(row => ({ ...row, open_url: `${origin}/#${row.open_url}` })),
      {},
    )
  })

  // The last matching row in the store wins if a shop has several.
  app.get('/shop_decoration/getLastUpLoad', async request => ({
    redecora: store.decorations.all().findLast(isShops(inputOf(request).shop_ID)),
  }))
  app.get('/super_diy/getSuper_diyList', async request => {
    const { shop_id, StatusIsNot1 } = inputOf(request)
    const own = store.composedPages.all().filter(isShops(shop_id))
    return list(
      own.filter(({ status }) => !flag(StatusIsNot1) || status !== 1),
      {},
    )
  })

  app.get('/home_navigation_categories/getGetHomeNavigationCategoriesByIDs', async request =>
    list(
      idsOf(inputOf(request)).flatMap(id => store.navigationEntries.find(id) ?? []),
      {},
    ),
  )
  app.get('/categories/getCategoriesByIDs', async request =>
    list(
      idsOf(inputOf(request)).flatMap(id => store.categories.find(id) ?? []),
      {},
    ),
  )
  app.get('/categories/getShopNextCategories', async request => {
    const above = number(inputOf(request).ID)
    // An `above` of 0 gives an empty list rather than the categories whose `parentId` is 0.
    return list(
      store.categories.all().filter(({ parentId }) => above && parentId === above),
      {},
    )
  })
  app.get('/shop_goods/getGoodListsX', async request => {
    const { shop_categories_id, ShopID, page, pageSize } = inputOf(request)
    return listGoods(store, offered(number(ShopID)), { first_id: shop_categories_id, page, pageSize })
  })

  app.get('/goods_categories/getNextCategories', async request => {
    const input = inputOf(request)
    // The deepest category named decides: with `first_id` and `second_id` given, the children of
    // the second come back. `||` lets a blank text fall through to the level above, which `??`
    // would not.
    const above = number(input.third_id || input.second_id || input.first_id)
    const rows = store.categories
      .all()
      .filter(({ ShopID, parentId }) => ShopID === number(input.shop_id) && parentId === above)
    return { recategories: rows.map(({ ID, name }) => ({ cateGoryID: ID, cate_gory_name: name })) }
  })
  app.get('/goods_categories/getShopCategoriesGoods', async request => {
    // It comes whole, whatever page is asked for.
    const { page: _page, pageSize: _size, ...input } = inputOf(request)
    return { list: listGoods(store, offered(number(input.shop_id)), input).list }
  })
}

/** The messaging service keeps the single parts of a shop's home. */
function homeParts(app: FastifyInstance, { store }: Mall) {
  app.post('/user/getDiyList', async request => {
    const shop = number(inputOf(request).shop_id)
    const own = store.diyParts.all().filter(({ shop_id }) => shop_id === shop)
    // A shop without parts gets null, not an empty list.
    return { List: own.length ? own : null }
  })
}

export const storefrontRoutes: AreaRoutes = {
  api: [storefronts],
  mq: [homeParts],
  pictures: [app => drawn(app, { front: frontPicture })],
}
