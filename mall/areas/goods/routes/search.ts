/*
 * Works out what a search can be narrowed by: the brands among the goods found and their highest
 * price. Both routes go through `found`, which renames the query's fields to those that the goods
 * rules read.
 */
import type { FastifyInstance } from 'fastify'
import { isOnOffer } from '../../../../src/features/goods/records'
import { type Input, inputOf } from '../../../input'
import type { Mall } from '../../../mall'
import { list } from '../../../store'
import { goodsRules } from '../lists'

/** Market service: what helps a search of goods along. */
export function search(app: FastifyInstance, { store }: Mall) {
  function found({ Name, ShopID, CateID }: Input) {
    const asked = { name: Name, ShopID, cateGoryID: CateID }
    return list(store.goods.all().filter(isOnOffer), asked, goodsRules(store, asked)).list
  }

  app.get('/user/getShopGoodSearchBrandList', async request => {
    // Brand to first-level category, or 0 once two differ: 100, 100 gives 100, but 100, 110 gives
    // 0. `??` keeps that 0 from being taken for a missing entry.
    const brands = new Map<string, number>()
    for (const { brand, first_id } of found(inputOf(request))) {
      // One that sells in several categories is not narrowed to any.
      brands.set(brand, (brands.get(brand) ?? first_id) === first_id ? first_id : 0)
    }
    // Goods without a brand all share the empty key.
    brands.delete('')
    return { list: Array.from(brands, ([brand, goods_cateGoryID]) => ({ brand, goods_cateGoryID })) }
  })

  // The leading 0 answers an empty search, where `Math.max` alone would give -Infinity.
  app.get('/user/getShopGoodsMaxPrice', async request => ({
    list: Math.max(0, ...found(inputOf(request)).map(({ marketPrice }) => marketPrice)),
  }))
}
