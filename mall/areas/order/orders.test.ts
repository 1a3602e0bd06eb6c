// @vitest-environment node
import { afterEach, beforeEach, expect, test } from 'vitest'
import { hasHappened } from '../../../src/common/dates'
import type { GoodsRecord, SkuRecord } from '../../../src/features/goods/records'
import { type Person, testMall } from '../../asking'

/**
 * Each test gets a new mall, so stock, points and coupons used in one don't show in the next.
 */
let mall: ReturnType<typeof testMall>
let buyer: Person
beforeEach(async () => {
  mall = testMall()
  buyer = await mall.as('buyer01')
})
afterEach(() => mall.close())

/**
 * Asks the mall anew at each call, so a second call shows the stock after an order.
 */
const skusOf = async (goods: GoodsRecord): Promise<SkuRecord[]> =>
  (await buyer('GET', '/api/Sk/getSkuList', { goodsID: goods.ID })).data.list

/** A goods item of the shop that takes points, and its first specification. */
async function choose(shop: number) {
  const query = { ShopID: shop, status: 2, isOnSale: true, remainCountNotZero: true }
  const { list } = (await buyer('GET', '/api/shop_goods/getShop_goodsList', query)).data
  // A max_value of zero or none means that the goods take no points, which the reduced orders
  // below need.
  const goods: GoodsRecord = list.find((item: GoodsRecord) => item.max_value && item.marketPrice > 3000)
  return { goods, sku: (await skusOf(goods))[0] }
}

/**
 * Address 1 belongs to buyer01. The fields come later and can replace it, as the case with address
 * 99 does.
 */
const order = (fields: object, by = buyer) =>
  by('POST', '/api/order/createOrder', { address_id: 1, ...fields })
/**
 * The reply calls it a list, but the tests calculate with it as a plain number of points.
 */
const points = async () =>
  (await buyer('GET', '/market/user/getUserIntegral', { user_id: buyer.id, shop_id: 308 })).Data.list
const holdings = async () =>
  (await buyer('GET', '/market/user/getUserGoodsCoupon', { user_id: buyer.id, shop_id: 308 })).Data
    .goods_coupon

test('an order costs what the mall says, and takes stock, points and coupon', async () => {
  const { goods, sku } = await choose(308)
  const coupons = await buyer('GET', '/market/user/getCouponProcessLists', { shop_id: 308 })
  // Type 0 can be used as soon as it is held; types 1 and 2 depend on friends, as a later test
  // shows.
  const coupon = coupons.Data.list.find((row: { use_type: number }) => row.use_type === 0)
  // The buyer has to claim the coupon before an order may use it.
  await buyer('POST', '/market/user/createCouponProcess', { user_id: buyer.id, coupon_id: coupon.ID })
  const had = await points()

  const wanted = { GoodsID: goods.ID, SkuID: sku.ID, total: 2, price: sku.price }
  // Somebody else's place in a chain is as little taken over as another sum or buyer.
  const { chainGoods, chainKeys } = mall.store
  // Puts the chosen goods into a chain by copying an existing row, so that the order can name a
  // chain at all.
  const { chain_id } = chainGoods.create({ ...chainGoods.all()[0], goods_id: goods.ID })
  // A place in that same chain which belongs to somebody else.
  const chain_key_id = chainKeys.all().find(row => row.chain_id === chain_id && row.user_id !== buyer.id)!.ID
  // Claims that the mall must not believe: a sum of 1, another buyer and a stranger's place.
  const claims = { totalFee: 1, UserID: 6, chain_id, chain_key_id }
  const reduced = { ...wanted, coupon_id: coupon.ID, integral_number: 150, ...claims }
  const { code, data } = await order(reduced)
  expect(code).toBe(0)
  // One point takes off one unit of price. With a price of 5000, no freight and a coupon of 1000,
  // two pieces cost 10000 - 1000 - 150 = 8850.
  const due = sku.price * 2 + (goods.freight ?? 0) - coupon.denomination - 150
  // The order's goods_id holds the ID of the specification, not of the goods.
  expect(data).toMatchObject({ userID: buyer.id, ShopID: 308, status: 0, totalFee: due, goods_id: sku.ID })
  // The chain itself is kept, while the place of another person is dropped to 0.
  expect(data).toMatchObject({ chain_id, chain_key_id: 0 })
  expect((await skusOf(goods))[0].Stock).toBe(sku.Stock - 2)
  expect(await points()).toBe(had - 150)
  expect(await holdings()).toMatchObject([{ coupon_id: coupon.ID, status: 1 }])

  // The coupon was used up by the first order, so the same request fails the second time.
  expect((await order(reduced)).msg).toContain('优惠券')
})

