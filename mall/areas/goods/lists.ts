import { isOnOffer } from '../../../src/features/goods/records'
import { flag, type Input, number } from '../../input'
import type { Store } from '../../mall'
import { list, type ListRules } from '../../store'
import type { MallGoods } from './tables'

/** The category of all services. */
export const services = 1207

const isSoldBy = (goods: MallGoods, shop: string) => goods.ShopID === number(shop)
const inStock = (goods: MallGoods, wanted: string) => !flag(wanted) || goods.remainCount! > 0
const cityName = (city: string) => city.replace(/市$/, '')

/** How lists of goods are narrowed and sorted, wherever they are asked for. */
export function goodsRules(
  { categories, goods: everything }: Pick<Store, 'categories' | 'goods'>,
  asked: Input = {},
) {
  /** The only shop that is searched. */
  const shop = number(asked.ShopID || asked.shop_id)

  const has = (texts: (string | undefined)[], word: string) =>
    texts.join(' ').toLowerCase().includes(word.toLowerCase())
  const isCalled = ({ name, brand }: MallGoods, word: string) => has([name, brand], word)
  const namesOne = new Map<string, boolean>()

  /** Whether an item matches a word by its name or brand. A word that names no item may be that of a category. */
  function holds(goods: MallGoods, word: string) {
    if (isCalled(goods, word)) return true
    if (!namesOne.has(word)) {
      const isNamed = everything
        .all()
        .some(item => (!shop || item.ShopID === shop) && isOnOffer(item) && isCalled(item, word))
      namesOne.set(word, isNamed)
    }
    return !namesOne.get(word) && has([goods.cate_gory_name, categories.find(goods.second_id)?.name], word)
  }

  /** Whether a shop has sorted an item into this category of its own. */
  function isSortedInto(goods: MallGoods, id: number) {
    const { ShopID, covers = [], word = '' } = categories.find(id) ?? {}
    return ShopID === goods.ShopID && covers.includes(goods.second_id) && goods.name.startsWith(word)
  }

  /** A category of the mall, or one of the shop's own; a landing page without a choice sends 0. */
  const isIn = (goods: MallGoods, id: string) =>
    number(id) === 0 ||
    [goods.first_id, goods.second_id, goods.third_id].includes(number(id)) ||
    isSortedInto(goods, number(id))

  return {
    filters: {
      ids: (goods, ids) => ids.split(',').includes(String(goods.ID)),
      name: holds,
      Name: holds,
      first_id: isIn,
      second_id: isIn,
      third_id: isIn,
      fourth_id: isIn,
      cateGoryID: isIn,
      GoodsCateGoryID: isIn,
      ShopID: isSoldBy,
      shop_id: isSoldBy,
      supplierID: (goods, supplier) => goods.supplierID === number(supplier),
      // Who offers a service without naming a city comes to any.
      city_name: (goods, city) => !goods.city_name || cityName(goods.city_name) === cityName(city),
      status: (goods, status) => goods.status === number(status),
      isOnSale: (goods, wanted) => goods.isOnSale === flag(wanted),
      remainCountNotZero: inStock,
      remain_count_not_zero: inStock,
      IsOper: (goods, wanted) => goods.IsOper === flag(wanted),
      FreeShipping: (goods, wanted) => !flag(wanted) || goods.freight === 0,
      IsFast: (goods, wanted) => !flag(wanted) || goods.latest_time! <= 24,
      Brand: (goods, brand) => goods.brand === brand,
      IsReturn: (goods, wanted) => !flag(wanted) || goods.service !== '0',
      MixPrice: (goods, price) => goods.marketPrice >= number(price),
      MaxPrice: (goods, price) => goods.marketPrice <= number(price),
    },
    sorts: { market_price: 'marketPrice', total_sell_count: 'totalSellCount', created_at: 'CreatedAt' },
  } satisfies ListRules<MallGoods>
}

/** A list leaves out what only the page of an item tells. */
const brief = ({ phone: _phone, document_url: _document, ...goods }: MallGoods) => goods

export function listGoods(store: Store, rows: MallGoods[], input: Input) {
  const found = list(rows, input, goodsRules(store, input))
  return { ...found, list: found.list.map(brief) }
}
