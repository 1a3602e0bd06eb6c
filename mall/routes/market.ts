/*
 * Answers questions about chains, the goods spread through them and the keys buyers hold. Lookups
 * go straight to the store, while longer results pass through `list` with the request's input.
 * Points goods have no table of their own here: they are picked out of all goods by
 * `isPointsGoods`.
 */
import type { FastifyInstance } from 'fastify'
import { buyer } from '../../src/common/session'
import { isPointsGoods } from '../areas/points/bindings'
import { inputOf, number } from '../input'
import type { Mall } from '../mall'
import { Refusal } from '../replies'
import type { chainGoods } from '../seed/market'
import { list, type ListRules } from '../store'

const chainRules: ListRules<(typeof chainGoods)[number]> = {
  filters: {
    // Chain 0 stands for all chains; another number must match exactly.
    chain_id: (goods, id) => number(id) === 0 || goods.chain_id === number(id),
    status: (goods, status) => goods.status === number(status),
    Sale: (goods, sale) => goods.Sale === number(sale),
  },
}

/** Market service: chains and points goods. */
export function market(app: FastifyInstance, { store, sessions }: Mall) {
  // A function, so that each request sees the goods as they are then.
  const pointsGoods = () => store.goods.all().filter(isPointsGoods)

  app.post('/user/getfindchains', async request => {
    const chain = store.chains.find(inputOf(request).ID)
    if (!chain) throw new Refusal('链不存在')
    return { list: chain }
  })

  app.post('/user/getgoodschain', async request => {
    const goods = number(inputOf(request).goods_id)
    const spread = store.chainGoods.all().find(({ goods_id }) => goods_id === goods)
    // Goods in no chain leave `spread` undefined, and the answer is then an empty object, unlike
    // the refusal above.
    const chain = store.chains.find(spread?.chain_id)
    return { list: chain ? { ...chain, status: 1 } : {} }
  })

  // The answer renames the IDs: a key with `ID` 7 and `chain_id` 2 goes out with `chain_user_id` 7
  // and `ID` 2.
  app.get('/user/getChainUserID', async request => {
    const { user_id, chain_id } = inputOf(request)
    const { id } = sessions.own(request, buyer, user_id)
    return {
      ids: store.chainKeys
        .all()
        .filter(key => key.user_id === id && key.chain_id === number(chain_id))
        .map(({ ID, chain_id, ...key }) => ({ ...key, chain_user_id: ID, ID: chain_id })),
    }
  })

  app.post('/user/getchaingoodslist', async request =>
    list(store.chainGoods.all(), inputOf(request), chainRules),
  )

  /** What the operator puts first: 2 points goods, 3 chain goods. Taken from the end, apart from the lists' first page. */
  app.get('/user/getGoodsListTypeList', async request => {
    const input = inputOf(request)
    // A search type other than 3, or none, gets points goods. `slice` with a negative start
    // returns what there is when the table is shorter.
    return number(input.searchType) === 3
      ? list(store.chainGoods.all().slice(-1), input)
      : list(pointsGoods().slice(-3), input)
  })
}
