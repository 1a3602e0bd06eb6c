// @vitest-environment node
import { afterAll, beforeEach, expect, test } from 'vitest'
import { day, hour } from '../../../src/common/dates'
import { type Actor, moveFault } from '../../../src/features/order/moves'
import { type OrderState, orderStatus } from '../../../src/features/order/records'
import { testMall } from '../../asking'
import { balance, collecting } from '../points/ledger'
import { changeOrder } from './change'
import { decidePayment, preparePayment } from './payments'
import type { Order } from './tables'

/**
 * All tests share this mall and its store, which is why beforeEach has to clear what an earlier
 * story left.
 */
const mall = testMall()
afterAll(() => mall.close())
const { store } = mall
const shop = 301

/** An item that gives points; somebody supplies it, and a chain sells it. */
const item = store.goods
  .all()
  .find(
    ({ ID, ShopID, supplierID, integral_res }) =>
      ShopID === shop &&
      supplierID &&
      integral_res &&
      store.chainSkus.all().some(({ goods_id }) => goods_id === ID),
  )!
item.service = 1
const pays = store.chainSkus.all().find(({ goods_id }) => goods_id === item.ID)!
const { purchase_price: cost } = store.skus.find(pays.sku_id)!
/**
 * The expected sums are read from the seeded rows, so other seed prices need no change here.
 */
const reward = { money: pays.first_proportion, points: pays.first_integral_proportion }

/**
 * Orders through the API as buyer02 in chain 1, then settles the payment directly. The result is
 * the stored row itself, so later moves show on it; `way` and `code` prepare it for being picked
 * up.
 */
async function order() {
  const buyer = await mall.as('buyer02')
  const address = store.addresses.create({ ...store.addresses.find(1)!, uid: buyer.id })
  const wished = { GoodsID: item.ID, SkuID: pays.sku_id, total: 1, address_id: address.ID, chain_id: 1 }
  const { data } = await buyer('POST', '/api/order/createOrder', wished)
  const made = store.orders.find(data.ID)!
  decidePayment(mall, preparePayment(mall, [made], made.totalFee), true)
  return Object.assign(made, { way: 1, code: '306118' })
}

/** What shop, supplier and who has brought the buyer read on their pages. */
async function figures() {
  const [owner, supplier, sharer] = await Promise.all(['owner01', 'supplier01', 'buyer01'].map(mall.as))
  const place = { chain_id: 1, user_id: sharer.id, ID: 1 }
  // The chain's page answers under `Data` with a capital letter, the other two under `data`.
  const [{ data: money }, { data: supplied }, { Data: chain }] = await Promise.all([
    owner('GET', '/api/order/getShopOrderMoney', { ShopID: shop }),
    supplier('GET', '/api/order/getSupplierOrderCount', { supplier_id: supplier.id, ShopID: shop }),
    sharer('GET', '/market/user/queryChainUserList1', place),
  ])
  return {
    toCome: money.money.AfterSales,
    supplier: supplied.list.SumMoney,
    waiting: chain.list1.on_income,
    earned: chain.list1.income,
    points: balance(store, sharer.id, shop),
  }
}

const steps = Object.keys(orderStatus) as OrderState[]
/**
 * Lists what the buyer may do next in the sequence of orderStatus, so the texts in the stories
 * must keep that sequence too.
 */
const open = (one: Order) => steps.filter(to => !moveFault(one, to, 'buyer', mall.now())).join(' ')

type Owed = 'under way' | 'settled' | 'nothing'
/**
 * Hours count from the start of the story, not from the row before. An empty state means that only
 * time passes.
 */
type Day = [hours: number, to: OrderState | '', by: Actor, buyerMay: string, points: string, Owed]

const fresh = 'returnAsked done exchangeAsked'
/**
 * In 'is kept' the goods arrive at hour 24, so returning ends at 24 + 168 = 192: the row at 191
 * still allows it, the one at 192 is settled. Points wait for the next midnight, hour 204, and are
 * open at 216. In 'is never rated' nobody confirms receipt: it counts as received after seven
 * days, and returning ends seven days later. In 'comes back' the same wait settles nothing,
 * because a return is still under way.
 */
