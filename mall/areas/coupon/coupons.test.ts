// @vitest-environment node
import { afterEach, beforeEach, expect, test } from 'vitest'
import { refused } from '../../../src/features/coupon/records'
import { isOnOffer } from '../../../src/features/goods/records'
import { type Person, testMall } from '../../asking'

let mall: ReturnType<typeof testMall>
let owner: Person
// Every test gets a mall of its own, so coupons claimed or altered in one do not show up in the
// next.
beforeEach(async () => {
  mall = testMall()
  owner = await mall.as('owner01')
})
afterEach(() => mall.close())

const claim = (by: Person, coupon_id: number) =>
  by('POST', '/market/user/createCouponProcess', { user_id: by.id, coupon_id })
/**
 * The terms are computed anew on each call and change overrides single fields, so a test states
 * just what differs.
 */
const create = (by: Person, change = {}) => by('POST', '/market/user/createCoupon', { ...terms(), ...change })
const ownGoods = (shop: number) =>
  mall.store.goods.all().find(item => item.ShopID === shop && isOnOffer(item))!

/**
 * Valid terms to start from. Amounts are in hundredths: the name promises 9 off 100, which is 900
 * off 10,000. The deadline lies one day ahead, so it cannot pass during a test.
 */
const terms = () => ({
  coupon_name: '满100减9',
  card_type: 1,
  use_type: 0,
  money_door: 10_000,
  denomination: 900,
  number: 3,
  able_goods_id: ownGoods(301).ID,
  shop_id: 301,
  dead_line: new Date(Date.now() + 86_400_000).toISOString(),
})

test('a shop makes coupons once the operator has let it, for its own goods and on sound terms', async () => {
  const { couponApplications } = mall.store
  const application = couponApplications.all().find(({ shop_id }) => shop_id === 301)!
  // The same request is refused at status 0 and goes through at 1, so the application alone makes
  // the difference.
  couponApplications.update(application.ID, { status: 0 })
  expect((await create(owner)).ErrorMsg).toBe('暂未开通优惠券功能')
  couponApplications.update(application.ID, { status: 1 })

  // Each case spoils one field of sound terms, so the message shows which rule has caught it.
  // 10,001 is just one above the threshold of 10,000, and 1e20 is a whole number but beyond the
  // exact integers of JavaScript.
  for (const [change, reason] of [
    [{ denomination: 10_001 }, '优惠面额不可大于消费门槛'],
    [{ money_door: 10_000.5 }, '金额或数量不正确'],
    [{ number: 1e20 }, '金额或数量不正确'],
    [{ dead_line: '2024-01-01T15:59:59.000Z' }, '有效截止日期已过，请重新选择'],
    [{ able_goods_id: ownGoods(308).ID }, '只能选择本店在售的商品'],
    [{ shop_id: 308 }, '只能操作本店的优惠券'],
  ] as const)
    expect((await create(owner, change)).ErrorMsg).toBe(reason)
  expect((await create(await mall.as('staff01'))).ErrorMsg).toBe('只有店主可以新建优惠券')
  expect((await create(await mall.as('buyer01'))).ErrorCode).not.toBe(0)
  // The copies left start at the number issued.
  expect((await create(owner)).Data).toMatchObject({ shop_id: 301, remaining: 3, examine_status: 1 })
})

test('two buyers ask for the last coupon: one gets it, the other is told', async () => {
  const { Data } = await create(owner, { number: 1 })
  // Both logins are finished before the first claim goes out, so the two claims overlap.
  // claimCoupon checks and lowers remaining without an await in between, which is why only one can
  // succeed.
  const replies = await Promise.all(
    [await mall.as('buyer01'), await mall.as('buyer02')].map(buyer => claim(buyer, Data.ID)),
  )
  // Sorted, because either buyer may be the one who wins.
  expect(replies.map(({ ErrorMsg }) => ErrorMsg).sort()).toEqual(['', '优惠券已领光'])
  expect(mall.store.coupons.find(Data.ID)!.remaining).toBe(0)
})

test('what a buyer has claimed keeps its terms when the shop changes or deletes the coupon', async () => {
  const { coupons } = mall.store
  const buyer = await mall.as('buyer01')
  const { ID } = (await create(owner)).Data
  // Claiming copies the terms into the holding; the rest of the test depends on that copy.
  await claim(buyer, ID)
  const change = { ...terms(), ID, denomination: 100 }
  // A published coupon cannot be changed, so the status has to be set to refused before the next
  // attempt.
  expect((await owner('PUT', '/market/user/updateCouponStatus', change)).ErrorMsg).toContain('无法更改')
  coupons.update(ID, { examine_status: refused })
  expect((await owner('PUT', '/market/user/updateCouponStatus', change)).ErrorCode).toBe(0)
  // A successful update publishes the coupon again, so it must be refused once more before it can
  // be deleted.
  coupons.update(ID, { examine_status: refused })
  const elsewhere = coupons.all().find(({ shop_id }) => shop_id === 308)!
  // Refused as well, so that its status cannot be what stops the deletion; only the shop is wrong.
  elsewhere.examine_status = refused
  expect((await owner('DELETE', '/market/user/deleteCoupon', { ID: elsewhere.ID })).ErrorMsg).toBe(
    '优惠券不存在',
  )
  expect((await owner('DELETE', '/market/user/deleteCoupon', { ID })).ErrorCode).toBe(0)

  const held = await buyer('GET', '/market/user/getUserCoupon', { coupon_id: ID, user_id: buyer.id })
  // Still 900, although the update lowered the coupon to 100 and the deletion followed.
  expect(held.Data.goods_coupon).toMatchObject({ denomination: 900, name: ownGoods(301).name })
  const offered = await buyer('GET', '/market/user/getCouponProcessLists', {
    shop_id: 301,
    able_goods_id: ownGoods(301).ID,
  })
  expect(offered.Data.list).toContainEqual(expect.objectContaining({ ID, denomination: 900 }))
})

