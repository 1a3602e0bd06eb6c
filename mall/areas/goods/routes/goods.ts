import type { FastifyInstance } from 'fastify'
import { isOnOffer, type SkuRecord } from '../../../../src/features/goods/records'
import { type Input, inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { list, type ListRules } from '../../../store'
import { goodsRules, listGoods, services } from '../lists'
import { withNote } from '../notes'
import type { MallCategory } from '../tables'

const categoryRules: ListRules<MallCategory> = {
  filters: { parentId: (category, id) => category.parentId === number(id) },
}

const skuRules: ListRules<SkuRecord> = {
  filters: { goodsID: (sku, id) => sku.goodsID === number(id) },
}

/** Categories, and the lists and searches of goods. */
export function goods(app: FastifyInstance, mall: Mall) {
  const { store, visitor } = mall
  const offered = () => store.goods.all().filter(isOnOffer)
  /** The mall's own categories where no shop is named. */
  const categoriesOf = (shop: unknown) =>
    store.categories.all().filter(({ ShopID = 0 }) => ShopID === number(shop))

  app.get('/categories/getCategoriesList', async request => {
    const input = inputOf(request)
    const parentId = number(input.parentId || input.second_id || input.first_id)
    // A shop may also ask below the mall's own categories.
    const rows = parentId ? store.categories.all() : categoriesOf(input.ShopID)
    return list(rows, { ...input, parentId }, categoryRules)
  })

  app.get('/categories/getCategoriesRecommendList', async request => {
    const { ShopID } = inputOf(request)
    const children = categoriesOf(ShopID).filter(({ parentId }) => parentId !== 0 && parentId !== services)
    // Only the second level: below it a shop's categories are single products.
    if (number(ShopID))
      return list(
        children.filter(({ level }) => level === 2),
        {},
      )
    return list(
      children.filter((_category, index) => index % 7 === 0),
      {},
    )
  })

  /** A service is bound to its city, so it shows only where services or a shop are asked for. */
  function shown(input: Input) {
    const everything = [input.first_id, input.ShopID, input.shop_id].some(id => text(id) !== '')
    const rows = everything ? offered() : offered().filter(({ is_serve }) => !is_serve)
    return listGoods(store, rows, input)
  }
  app.get('/goods_categories/getGoods_categoriesList', async request => shown(inputOf(request)))
  app.get('/goods_categories/NoLogIngetGoods_categoriesList', async request => shown(inputOf(request)))

  app.get('/shop_goods/getShopCategoriesGoods', async request => shown(inputOf(request)))

  /** Goods that are asked for by their ids come in the order of these. */
  app.get('/shop_goods/getShop_goodsList', async request => {
    const input = inputOf(request)
    const ids = new Set(text(input.ids).split(',').filter(Boolean))
    const named = [...ids].flatMap(id => store.goods.find(id) ?? [])
    const wanted = ids.size ? named : store.goods.all()
    const found = list(wanted, input, goodsRules(store, input))
    return { ...found, list: found.list.map(goods => withNote(mall, visitor(request), goods)) }
  })

  app.get('/shop_goods/findShop_goods', async request => {
    // For a deleted item the client expects a record without an ID.
    return { reshop_goods: store.goods.find(inputOf(request).ID) ?? {} }
  })

  /** Without an item, in what specifications differ: colour, size and so on. */
  app.get('/Sk/getSkuList', async request => {
    const input = inputOf(request)
    if (number(input.goodsID)) return list(store.skus.all(), input, skuRules)
    const kinds = new Set(
      store.skus.all().flatMap(({ skuDescribe }) => skuDescribe.split(',').filter(Boolean)),
    )
    return list(
      [...kinds].map((skuName, index) => ({ ID: index + 1, skuName })),
      {},
    )
  })

  /** Much sold goods from the end of the lists, so that the first rows show no item twice. */
  const picks = (isService: boolean) =>
    offered()
      .filter(goods => Boolean(goods.is_serve) === isService && goods.totalSellCount! > 15_000)
      .slice(isService ? -4 : -6)

  /** What the operator puts first: 1 on the home tab, 4 among the services. */
  app.get('/shop_goods/getGoodsListTypeList', async request => {
    const input = inputOf(request)
    return list(picks(number(input.searchType) === 4), input)
  })

  app.get('/office/findLike', async request => {
    const liked = text(inputOf(request).id).split(',').map(store.goods.find)
    const alike = offered().filter(
      goods => !liked.includes(goods) && liked.some(other => other?.second_id === goods.second_id),
    )
    const picked = picks(false)
    return { reoff: alike.filter(goods => !picked.includes(goods)).slice(-6) }
  })
}
