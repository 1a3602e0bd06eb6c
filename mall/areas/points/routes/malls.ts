/*
 * Serves two smaller malls, one for goods with points and one for goods in the chain, from one set
 * of handlers. Families of goods are worked out once at registration and joined to the stored
 * categories as a third level. Each request then asks its mall for the goods it holds at that
 * moment and shows the categories that lead to them, or the goods themselves. The two malls differ
 * in their source of goods, their paths and the field names in their replies.
 */
import type { FastifyInstance } from 'fastify'
import { isOnOffer } from '../../../../src/features/goods/records'
import { type Input, inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { list, type ListRules } from '../../../store'
import { spreadGoods } from '../../chain/goods'
import { goodsRules } from '../../goods/lists'
import type { MallCategory, MallGoods } from '../../goods/tables'
import { isPointsGoods } from '../bindings'

/**
 * The first word of the name stands for the family: "Cup red" and "Cup blue" are both "Cup".
 */
const familyOf = ({ name }: Pick<MallGoods, 'name'>) => name.split(' ')[0]

/** Malls within the mall: the same categories and lists, each for its own goods and under its own names. */
export function categoryMalls(app: FastifyInstance, { store }: Mall) {
  /** The third level: what differs in size or colour alone is one thing. */
  const families: MallCategory[] = []
  const familyIds = new Map<string, number>()
  for (const item of store.goods.all()) {
    const name = familyOf(item)
    // The first item of a family decides its parent and icon; later ones with the same first word
    // add nothing. Services belong to no family.
    if (item.is_serve || familyIds.has(name)) continue
    // Numbered from 20,001 upwards, so the third family gets 20,003. These IDs share one list with
    // the stored categories and must not meet theirs.
    const ID = 20_001 + families.length
    familyIds.set(name, ID)
    const icon = item.GoodsBannerImgs!.split(',')[0]
    families.push({ ID, name, parentId: item.second_id, sort: families.length, isIndexShow: true, icon })
  }

  // The positions match the level numbers passed to filled. An item without a family gets 0, which
  // is no family's ID.
  const levels = (item: MallGoods) => [item.first_id, item.second_id, familyIds.get(familyOf(item)) ?? 0]
  const all = [...store.categories.all().filter(({ ShopID }) => !ShopID), ...families]

  const { filters, sorts } = goodsRules(store)
  const rules: ListRules<MallGoods> = {
    filters: { ...filters, third_id: (item, id) => levels(item)[2] === number(id) },
    sorts,
  }

  const malls = [
    {
      name: 'Integral',
      // A function and not a list, because goods gain and lose points while the mall runs.
      held: () => store.goods.all().filter(isPointsGoods),
      names: { categories: 'reintegral', recommended: 'reintegral', goods: 'reintegral' },
    },
    {
      name: 'Chain',
      held() {
        const ids = spreadGoods(store)
        return store.goods.all().filter(item => ids.has(item.ID) && isOnOffer(item))
      },
      names: { categories: 'rechain_goods', recommended: 'rechain', goods: 'rechain' },
    },
  ]

  for (const { name, held, names } of malls) {
    /** Those on a level that lead to goods. */
    function filled(level: number, parent?: number) {
      // A category shows if at least one held item names it on this level. Without a parent, those
      // under all parents count.
      const ids = new Set(held().map(item => levels(item)[level]))
      return all.filter(({ ID, parentId }) => ids.has(ID) && (parent === undefined || parentId === parent))
    }
    // The deepest choice wins: second_id leads to families, first_id alone to the second level,
    // and neither to the top.
    const below = ({ first_id, second_id }: Input) => {
      if (text(second_id)) return filled(2, number(second_id))
      return text(first_id) ? filled(1, number(first_id)) : filled(0)
    }

    app.get(`/user/get${name}Categories`, async request => ({ [names.categories]: below(inputOf(request)) }))
    app.get(`/user/get${name}CategoriesRecommend`, async () => ({
      [names.recommended]: filled(1)
        .filter((_category, index) => index % 3 === 0)
        .slice(0, 10),
    }))
    app.get(`/user/get${name}CategoriesList`, async request => {
      const found = list(held(), inputOf(request), rules)
      return { [names.goods]: found.list, total: found.total }
    })
  }
}