test('wherever goods are shown, the coupons offered with them are good for them', async () => {
  const { goods } = await choose(308)
  const offered = async (shop_id: number) =>
    (await buyer('GET', '/market/user/getCouponProcessLists', { shop_id, able_goods_id: goods.ID })).Data.list
  expect(await offered(308)).not.toHaveLength(0)
  // The same goods asked for through another shop get no coupons, since they are not sold there.
  expect(await offered(301)).toHaveLength(0)
})

test('an order that differs from what the buyer saw is refused and takes nothing', async () => {
  const { goods, sku } = await choose(308)
  const wanted = { GoodsID: goods.ID, SkuID: sku.ID, total: 1, price: sku.price }
  // Each case changes one field of an order that is otherwise valid, and names a part of the
  // expected message. So a case fails if the order is refused for another reason.
  const faults: [object, string][] = [
    [{ price: sku.price - 100 }, '价格已变为'],
    [{ freight: 9999 }, '运费已变为'],
    [{ address: '搬走前的地址' }, '收货地址已修改'],
    [{ total: sku.Stock + 1 }, '库存不足'],
    [{ total: 0 }, '数量'],
    [{ total: 1.5 }, '数量'],
    [{ integral_number: 999_999 }, '积分'],
    [{ integral_number: -5 }, '积分'],
    [{ red_number: 100 }, '红包'],
    [{ coupon_id: 1 }, '优惠券'],
    [{ address_id: 99 }, '收货地址'],
    [{ SkuID: 1 }, '规格'],
  ]
  for (const [change, reason] of faults) {
    const reply = await order({ ...wanted, ...change })
    expect(reply).toMatchObject({ code: 7, msg: expect.stringContaining(reason) })
  }
  expect((await order(wanted, await mall.as('owner01'))).msg).toBe('当前用户不是买家')
  // Buyer02 is a buyer, but address 1 is not theirs.
  expect((await order(wanted, await mall.as('buyer02'))).msg).toContain('收货地址')
  // Makes the buyer the supplier of the goods, who may not order them.
  mall.store.goods.update(goods.ID, { supplierID: buyer.id })
  expect((await order(wanted)).msg).toContain('供应商')
  // Checked once at the end: none of the refused orders above may have kept any stock.
  expect((await skusOf(goods))[0].Stock).toBe(sku.Stock)
})

test('what has happened to the orders of the story stands in its order', () => {
  for (const { ID, CreatedAt, paid_time, deliver_time, receive_time } of mall.store.orders.all()) {
    // Leaves out the steps that an order has not reached, whose times are unset.
    const times = [CreatedAt, paid_time, deliver_time, receive_time].filter(hasHappened)
    // The ID stands on both sides so that a failure names the order. The times are ISO texts, so
    // sorting them as text puts them in order of time, and the copy keeps the sort from changing
    // the list under test.
    expect([ID, times]).toEqual([ID, [...times].sort()])
  }
})

test('an order that is sent again is made once', async () => {
  const { goods, sku } = await choose(308)
  const wanted = { GoodsID: goods.ID, SkuID: sku.ID, total: 1, order_key: 'one-tap' }
  // Both requests carry the same key and must answer with the same order.
  expect((await order(wanted)).data.ID).toBe((await order(wanted)).data.ID)
  // An undefined field is left out of the request, so this order has no key and is a new one.
  expect((await order({ ...wanted, order_key: undefined })).code).toBe(0)
  // Two pieces are gone: one for the pair with the key, one for the order without.
  expect((await skusOf(goods))[0].Stock).toBe(sku.Stock - 2)
})

