/*
 * Lets buyers list, add and delete their favourites. Listing and adding first settle the buyer
 * through `sessions.own` and then work on the rows with that `uid`. Deletion is left to `crud`,
 * which gets the row's `uid` as its buyer side.
 */
import type { FastifyInstance } from 'fastify'
import { buyer } from '../../../../src/common/session'
import { crud } from '../../../crud'
import { flag, inputOf, number } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list } from '../../../store'

/** The goods that buyers keep in mind. */
export function favourites(app: FastifyInstance, mall: Mall) {
  const { store, sessions } = mall
  const ownedBy = (id: number) => store.favourites.all().filter(({ uid }) => uid === id)

  function withGoods(favourite: ReturnType<typeof ownedBy>[number]) {
    // A favourite outlives its goods: if the item is gone, the row stays in the list with empty
    // strings and zeros.
    const goods = store.goods.find(favourite.goodId)
    return {
      ...favourite,
      goodName: goods?.name ?? '',
      goodBannerImgs: goods?.GoodsBannerImgs ?? '',
      goodMarketPrice: goods?.marketPrice ?? 0,
      goodStatus: goods?.status ?? 0,
    }
  }

  app.get('/user_collect/getUser_collectList', async request => {
    const input = inputOf(request)
    const { id } = sessions.own(request, buyer, input.uid)
    // `filter` in `ownedBy` has made a new array, so reversing in place leaves the table's own
    // order alone.
    const found = list(ownedBy(id).reverse(), input, {
      filters: { goodId: ({ goodId }, wanted) => goodId === number(wanted) },
    })
    // Goods are joined after `list` has run, so only the rows that are returned cost a lookup.
    return flag(input.isReturnGoodInfo) ? { ...found, list: found.list.map(withGoods) } : found
  })

  app.post('/user_collect/createUser_collect', async request => {
    const input = inputOf(request)
    const { id: uid } = sessions.own(request, buyer, input.uid)
    const goods = store.goods.find(input.goodId)
    if (!goods) throw new Refusal('商品不存在')
    // Adding the same item again answers with the ID of the row already there instead of making a
    // second one.
    const known = ownedBy(uid).find(({ goodId }) => goodId === goods.ID)
    return (known ?? store.favourites.create({ uid, goodId: goods.ID, shopId: number(input.shopId) })).ID
  })

  crud(app, mall, store.favourites, {
    delete: '/user_collect/deleteUser_collect',
    sides: ({ uid }) => ({ buyer: uid }),
    born: ({ id }) => ({ uid: id, goodId: 0, shopId: 0 }),
    fields: {},
  })
}
