// @vitest-environment node
import { afterAll, beforeEach, expect, test } from 'vitest'
import { orderStatus } from '../../../src/features/order/records'
import { testMall } from '../../asking'
import { placeOrder } from '../order/place'
import { newOrder } from '../order/record'
import { settleOrders } from '../order/settling'
import { balance } from '../points/ledger'
import { bookOrder, unbookOrder } from './booking'
import { identityOf } from './identities'
import { figuresOf, leave } from './tree'

const mall = testMall()
afterAll(() => mall.close())
const { store } = mall
const chain_id = 2
/**
 * The commissions are read once, as amounts per piece, so a test that changes them on `sku` has to
 * put them back.
 */
const sku = store.chainSkus.all().find(row => row.chain_id === chain_id)!
const { first_proportion: direct, second_proportion: managed } = sku

// This also removes the places and earnings that the seed's orders have made, so each test starts
// with empty chains. Orders, invitations, points and changes to chains or goods stay.
beforeEach(clear)
function clear() {
  for (const table of [store.chainKeys, store.chainPurchases, store.chainEarnings])
    for (const { ID } of table.all()) table.delete(ID)
}

/**
 * Stores a paid order for one offer and books it at once. `more` comes last, so a test can replace
 * any field, even the chain or the item.
 */
function buy(userID: number, share_user_id = 0, more = {}) {
  const { goods_id: GoodsID, sku_id: SkuID, sale_price: price } = sku
  const sold = { userID, share_user_id, chain_id, GoodsID, SkuID, price, status: orderStatus.paid, ...more }
  const order = store.orders.create(newOrder(sold))
  bookOrder(mall, order)
  return order
}
const earned = (user: number) =>
  store.chainEarnings
    .all()
    .filter(({ user_id }) => user_id === user)
    .reduce((sum, { money }) => sum + money, 0)

/** A second, simple account of what has happened in a chain, to compare the mall's figures with. */
function notebook() {
  const above = new Map<number, number>()
  const orders: { user: number; order: ReturnType<typeof buy>; earnings: [number, number][] }[] = []
  return {
    above,
    orders,
    buy(user: number, sharer: number) {
      // Only the first purchase decides who stands above a buyer, and a sharer who isn't a member
      // at that moment counts as the shop. A later purchase through somebody else moves nobody.
      if (!above.has(user)) above.set(user, above.has(sharer) ? sharer : 0)
      const father = above.get(user)!
      // What is due is fixed at the time of purchase. If a brought b and b brought c, an order of
      // c gives `direct` to b and `managed` to a; shares that would go to the shop, 0, are
      // dropped.
      const earnings: [number, number][] = [
        [father, direct],
        [above.get(father) ?? 0, managed],
      ]
      orders.push({ user, order: buy(user, sharer), earnings: earnings.filter(([who]) => who) })
    },
    // Takes back the user's oldest order still booked, or does nothing if there is none. The buyer
    // keeps their place, so `above` isn't touched.
    refund(user: number) {
      const at = orders.findIndex(one => one.user === user)
      if (at >= 0) unbookOrder(mall, orders.splice(at, 1)[0].order)
    },
    leave(user: number) {
      // Those directly below move up to whoever stood above the leaver, which must be read before
      // the leaver is deleted. Earnings already noted remain due.
      for (const [member, father] of above) if (father === user) above.set(member, above.get(user)!)
      above.delete(user)
      // Inside this method the name still means the imported function, so the mall does the same
      // step as the notebook.
      leave(store, chain_id, user)
    },
  }
}
type Notes = ReturnType<typeof notebook>

const [a, b, c, d] = [3001, 3002, 3003, 3004]
/**
 * Events may come in any order, so each must also make sense early: a refund before the purchase
 * does nothing, and if c buys before b, c stands directly below the shop.
 */
const events: ((notes: Notes) => void)[] = [
  notes => notes.buy(a, 0),
  notes => notes.buy(b, a),
  notes => notes.buy(c, b),
  notes => notes.buy(d, c),
  notes => notes.buy(b, d),
  notes => notes.refund(c),
  notes => notes.leave(b),
]

function* orders<T>(items: T[]): Generator<T[]> {
  // An empty list has one order, the empty one; without it the recursion would yield nothing.
  // `toSpliced` copies, so the caller's list stays whole, and three items give six sequences.
  if (!items.length) yield []
  for (const [index, first] of items.entries())
    for (const rest of orders(items.toSpliced(index, 1))) yield [first, ...rest]
}

test('after any order of joins, purchases, refunds and leavings all commissions are where they belong', () => {
  // Of the 5040 possible sequences every eleventh one is tried.
  const tried = [...orders(events)].filter((_, index) => index % 11 === 0)
  for (const order of tried) {
    clear()
    const notes = notebook()
    for (const event of order) event(notes)

    // Refunded orders have left the notebook, so only commissions that still stand are added up.
    const booked = notes.orders.flatMap(({ earnings }) => earnings)
    const figures = figuresOf(store, chain_id)
    for (const user of [a, b, c, d]) {
      const due = booked.filter(([who]) => who === user).reduce((sum, [, money]) => sum + money, 0)
      // Members also read the sum with their own place in the chain.
      const place = store.chainKeys.all().find(({ user_id }) => user_id === user)
      // Somebody without a place has no figures to read, so only their earnings are compared.
      const read = place ? figures.get(place.ID)!.on_income : due
      // An assertion runs only on a mismatch; it is then sure to fail, as an object is never the
      // number due, and shows the sequence of events that led there.
      if (earned(user) !== due || read !== due)
        expect({ events: order.map(String), user, earned: earned(user), read }).toBe(due)
    }
    // The store's `father` is the ID of a place, while the notebook holds users, so it is
    // translated; the shop's 0 finds no place and stays 0.
    const userAt = (place: number) => store.chainKeys.find(place)?.user_id ?? 0
    const tree = store.chainKeys.all().map(({ user_id, father }) => [user_id, userAt(father)])
    expect(new Map(tree as [number, number][])).toEqual(notes.above)
    // Every member is found below the shop, directly or not.
    const first = store.chainKeys.all().filter(({ father }) => !father)
    // Each top member counts with their whole team: if a stands above b, c and d, that is 3 + 1 =
    // 4.
    expect(first.reduce((sum, { ID }) => sum + figures.get(ID)!.team_count + 1, 0)).toBe(notes.above.size)
  }
})

