import type { FastifyInstance } from 'fastify'
import { type Input, inputOf, text } from '../input'
import type { Mall } from '../mall'
import type { chainGoods } from '../seed/market'
import { list, type ListRules } from '../store'
import { goodsRules, onOffer } from './goods'

const chainRules: ListRules<(typeof chainGoods)[number]> = {
  filters: {
    ChainID: (goods, id) => String(goods.chain_id) === id,
    goods_name: goodsRules.filters!.name,
  },
}

/** Market service: what helps a search of goods along. */
export function search(app: FastifyInstance, { store }: Mall) {
  function found({ Name, ShopID, CateID }: Input) {
    const asked = { name: Name, ShopID, cateGoryID: CateID }
    return list(store.goods.all().filter(onOffer), asked, goodsRules).list
  }

  app.get('/user/getShopGoodSearchBrandList', async request => {
    const brands = new Map<string, number>()
    for (const { brand, first_id } of found(inputOf(request))) {
      // One that sells in several categories is not narrowed to any.
      brands.set(brand, (brands.get(brand) ?? first_id) === first_id ? first_id : 0)
    }
    brands.delete('')
    return { list: Array.from(brands, ([brand, goods_cateGoryID]) => ({ brand, goods_cateGoryID })) }
  })

  app.get('/user/getShopGoodsMaxPrice', async request => ({
    list: Math.max(0, ...found(inputOf(request)).map(({ marketPrice }) => marketPrice)),
  }))

  /** Goods that a member of a chain recommends. */
  app.get('/user/getChainGoodsRecommendation', async request => {
    const input = inputOf(request)
    return text(input.UserID) ? list(store.chainGoods.all(), input, chainRules) : list([], input)
  })
}
