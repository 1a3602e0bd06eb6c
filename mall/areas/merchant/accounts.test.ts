/*
 * Checks a shop's figures against each other, against the clock and against the rights of those
 * who ask. The tests share one mall and build on its state in order: the clock set a day ahead in
 * the second and the payment time written in the third still hold in the last.
 */
import { afterAll, expect, test } from 'vitest'
import { day } from '../../../src/common/dates'
import { orderStatus } from '../../../src/features/order/records'
import { testMall } from '../../asking'
import { dateIn } from './flows'

const mall = testMall()
afterAll(() => mall.close())

const flows = '/api/goods_capital_flow'

test('days, months and members add up to what came in and went back', async () => {
  const owner = await mall.as('owner01')
  const { data: all } = await owner('GET', `${flows}/getGoodsCapitalFlow`, { shop_id: 301 })
  const sum = (rows: Record<string, number>[], field: string) =>
    rows.reduce((total, row) => total + row[field], 0)
  // Days and months group the same flows, so neither may lose an amount or count it twice.
  for (const url of ['GetDateGoods_capital_flow', 'GetYearGoods_capital_flow']) {
    const { data } = await owner('GET', `${flows}/${url}`, { shop_id: 301 })
    expect([sum(data.list, 'In_money'), sum(data.list, 'Out_money')]).toEqual([all.in_money, all.out_money])
  }
  const { data: members } = await owner('GET', '/api/shopuser/getUserConsumptionCount', { shop_id: 301 })
  const { data: rows } = await owner('GET', '/api/shopuser/getUserConsumptionCountList', { shop_id: 301 })
  // What members spent is net: money that came in less money that went back.
  expect(members.amount_in_shop).toBe(all.in_money - all.out_money)
  expect(members).toMatchObject({ member: rows.total, amount: sum(rows.list, 'amount') })
})

test('figures move on with time, whoever else looks at the orders', async () => {
  const unpaid = async () =>
    (await (await mall.as('owner01'))('GET', '/api/order/getShopOrderMoney', { ShopID: 301 })).data.money
      .Money
  expect(await unpaid()).toBeGreaterThan(0)
  // No request touches the orders between the two calls, so the fall to 0 must come from time
  // alone.
  mall.time.ahead = day
  expect(await unpaid()).toBe(0)
})

test('a period ends with its last second, by the clocks of the shops', async () => {
  const owner = await mall.as('owner01')
  const order = mall.store.orders.all().find(({ status }) => status === orderStatus.done)!
  const within = async (BeginTime: string, EndTime: string) => {
    const { data } = await owner('GET', `${flows}/getGoodsCapitalFlowList`, {
      shop_id: 301,
      BeginTime,
      EndTime,
    })
    return data.list.some(({ order_id }: { order_id: string }) => order_id === order.order_id)
  }
  // Half an hour before midnight in China.
  mall.store.orders.update(order.ID, { paid_time: '2024-03-31T15:30:00Z' })
  // 15:30 UTC is 23:30 in China, eight hours ahead. The order found earlier shows the new time
  // only because update changes the stored row in place.
  expect(dateIn(order.paid_time)).toBe('2024-03-31')
  // The two periods meet at midnight, and the payment may be found in the first alone.
  expect(await within('2024-03-31 00:00:00', '2024-03-31 23:59:59')).toBe(true)
  expect(await within('2024-04-01 00:00:00', '2024-04-01 23:59:59')).toBe(false)
})

test('figures are for the owner, members also for who looks after them; notes stay with their shop', async () => {
  mall.store.shops.update(303, { audit_status: 3 })
  const [owner, other, staff, orders, buyer] = await Promise.all(
    ['owner01', 'owner03', 'staff01', 'staff02', 'buyer01'].map(mall.as),
  )
  // The codes come in the order of the five askers. Both shop_id and ShopID are sent, as the
  // routes differ in the name they use.
  const codes = (url: string, method: 'GET' | 'PUT' = 'GET', fields = {}) =>
    Promise.all(
      [owner, other, staff, orders, buyer].map(
        async asking => (await asking(method, url, { shop_id: 301, ShopID: 301, ...fields })).code,
      ),
    )
  // 0 is success and 7 a refusal: staff01 may see the members, staff02 may not.
  expect(await codes('/api/shopuser/getUserConsumptionCount')).toEqual([0, 7, 0, 7, 7])
  for (const url of [
    '/api/order/getShopOrderMoney',
    '/api/order/getShopOrderPay',
    `${flows}/getGoodsCapitalFlow`,
  ])
    expect(await codes(url)).toEqual([0, 7, 7, 7, 7])
  // The flow's ID is twice that of its order, so order 12 would have flow 24.
  const flow = mall.store.orders.all().find(({ status }) => status === orderStatus.done)!.ID * 2
  // The "&" and "=" show that a note is stored whole and not split like a query.
  const note = { ID: flow, notes: 'a&b=c' }
  expect(await codes(`${flows}/updateGoodsCapitalFlow`, 'PUT', note)).toEqual([0, 7, 7, 7, 7])
  // Exactly one row: the four refused requests wrote nothing.
  expect(mall.store.flowNotes.all()).toMatchObject([{ flow, notes: 'a&b=c' }])
})
