// @vitest-environment node
import { afterEach, beforeEach, expect, test } from 'vitest'
import { day } from '../../../src/common/dates'
import { orderStatus } from '../../../src/features/order/records'
import { orderAmounts } from '../../../src/features/order/summary'
import { paidFor } from '../../../src/features/points/paid'
import { type Person, testMall } from '../../asking'

let mall: ReturnType<typeof testMall>
let buyer: Person
let owner: Person

// Each test gets its own mall and fresh sign-ins, since the tests below write straight into the
// store and move the clock.
beforeEach(async () => {
  mall = testMall()
  ;[buyer, owner] = await Promise.all([mall.as('buyer01'), mall.as('owner01')])
})
afterEach(() => mall.close())

const market = '/market/user/'

/** The days on which a buyer signs for 25 points at 10 a day, and what each of them answers and pays. */
test.each<[string, [dayNumber: number, answer: string, paid: number][]]>([
  [
    'each day',
    [
      [0, '1', 10],
      [1, '11', 10],
      [2, '111', 5],
      [3, '88888', 0],
    ],
  ],
  [
    'with a day missed',
    [
      [0, '1', 10],
      [0, '99999', 0],
      [2, '101', 10],
      [3, '88888', 0],
    ],
  ],
  [
    'only on the last day',
    [
      [2, '001', 10],
      [2, '99999', 0],
    ],
  ],
])('points are paid once a day: %s', async (_, visits) => {
  const order = mall.store.orders.find(4)!
  const start = new Date(mall.now()).toISOString()
  // 25 points at 10 a day make three days: 10, 10 and 5. Starting at the mall's present time makes
  // day 0 the current day, and on day 3 the order is over whatever was missed.
  Object.assign(order, { points_earned: 25, points_daily: 10, points_setup: 1301, points_start: start })
  const sign = () =>
    // The number of points in the request is ignored.
    buyer('PUT', `${market}updateSignDate?user_id=5&order_id=4&sign_integral_number=9999`)
  const owned = async () =>
    (await buyer('GET', `${market}getUserIntegral`, { user_id: 5, shop_id: 301 })).Data.list as number

  for (const [dayNumber, answer, paid] of visits) {
    // The shift counts from the start and doesn't add up, so two visits with the same number fall
    // on the same day.
    mall.time.ahead = dayNumber * day
    const before = await owned()
    // A successful answer holds one digit for each day so far: '101' means that the first and
    // third days are signed and the second was missed. '99999' answers a second signing on one
    // day, '88888' one after the end.
    expect((await sign()).Data.reintegral).toBe(answer)
    // Compared as a difference, so the balance the buyer starts with doesn't matter. After a
    // missed day 15 points are left, so day 2 pays a full 10; with both earlier days signed only 5
    // are left.
    expect((await owned()) - before).toBe(paid)
  }
})

test('an order gives its points a week after receipt, and none once its money is back', async () => {
  const rule = mall.store.pointsRules.all().find(({ shop_id, rebate }) => shop_id === 301 && rebate)!
  const ordered = () =>
    buyer('POST', '/api/order/createOrder', {
      GoodsID: rule.goods_id,
      SkuID: rule.sku_id,
      total: 2,
      address_id: 1,
    })
  // The store's find is handed to map as a bare function, so it has to work without its object as
  // this.
  const [kept, paidBack] = [(await ordered()).data.ID, (await ordered()).data.ID].map(mall.store.orders.find)
  const lists = async () =>
    Promise.all(
      ['IsNoActi', 'IsActi'].map(async phase => {
        const { Data } = await buyer('GET', `${market}getUserOrderSign`, { user_id: 5, [phase]: true })
        // Filtering the two known IDs, and not the reply, ignores the buyer's other orders and
        // fixes the order of the result. The first list holds what waits, the second what can be
        // signed.
        return [kept!.ID, paidBack!.ID].filter(id =>
          Data.reintegral.some(({ ID }: { ID: number }) => ID === id),
        )
      }),
    )
  expect(await lists()).toEqual([[], []])

  const time = new Date(mall.now()).toISOString()
  for (const order of [kept!, paidBack!])
    Object.assign(order, { status: orderStatus.paid, paid_time: time, paidTime: time })
  expect(await lists()).toEqual([[kept!.ID, paidBack!.ID], []])
  Object.assign(paidBack!, { status: orderStatus.refunded })
  // Shipping and receipt go through the routes, the owner's step before the buyer's, while payment
  // and refund are written straight into the records.
  await owner('PUT', '/api/order/updateOrderStatus', {
    ID: kept!.ID,
    status: orderStatus.shipped,
    deliver_method: 1,
    deliver_company: 'ZTO',
    deliver_express_numbers: '778',
  })
  await buyer('PUT', '/api/order/updateOrderStatus', { ID: kept!.ID, status: orderStatus.received })
  expect(await lists()).toEqual([[kept!.ID], []])
  // With two reductions on the order, the amount worked out from the reply equals the amount due
  // only if the reply accounts for both.
  Object.assign(kept!, { denomination: 200, integral_number: 50 })
  const { reintegral } = (await buyer('GET', `${market}findIntegralSign`, { ID: kept!.ID })).Data
  expect(paidFor(reintegral)).toBe(orderAmounts(kept!).due)

  // The first day to sign is a whole one.
  mall.time.ahead = 8 * day
  // The buyer signs in again after the jump, as the first sign-in lies eight days back on the
  // mall's clock.
  buyer = await mall.as('buyer01')
  expect(await lists()).toEqual([[], [kept!.ID]])
})