test('who has bought too little is no member yet, but counts for who brought them', () => {
  const chain = store.chains.find(chain_id)!
  // Membership now takes three pieces: b's order of two earns a commission for a but gives b no
  // place. One more piece reaches the limit, and the figures then include what b paid before
  // joining.
  chain.doorsill = 3
  buy(a, 0, { total: 3 })
  const first = buy(b, a, { total: 2 })
  expect([first.chain_key_id, earned(a)]).toEqual([0, 2 * direct])
  buy(b, 0, { total: 1 })
  // The mall is shared, so the limit goes back to 1 for the tests that follow.
  chain.doorsill = 1
  const place = store.chainKeys.all().find(({ user_id }) => user_id === b)!
  expect(figuresOf(store, chain_id).get(place.ID)!.paid).toBe(3 * sku.sale_price)
})

test('the last fitting invitation tells who brought a buyer, where their order does not', () => {
  for (const user of [a, b, c]) buy(user)
  const invite = { user_id: d, shop_id: 305, chain_key_id: 0, jump_address: '' }
  // The invitation by a fits, as it names no chain or item, but b's is later and fits too. The one
  // by c is the latest, yet it is for another chain.
  store.invites.create({ ...invite, share_id: a, chain_id: 0, goods_id: 0 })
  store.invites.create({ ...invite, share_id: b, chain_id, goods_id: sku.goods_id })
  store.invites.create({ ...invite, share_id: c, chain_id: 1, goods_id: 0 })
  buy(d)
  expect([a, b, c].map(earned)).toEqual([0, direct, 0])
})

test('a coupon lowers commissions in proportion, and counts the quota of what was charged', () => {
  buy(a)
  // Freight doesn't count: at a price of 10000, half covered by the coupon, the purchase is worth
  // 5000 and raises the quota by 15000, whatever the 800 for delivery.
  buy(b, a, { denomination: sku.sale_price / 2, freight: 800 })
  expect(earned(a)).toBe(Math.round(direct / 2))
  const { money, cashback_number } = store.chainPurchases.all().at(-1)!
  expect([money, cashback_number]).toEqual([sku.sale_price / 2, (sku.sale_price / 2) * 3])
})

test('an order earns what its chain paid when it was made', () => {
  buy(a)
  const user = mall.people.of[1].find(5)!
  const wish = {
    GoodsID: sku.goods_id,
    SkuID: sku.sku_id,
    total: 1,
    address_id: 1,
    chain_id,
    share_user_id: a,
  }
  const order = placeOrder(mall, { id: 5, user } as Parameters<typeof placeOrder>[1], wish)
  // The commission changes between placing and booking, and the booking must still pay the earlier
  // one.
  sku.first_proportion = 1
  bookOrder(mall, order)
  sku.first_proportion = direct
  expect(earned(a)).toBe(direct)
})

test('goods that give points give them to both levels above as well, once they stay with their buyer', () => {
  buy(a)
  buy(b, a)
  Object.assign(sku, { first_integral_proportion: 7, second_integral_proportion: 2 })
  const ShopID = 305
  // Only two of the three pieces were sold with points.
  const order = buy(c, b, { ShopID, total: 3, points_pieces: 2, points_setup: 1305 })
  const owned = () => [b, a].map(user => balance(store, user, ShopID))
  settleOrders(mall)
  expect(owned()).toEqual([0, 0])
  order.status = orderStatus.done
  // Settling a second time must not give the points again.
  for (const time of [1, 2]) {
    settleOrders(mall)
    expect([time, ...owned()]).toEqual([time, 14, 4])
  }
})

test('the purchase that makes a dealer pays who has brought them; their later ones pay themselves', () => {
  const teas = 3
  const teapot = store.chainSkus.all().find(row => row.goods_id === store.specialGoods.all()[0].goods_id)!
  const { goods_id: GoodsID, sku_id: SkuID, sale_price: price, first_proportion: commission } = teapot
  const buyTeapot = (user: number, sharer = 0) => buy(user, sharer, { chain_id: teas, GoodsID, SkuID, price })
  buyTeapot(a)
  buyTeapot(b, a)
  // The first purchase by a pays nobody, and b's pays a, although it makes b a dealer too. Only
  // b's next one pays b.
  expect([a, b].map(earned)).toEqual([commission, 0])
  buyTeapot(b)
  expect(earned(b)).toBe(commission)

  // Without anything that would make one, there are no dealers.
  store.specialGoods.delete(1)
  // A total of 0 means that there is no such limit, not that everybody has reached it, so b falls
  // back to the identity with flag 0.
  store.chainIdentities.update(2, { team_total: 0 })
  const place = store.chainKeys.all().find(node => node.chain_id === teas && node.user_id === b)!
  expect(identityOf(store, teas, b, place.ID)?.flag).toBe(0)
})
