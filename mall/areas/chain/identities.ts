import type { Store } from '../../mall'
import { figuresOf } from './tree'

/** What a member of a version-3 chain has become: the highest identity whose thresholds are reached. */
export function identityOf(store: Store, chain_id: number, user_id: number, node: number) {
  const identities = store.chainIdentities.all().filter(row => row.chain_id === chain_id)
  if (!identities.length) return
  const purchases = store.chainPurchases.all().filter(row => row.user_id === user_id)
  const bought = new Set(purchases.map(({ order_id }) => store.orders.find(order_id)?.GoodsID))
  const turnover = figuresOf(store, chain_id).get(node)?.team_total ?? 0

  return identities
    .sort((a, b) => b.identity_type - a.identity_type)
    .find(({ ID, flag, team_total, doorsill_type: oneIsEnough }) => {
      const wanted = store.specialGoods.all().filter(row => row.chain_identity_id === ID)
      const reached = [
        ...(wanted.length ? [wanted.some(({ goods_id }) => bought.has(goods_id))] : []),
        ...(team_total ? [turnover >= team_total] : []),
      ]
      // Everybody is an ordinary member; a dealer whose only item has left the chain is nobody.
      if (!reached.length) return !flag
      return oneIsEnough ? reached.some(Boolean) : reached.every(Boolean)
    })
}