test('coupons grow and wake up with the friends they bring; a cancelled order gives all back', async () => {
  const { store } = mall
  const { goods, sku } = await choose(308)
  const couponOf = (type: number) =>
    store.coupons.all().find(({ shop_id, use_type }) => shop_id === 308 && use_type === type)!
  const [invited, expanding] = [couponOf(1), couponOf(2)]
  for (const { ID } of [invited, expanding])
    await buyer('POST', '/market/user/createCouponProcess', { user_id: buyer.id, coupon_id: ID })
  // The fewest pieces that reach the coupon's threshold: for 10000 at a price of 3000 it is 4.
  const total = Math.ceil(invited.money_door / sku.price)
  const wanted = { GoodsID: goods.ID, SkuID: sku.ID, total }
  // Finds what a coupon takes off by placing an order and cancelling it again, which frees the
  // coupon for the next call. Goods of 9000 without freight, less 100 points, charged at 7900,
  // mean a coupon worth 1000. It answers undefined if the order is refused.
  const worth = async (coupon_id: number) => {
    const { data } = await order({ ...wanted, coupon_id, integral_number: 100 })
    if (!data.ID) return
    await buyer('PUT', '/api/order/updateOrderStatus', { ID: data.ID, status: 8 })
    return sku.price * total + (goods.freight ?? 0) - 100 - data.totalFee
  }
  const [had, stock] = [await points(), store.skus.find(sku.ID)!.Stock]
  // Without any friends the invited coupon can't be used, while the expanding one already gives
  // its least value.
  expect(await worth(invited.ID)).toBeUndefined()
  expect(await worth(expanding.ID)).toBe(expanding.mix_denomination)
  // Two friends for the invited coupon and one for the expanding one, written straight into the
  // store.
  for (const coupon_id of [invited.ID, invited.ID, expanding.ID])
    store.couponHelps.create({ coupon_id, share_id: buyer.id, user_id: 90 })
  expect(await worth(invited.ID)).toBe(invited.denomination)
  expect(await worth(expanding.ID)).toBeGreaterThan(expanding.mix_denomination)
  // Three orders went through and were cancelled, so points and stock must be where they began.
  expect([await points(), store.skus.find(sku.ID)!.Stock]).toEqual([had, stock])
})

test('points pay for no more pieces than before once an order that used the last of them is cancelled', async () => {
  const { goods, sku } = await choose(308)
  const rule = mall.store.pointsRules.all().find(({ sku_id }) => sku_id === sku.ID)!
  // One piece may still be paid for with points, while the order below takes three.
  rule.remaining = 1
  const { data } = await order({ GoodsID: goods.ID, SkuID: sku.ID, total: 3, integral_number: 1 })
  expect(rule.remaining).toBe(0)
  await buyer('PUT', '/api/order/updateOrderStatus', { ID: data.ID, status: 8 })
  // Back to 1, not 3: the order gives back the one piece that it took from the rule, not its whole
  // total.
  expect(rule.remaining).toBe(1)
})

test('a red packet is for new buyers, once, and worth what the mall says', async () => {
  const { store } = mall
  const [packet] = store.redPackets.all()
  const newcomer = await mall.as('buyer02')
  // The claim asks for a balance of its own, which the mall must replace with the packet's amount.
  const claim = () =>
    newcomer('POST', '/market/user/createCouponProcess', {
      user_id: newcomer.id,
      coupon_id: packet.ID,
      balance: 999_999,
    })
  expect((await claim()).ErrorMsg).toBe('该红包仅限新用户领取')
  // Signing up just now turns the account into a new buyer, so the same claim succeeds.
  store.buyers.update(newcomer.id, { CreatedAt: new Date().toISOString() })
  expect((await claim()).Data.balance).toBe(packet.Amount)
  expect((await claim()).ErrorCode).not.toBe(0)
})
