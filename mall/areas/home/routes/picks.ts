import type { FastifyInstance } from 'fastify'
import { inputOf, number } from '../../../input'
import type { Mall } from '../../../mall'
import { list } from '../../../store'
import { chainGoodsRows } from '../../chain/goods'
import { isPointsGoods } from '../../points/bindings'

/** Market service: chain goods and points goods. */
export function picks(app: FastifyInstance, { store }: Mall) {
  const pointsGoods = () => store.goods.all().filter(isPointsGoods)

  /** What the operator puts first: 2 points goods, 3 chain goods. Taken from the end, apart from the lists' first page. */
  app.get('/user/getGoodsListTypeList', async request => {
    const input = inputOf(request)
    return number(input.searchType) === 3
      ? list(chainGoodsRows(store).slice(-1), input)
      : list(pointsGoods().slice(-3), input)
  })
}
