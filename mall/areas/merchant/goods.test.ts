/*
 * Drives the goods routes over a single test mall, as owners, staff, a buyer and a supplier. The
 * mall is shared, so an item changed by one test stays changed for the next, and the table test
 * resets what it needs. The first test takes an item from creation through its specification and
 * the operator's decision to a buyer's list. The other two check who may change an item, and which
 * fields stay put whatever is sent.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { GoodsRecord } from '../../../src/features/goods/records'
import { type Person, testMall } from '../../asking'

const mall = testMall()
afterAll(() => mall.close())

const accounts = ['owner01', 'owner03', 'staff01', 'staff02', 'buyer01', 'supplier01'] as const
const people = {} as Record<(typeof accounts)[number], Person>
beforeAll(async () => {
  mall.store.shops.update(303, { audit_status: 3 })
  for (const account of accounts) people[account] = await mall.as(account)
})

const leaf = () => mall.store.categories.all().find(({ name }) => name === '苹果/梨果')!
const item = () => ({
  name: '山里的梨',
  CateGoryID: leaf().ID,
  marketPrice: 1500,
  service: 1,
  SellerNote: '仓库B',
})
/**
 * The route copies price to the item as its marketPrice, so the 1500 sent with the item ends as
 * 1200.
 */
const sku = { skuDescribe: '包装', skuName: '一箱', price: 1200, marketPrice: 1500, Stock: 8 }
/** Sends an item back whole, with these changes. */
const sendBack = (account: keyof typeof people, ID: number, changes: object) =>
  people[account]('PUT', '/api/shop_goods/updateShop_goods', { ...mall.store.goods.find(ID), ...changes })
const move = (account: keyof typeof people, ID: number, isOnSale: boolean) =>
  sendBack(account, ID, { isOnSale })

test('an item is made whole in steps, and sold once the operator and its shop say so', async () => {
  const { data: ID } = await people.staff01('POST', '/api/shop_goods/createShop_goods', item())
  const decide = (audit_status: number) =>
    mall.inject({
      method: 'POST',
      url: '/operator/goods',
      headers: { origin: 'http://localhost:80', host: 'localhost:80' },
      payload: { ID, audit_status },
    })
  // The operator's page lists an item only once it has a specification, so the new item must not
  // show there yet.
  const desk = async () => (await mall.inject('/operator')).body
  expect(await desk()).not.toContain('山里的梨')

  // The second try completes the same item with what was corrected meanwhile.
  await sendBack('owner01', ID, { ...item(), name: '山里的雪梨', goodsDesc: undefined, GoodsDesc: '脆甜' })
  // The second call finds the specification of the first and updates it: one record remains, with
  // a stock of 8 instead of 3.
  for (const Stock of [3, 8])
    await people.owner01('POST', '/api/Sk/createSku', { ...sku, Stock, goodsID: ID })
  expect(mall.store.skus.all().filter(({ goodsID }) => goodsID === ID)).toHaveLength(1)

  // Having a specification is not enough: the item still has status 0, so putting it on sale is
  // refused until the operator decides.
  expect((await move('owner01', ID, true)).msg).toBe('商品未通过审核，不能上架')
  expect(await desk()).toContain('山里的雪梨')
  await decide(3)
  expect((await move('owner01', ID, true)).code).toBe(0)
  expect(mall.store.goods.find(ID)).toMatchObject({
    goodsDesc: '脆甜',
    remainCount: 8,
    marketPrice: 1200,
    first_id: leaf().parentId,
  })

  const query = { name: '雪梨', status: 2, isOnSale: true }
  const found = await people.buyer01('GET', '/api/shop_goods/getShop_goodsList', query)
  expect(found.data.list).toMatchObject([{ ID, ShopName: '果然鲜生' }])
  // The seller's note was sent with the item, but must not reach a buyer through the list.
  expect(JSON.stringify(found)).not.toContain('仓库B')
})

test('goods are in the hands of their shop; who supplies them only takes them off sale', async () => {
  const supplied = mall.store.goods
    .all()
    .find((one: GoodsRecord) => one.supplierID === 7 && one.isOnSale && one.status === 2)!
  for (const account of ['owner03', 'staff02', 'buyer01'] as const) {
    expect((await move(account, supplied.ID, false)).code).toBe(7)
    expect((await people[account]('POST', '/api/Sk/createSku', { ...sku, goodsID: supplied.ID })).code).toBe(
      7,
    )
  }
  expect((await people.buyer01('POST', '/api/shop_goods/createShop_goods', item())).code).toBe(7)
  // The item is approved, yet this passes because the description comes back unchanged and only
  // isOnSale differs.
  expect((await move('supplier01', supplied.ID, false)).code).toBe(0)
  expect((await move('supplier01', supplied.ID, true)).code).toBe(7)
  // This row was fetched before the requests, so the check relies on the store changing its rows
  // in place.
  expect(supplied.isOnSale).toBe(false)
})

// Each row gives the account, the item's status, the changes sent and the expected code. A
// supplier's new price is ignored without an error at status 0, but refused at status 2, where a
// changed description is compared first.
test.each([
  ['owner01', 2, {}, 0],
  ['owner01', 0, {}, 0],
  ['supplier01', 2, {}, 0],
  ['supplier01', 0, { marketPrice: 1 }, 0],
  ['supplier01', 2, { marketPrice: 1 }, 7],
  ['owner01', 2, { marketPrice: 1 }, 7],
  ['owner01', 0, { isOnSale: true }, 7],
  ['owner01', 0, { name: undefined }, 7],
] as const)(
  '%s sends an item of status %i back with %o: what is not theirs stays',
  async (account, status, changes, code) => {
    const { ID } = mall.store.goods.all().find(({ supplierID }) => supplierID === 7)!
    // A copy, since the route writes into the stored row and would otherwise change the
    // expectation too.
    const before = { ...mall.store.goods.update(ID, { status, isOnSale: false }) }
    // None of these fields may be taken from a request. The status sent is the opposite one: 0 for
    // an item at 2, and 2 for one at 0.
    const forged = {
      status: 2 - status,
      remainCount: 999,
      totalSellCount: 1,
      ShopID: 303,
      supplierID: 5,
      IsOper: true,
    }
    expect((await sendBack(account, ID, { ...forged, ...changes })).code).toBe(code)
    // Holds for accepted requests as well as refused ones: code 0 does not mean that the forged
    // fields were stored.
    expect(mall.store.goods.find(ID)).toEqual(before)
  },
)
