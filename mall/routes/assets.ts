/*
 * Reports on a buyer's team, meaning the buyers whose `parent_id` is that buyer, and on the chain
 * keys the buyer holds. Each route gets the buyer's ID through `own` and computes its answer
 * afresh from the store, so no totals are kept that could fall out of step.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { buyer } from '../../src/common/session'
import { stateOf } from '../../src/features/order/records'
import { inputOf } from '../input'
import type { Mall } from '../mall'
import { list } from '../store'

/** Market service: what buyers have collected here, by themselves and through those they brought. */
export function assets(app: FastifyInstance, { store, sessions }: Mall) {
  const own = (request: FastifyRequest) => sessions.own(request, buyer, inputOf(request).user_id).id
  // Goes one level deep: those brought by a team member are not counted.
  const broughtBy = (id: number) => store.buyers.all().filter(({ parent_id }) => parent_id === id)

  app.get('/user/getChainUserSumCashBack', async request => {
    const team = broughtBy(own(request)).map(({ ID }) => ID)
    const bought = store.orders
      .all()
      .filter(order => team.includes(order.userID) && stateOf(order) === 'done')
    // Cash back is a twentieth of this sum, rounded: 1990 gives 99.5 and so 100. An empty team
    // gives 0.
    const turnover = bought.reduce((sum, { totalFee }) => sum + totalFee, 0)
    return {
      number: {
        sum_team_count: team.length,
        sum_team_total: turnover,
        sum_cash_back: Math.round(turnover / 20),
      },
    }
  })

  app.get('/user/getuserinvitecount', async request => ({ total: broughtBy(own(request)).length }))

  app.post('/user/getuserchainlist', async request => {
    const id = own(request)
    const keys = store.chainKeys.all().filter(({ user_id }) => user_id === id)
    return list(
      keys.map(key => {
        // The key's chain must still be in the store, or taking the shop out of it throws.
        const { shop_id, shop_name } = store.chains.find(key.chain_id)!
        return { ...key, shop_id, shop_name, status: 1 }
      }),
      inputOf(request),
    )
  })
}