test('published again, a coupon has as many copies left as nobody holds; any staff of its shop may do that', async () => {
  const buyer = await mall.as('buyer01')
  const { ID } = (await create(owner)).Data
  // Two copies are now held: issuing 1 must fail, and issuing 3 leaves 3 - 2 = 1.
  for (const by of [buyer, await mall.as('buyer02')]) await claim(by, ID)
  const held = await buyer('GET', '/market/user/getCouponProcessList', { user_id: buyer.id })
  // The newest claim is expected at the head of the list.
  expect(held.Data.list[0]).toMatchObject({ coupon_id: ID })

  mall.store.coupons.update(ID, { examine_status: refused })
  // A staff member, not the owner: creating is reserved to owners, but publishing again and
  // deleting are not.
  const clerk = await mall.as('staff02')
  const publish = (number: number) =>
    clerk('PUT', '/market/user/updateCouponStatus', { ...terms(), ID, number })
  expect((await publish(1)).ErrorMsg).toBe('已有2张被领取，发行数量不能小于2')
  expect((await publish(3)).Data).toMatchObject({ remaining: 1, examine_status: 1 })
  mall.store.coupons.update(ID, { examine_status: refused })
  expect((await clerk('DELETE', '/market/user/deleteCoupon', { ID })).ErrorCode).toBe(0)
})

test('a coupon is good for its own item alone, and for one order', async () => {
  const buyer = await mall.as('buyer01')
  const coupon = mall.store.coupons.all().find(({ shop_id, use_type }) => shop_id === 308 && !use_type)!
  await claim(buyer, coupon.ID)
  // Relies on the goods of the test mall having a sku whose id is ten times their own.
  const order = (GoodsID: number) =>
    buyer('POST', '/api/order/createOrder', {
      GoodsID,
      SkuID: GoodsID * 10,
      total: 1,
      address_id: 1,
      coupon_id: coupon.ID,
    })
  // Another item of the same shop, to show that the right shop is not enough.
  const other = mall.store.goods
    .all()
    .find(item => item.ShopID === 308 && item.ID !== coupon.able_goods_id && item.marketPrice > 5000)!
  expect((await order(other.ID)).msg).toContain('优惠券不可用')
  // Sent together, so that both orders compete for the one holding; whichever comes second gets
  // code 7.
  const replies = await Promise.all([order(coupon.able_goods_id), order(coupon.able_goods_id)])
  expect(replies.map(({ code }) => code).sort()).toEqual([0, 7])
})

test('a new user helps one coupon of somebody else, which grows by its own step', async () => {
  const { store } = mall
  const holder = await mall.as('buyer01')
  const coupon = store.coupons.all().find(({ shop_id, use_type }) => shop_id === 301 && use_type === 2)!
  // A seeded coupon of the growing kind serves as the template, with a fresh deadline and a step
  // of 150 that the test can recognise.
  const { ID } = (
    await create(owner, { ...coupon, dead_line: terms().dead_line, expansion_denomination: 150 })
  ).Data
  await claim(holder, ID)
  const friend = await mall.as('buyer02')
  // Makes the friend count as a new user from this moment.
  store.buyers.update(friend.id, { CreatedAt: new Date().toISOString() })
  // The friend is the caller, while user_id names the holder who is helped. Helping oneself fails,
  // and so does helping the same holder twice.
  const help = (user_id: number) =>
    friend('PUT', '/market/user/updateNewUserHelp', { coupon_id: ID, user_id })
  expect((await help(friend.id)).ErrorCode).not.toBe(0)
  expect((await help(holder.id)).ErrorCode).toBe(0)
  expect((await help(holder.id)).ErrorCode).not.toBe(0)
  const held = await holder('GET', '/market/user/getUserCoupon', { coupon_id: ID, user_id: holder.id })
  // withProgress adds 1 × 150 to mix_denomination and caps the sum at denomination; a base of 300
  // gives 450.
  expect(held.Data.goods_coupon).toMatchObject({ expanded_amount: 450, activate_number: 1 })
})