test('a shop does not approve its own points, and two top-ups both count', async () => {
  const setup = mall.store.pointsSetups.find(1301)!
  const ask = (method: 'POST' | 'PUT' | 'GET', path: string, input: object) =>
    owner(method, market + path, input)
  setup.integral_status = 0
  const approve = { ID: setup.ID, integral_status: 3, issue_total: 1e9 }
  // A waiting setup can't be moved to another status by its shop. The refusal comes before
  // anything is written, so the total sent along is dropped too.
  expect((await ask('PUT', 'updateIntegralNotNull', approve)).ErrorCode).not.toBe(0)
  expect(setup).toMatchObject({ integral_status: 0, issue_total: 500_000 })

  setup.integral_status = 3
  // The number sent is the total wished for, not the addition. From 500,000 issued, 509,999 would
  // add 9,999 and falls one short of the least top-up, while 510,000 just reaches it.
  const more = (total: number) =>
    ask('POST', 'createIntegralProcessExamine', { integral_id: setup.ID, integral_number: total })
  expect((await more(509_999)).ErrorCode).not.toBe(0)
  for (const total of [510_000, 520_000]) expect((await more(total)).ErrorCode).toBe(0)
  const total = async () =>
    (await ask('GET', 'findShopIntegralStatics', {})).Data.reintegral.shop_integral_number
  // Both requests were measured against 500,000, because the first was still undecided when the
  // second came: they add 10,000 and 20,000, which makes 530,000 and not 520,000. Deciding on the
  // second one again must not add it twice.
  for (const [ID, expected] of [
    [1, 510_000],
    [2, 530_000],
    [2, 530_000],
  ]) {
    const headers = { origin: 'http://localhost:80', 'content-type': 'application/x-www-form-urlencoded' }
    await mall.inject({ method: 'POST', url: '/operator/topUp', payload: `ID=${ID}&audit_status=3`, headers })
    expect(await total()).toBe(expected)
  }
})

test('cards promise what the rules of an item give, as long as its shop issues points', async () => {
  const rule = mall.store.pointsRules.all().find(({ shop_id, rebate }) => shop_id === 301 && rebate)!
  const item = mall.store.goods.find(rule.goods_id)!
  // Taking away more than remains stops at 0 and is no error.
  await owner('PUT', `${market}updateIntegralSku`, { ID: rule.ID, rebate: 77, change_number: -1000 })
  expect(rule.remaining).toBe(0)
  await owner('PUT', `${market}updateIntegralSku`, { ID: rule.ID, change_number: 2 })
  expect([rule.remaining, item.integral_res]).toEqual([2, 77])
  await owner('PUT', `${market}updateIntegralNotNull`, { ID: 1301, integral_status: 2 })
  expect(item.integral_res).toBe(0)

  await owner('PUT', `${market}updateIntegralNotNull`, { ID: 1301, integral_status: 3 })
  expect(item.integral_res).toBe(77)
  // The deadline passes by the clock alone, with no request to change the setup, and the card
  // still has to stop promising points.
  mall.store.pointsSetups.update(1301, { dead_line: new Date(mall.now() + day / 2).toISOString() })
  mall.time.ahead = day
  const cards = await mall.ask('GET', '/api/shop_goods/getShop_goodsList', { ids: item.ID })
  expect(cards.data.list[0]).toMatchObject({ ID: item.ID, integral_res: 0 })
})

test('nobody reads or changes the points of others', async () => {
  const rule = mall.store.pointsRules.all().find(({ shop_id }) => shop_id === 308)!
  const worker = await mall.as('staff02')
  // The entries mix persons of the wrong kind, the right kind with somebody else's record, and IDs
  // that find nothing, such as 'x' or none at all.
  const strangers: [Person, 'GET' | 'PUT' | 'POST', string, object][] = [
    [buyer, 'GET', 'getIntegralList', { shop_id: 301 }],
    [worker, 'PUT', 'updateIntegralNotNull', { ID: 1301, integral_status: 2 }],
    [owner, 'PUT', 'updateIntegralNotNull', { ID: 1308, integral_status: 2 }],
    [owner, 'PUT', 'updateIntegralSku', { ID: rule.ID, rebate: 9999 }],
    [owner, 'POST', 'createIntegralGoods', { goods_id: rule.goods_id }],
    [owner, 'GET', 'getUserOrderSign', { user_id: 5 }],
    [await mall.as('buyer02'), 'PUT', 'updateSignDate', { user_id: 6, order_id: 4 }],
    [buyer, 'PUT', 'updateSignDate', { user_id: 5, order_id: 'x' }],
    [owner, 'PUT', 'updateIntegralSku', {}],
  ]
  for (const [person, method, path, input] of strangers) {
    const reply = await person(method, market + path, input)
    // The path stands on both sides so that a failure shows which entry broke. The message must
    // not speak of the server, so a crash reported that way doesn't pass for a refusal.
    expect([path, reply.ErrorCode, reply.ErrorMsg]).toEqual([path, 7, expect.not.stringContaining('服务器')])
  }
})