const stories: Record<string, Day[]> = {
  'is kept': [
    [0, '', 'buyer', 'refundAsked toPickUp', 'waiting', 'under way'],
    [1, 'refundAsked', 'buyer', '', 'waiting', 'under way'],
    [2, 'refundRefused', 'shop', 'refundAsked', 'waiting', 'under way'],
    [3, 'shipped', 'shop', 'received', 'waiting', 'under way'],
    [24, 'received', 'buyer', fresh, 'waiting', 'under way'],
    [48, 'done', 'buyer', 'returnAsked exchangeAsked', 'waiting', 'under way'],
    [24 + 7 * 24 - 1, '', 'buyer', 'returnAsked exchangeAsked', 'waiting', 'under way'],
    [24 + 7 * 24, '', 'buyer', 'exchangeAsked', 'waiting', 'settled'],
    [24 + 8 * 24, '', 'buyer', 'exchangeAsked', 'open', 'settled'],
    [24 + 9 * 24, 'exchangeAsked', 'buyer', '', 'open', 'settled'],
    [24 + 9 * 24, 'exchanging', 'shop', '', 'open', 'settled'],
    [24 + 17 * 24, '', 'buyer', '', 'over', 'settled'],
  ],
  'is picked up': [
    [1, 'toPickUp', 'buyer', 'refundAsked', 'waiting', 'under way'],
    [2, 'done', 'shop', 'returnAsked exchangeAsked', 'waiting', 'under way'],
    [2 + 7 * 24, '', 'buyer', 'exchangeAsked', 'waiting', 'settled'],
    [2 + 8 * 24, '', 'buyer', 'exchangeAsked', 'open', 'settled'],
  ],
  'is never rated': [
    [1, 'shipped', 'shop', 'received', 'waiting', 'under way'],
    [1 + 7 * 24, '', 'buyer', fresh, 'waiting', 'under way'],
    [1 + 14 * 24, '', 'buyer', 'done exchangeAsked', 'waiting', 'settled'],
  ],
  'comes back': [
    [1, 'shipped', 'shop', 'received', 'waiting', 'under way'],
    [24, 'received', 'buyer', fresh, 'waiting', 'under way'],
    [48, 'returnAsked', 'buyer', '', 'waiting', 'under way'],
    [72, 'returning', 'shop', 'returning', 'waiting', 'under way'],
    [20 * 24, '', 'buyer', 'returning', 'waiting', 'under way'],
    [20 * 24, 'refunding', 'shop', '', '', 'under way'],
    [20 * 24 + 1, 'refunded', 'mall', '', '', 'nothing'],
  ],
}

/** Until it is noon in Beijing: points begin at midnight there. */
const noon = (4 * hour - (Date.now() % day) + day) % day

beforeEach(() => {
  // Nobody is owed anything else.
  for (const table of [store.orders, store.refunds, store.chainPurchases, store.chainEarnings, store.ledger])
    for (const { ID } of table.all()) table.delete(ID)
  // Undoes the days that the last story has moved ahead. At 06:00 UTC `noon` is (4 - 6 + 24) % 24
  // = 22 hours, which leads to 04:00 UTC, noon in Beijing.
  mall.time.ahead = noon
})

test.each(Object.keys(stories))(
  'day by day, what an order that %s means to everybody',
  async name => {
    const one = await order()
    // Money under way shows at the shop and as the sharer's waiting income. Settling moves it on:
    // the supplier gets the purchase price, the sharer money and points. A refund leaves nothing
    // to anybody.
    const owed: Record<Owed, Awaited<ReturnType<typeof figures>>> = {
      'under way': { toCome: one.totalFee, supplier: 0, waiting: reward.money, earned: 0, points: 0 },
      settled: { toCome: 0, supplier: cost, waiting: 0, earned: reward.money, points: reward.points },
      nothing: { toCome: 0, supplier: 0, waiting: 0, earned: 0, points: 0 },
    }
    for (const [hours, to, by, buyerMay, points, expected] of stories[name]) {
      // Set anew from the start, so rows don't add up. Real time runs on beneath it, which puts a
      // row at a limit on or just past that limit.
      mall.time.ahead = noon + hours * hour
      // The clock is moved first, so the change happens at the hour of its row.
      if (to) changeOrder(mall, one, to, by, { deliver_method: 1 })
      // The requests come before `open` and `collecting`, so that both judge the order as the mall
      // has left it after answering.
      const told = await figures()
      const phase = collecting(mall, one)?.phase ?? ''
      // The hours stand in the comparison just so that a failure names its row.
      expect({ hours, buyerMay: open(one), points: phase, owed: told }).toEqual({
        hours,
        buyerMay,
        points,
        owed: owed[expected],
      })
    }
  },
  30_000,
)
