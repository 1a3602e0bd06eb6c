import { identityVersion, multipleAt } from '../../../src/features/chain/records'
import { orderAmounts } from '../../../src/features/order/summary'
import type { Mall, Store } from '../../mall'
import type { Order } from '../order/tables'
import { reward } from '../points/ledger'
import { isOpen, offerOf } from './goods'
import { identityOf } from './identities'
import type { ChainNode } from './tables'
import { join, nodesOf, piecesIn } from './tree'

type Booking = Pick<Mall, 'store' | 'now'>

/** The place of who has brought a buyer: as the order says, else as their last fitting invitation does. */
export function sharerOf(
  store: Store,
  { userID, share_user_id, chain_id }: Pick<Order, 'userID' | 'chain_id'> & Partial<Order>,
) {
  const placeOf = (user: number, key = 0) => {
    const nodes = user === userID ? [] : nodesOf(store, user, chain_id)
    return nodes.find(({ ID }) => ID === key) ?? nodes[0]
  }
  const isInChain = (goods: number) =>
    !goods || store.chainGoods.all().some(row => row.goods_id === goods && row.chain_id === chain_id)
  const invites = store.invites
    .all()
    .filter(
      invite =>
        invite.user_id === userID && [0, chain_id].includes(invite.chain_id) && isInChain(invite.goods_id),
    )
    .reverse()
  if (share_user_id) {
    const key = invites.find(({ share_id }) => share_id === share_user_id)?.chain_key_id
    const place = placeOf(share_user_id, key)
    if (place) return place
  }
  return invites.map(({ share_id, chain_key_id }) => placeOf(share_id, chain_key_id)).find(Boolean)
}

/** What was charged for the goods, in cents and as a share of their full price. */
function charged(order: Order) {
  const { due, freight, goods } = orderAmounts(order)
  return { money: due - freight, share: goods ? (due - freight) / goods : 0 }
}

/** What somebody earns on an order from this far above; an ordinary member of a chain with identities nothing. */
function commission(store: Store, order: Order, { user_id, ID, chain_id }: ChainNode, level: 1 | 2) {
  const { money, share } = charged(order)
  const pays = order.pays ?? offerOf(store, order.SkuID)
  const [cents = 0, score = 0] =
    level === 1
      ? [pays?.first_proportion, pays?.first_integral_proportion]
      : [pays?.second_proportion, pays?.second_integral_proportion]
  const fromGoods = {
    money: Math.round(cents * order.total * share),
    // Points are not lowered by coupons, and only pieces that also give their buyer points count.
    points: score * (order.points_pieces ?? 0),
  }
  if (store.chains.find(chain_id)!.version_id !== identityVersion) return fromGoods
  const identity = identityOf(store, chain_id, user_id, ID)
  if (!identity?.flag) return { money: 0, points: 0 }
  if (!identity.is_use || level === 2) return fromGoods
  return { ...fromGoods, money: Math.round((money * identity.proportion) / 100) }
}

/** Two places upwards, beginning with this one. */
function twoFrom({ chainKeys }: Store, place: number) {
  const first = chainKeys.find(place)
  return [first, first && chainKeys.find(first.father)]
}

/** A paid order counts: for its buyer's place, their quota, and both levels above. */
export function bookOrder({ store, now }: Booking, order: Order) {
  const chain = store.chains.find(order.chain_id)
  const isBooked = store.chainPurchases.all().some(({ order_id }) => order_id === order.ID)
  if (!chain || isBooked || !isOpen(store, chain.ID)) return

  const time = new Date(now()).toISOString()
  const { userID: user_id } = order
  const { money } = charged(order)
  const own = nodesOf(store, user_id, chain.ID)
  let node = own.find(({ ID }) => ID === order.chain_key_id) ?? own[0]
  // Read before this purchase counts: the one that makes its buyer a dealer pays who has brought them.
  const isDealer = node && identityOf(store, chain.ID, user_id, node.ID)?.flag

  const hasProof = store.proofs.all().some(row => row.user_id === user_id && row.examine_status === 1)
  const cashback = store.chainCashbacks.all().find(({ chain_id }) => chain_id === chain.ID) ?? {}
  const purchase = store.chainPurchases.create({
    order_id: order.ID,
    chain_id: chain.ID,
    user_id,
    chain_key_id: 0,
    pieces: order.total,
    money,
    cashback_number: money * (multipleAt(cashback, now()) + Number(hasProof)),
  })

  const father = node ? node.father : (sharerOf(store, order)?.ID ?? 0)
  if (!node && piecesIn(store, user_id, chain.ID) >= chain.doorsill)
    node = join(store, chain.ID, user_id, father, time)
  purchase.chain_key_id = order.chain_key_id = node?.ID ?? 0

  const first = !chain.is_for_oneself && isDealer ? node.ID : father
  twoFrom(store, first).forEach((above, index) => {
    if (!above) return
    const level = index ? 2 : 1
    const earned = commission(store, order, above, level)
    if (!earned.money && !earned.points) return
    store.chainEarnings.create({
      order_id: order.ID,
      chain_id: chain.ID,
      user_id: above.user_id,
      chain_key_id: above.ID,
      level,
      ...earned,
      is_money: false,
    })
  })
}

/** Money that goes back takes all of it along. */
export function unbookOrder({ store }: Booking, { ID }: Order) {
  for (const table of [store.chainPurchases, store.chainEarnings])
    for (const row of table.all()) if (row.order_id === ID) table.delete(row.ID)
}

/** Whoever has earned on an order gets it, once. */
export function payCommissions({ store }: Pick<Mall, 'store'>, order: Order) {
  for (const earning of store.chainEarnings.all()) {
    if (earning.order_id !== order.ID || earning.is_money) continue
    earning.is_money = true
    reward({ store }, order, earning.user_id, earning.points)
  }
}
