// @vitest-environment node
import { afterAll, expect, test } from 'vitest'
import { day, unsetTime } from '../../../src/common/dates'
import { applicationStatus } from '../../../src/features/chain/applications'
import type { ChainSale } from '../../../src/features/chain/members'
import { orderStatus } from '../../../src/features/order/records'
import { testMall } from '../../asking'
import { decidePayment, preparePayment } from '../order/payments'

/**
 * One mall serves all these tests, so what one changes is still there for the next. Their order
 * matters: the paging test needs the place of top, which the refund test removes.
 */
const mall = testMall()
afterAll(() => mall.close())
const { store } = mall
const chain_id = 2
/**
 * The places are looked up once, before the tests move anybody: top belongs to buyer 5, and the
 * other three follow one level at a time. The seed needs all four levels, or naming third fails
 * while the file loads.
 */
const top = store.chainKeys.all().find(node => node.chain_id === chain_id && node.user_id === 5)!
const below = ({ ID }: typeof top) => store.chainKeys.all().find(({ father }) => father === ID)!
const first = below(top)
const second = below(first)
const third = below(second)

/** The first buyer stands above the members, the second in another chain; the first owner has the shop. */
const askers = ['guest', 'buyer01', 'buyer02', 'owner05', 'owner01']

/** Which of these askers get an answer about a member. */
async function answered(method: 'GET' | 'POST', path: string, input: object) {
  // A refusal becomes an empty array, which flat() drops. The names that remain keep the order of
  // askers, so the expected lists have to keep it too.
  const answers = askers.map(async name => {
    const ask = name === 'guest' ? mall.ask : await mall.as(name)
    return (await ask(method, `/market/user/${path}`, input)).ErrorCode === 0 ? name : []
  })
  return (await Promise.all(answers)).flat()
}
/**
 * These fields name the member who is asked about, not the asker.
 */
const named = ({ user_id, ID }: typeof top) => ({ user_id, chain_id, chain_key_id: ID })

// The expected names trace the limits: buyer01 stands one step above first, two above second and
// three above third. Orders can be read two steps down, a member's own members just one. owner05
// has the chain's shop and reads at every depth.
test.each([
  ['the orders of who they brought', 'POST', 'getchainuserslist', named(first), ['buyer01', 'owner05']],
  ['one level further down', 'POST', 'getchainuserslist', named(second), ['buyer01', 'owner05']],
  ['and no further', 'POST', 'getchainuserslist', named(third), ['owner05']],
  ['earnings', 'POST', 'GetChainUserMoney', named(first), ['buyer01', 'owner05']],
  [
    'the members of a member',
    'GET',
    'queryChainUserList1',
    { ...named(first), ID: first.ID },
    ['buyer01', 'owner05'],
  ],
  ['of those, no members', 'GET', 'queryChainUserList1', { ...named(second), ID: second.ID }, ['owner05']],
  ['the sums of a chain', 'GET', 'queryChainUserList1', { chain_id, shop_id: 305 }, askers],
] as const)('members and their shop read %s', async (_, method, path, input, expected) => {
  expect(await answered(method, path, input)).toEqual(expected)
})

test('strangers read the sums of a chain, and no member', async () => {
  // Without an ID the request names no place, so the list stays empty while the sums are still
  // filled.
  const { Data } = await mall.ask('GET', '/market/user/queryChainUserList1', { chain_id, shop_id: 305 })
  expect([Data.list, Data.list1.Sumcount]).toEqual([[], 200])
})

test('only who leads a member, or their shop, sees how to reach them', async () => {
  // The two who may not see the number still get an answer that lacks it, so the test compares the
  // field and not an error code.
  const mobileFor = async (name: string) => {
    const ask = await mall.as(name)
    const { data } = await ask('GET', '/api/shopuser/findSimpleShopUser', { ID: second.user_id })
    return data.reshopuser.mobile
  }
  // The expected number comes from the table, so a shortened one in the answer would fail as well.
  const { mobile } = store.buyers.find(second.user_id)!
  expect(await Promise.all(['buyer01', 'owner05', 'buyer02', 'owner01'].map(mobileFor))).toEqual([
    mobile,
    mobile,
    undefined,
    undefined,
  ])
})

test('a page out of ten thousand members takes few passes over them', { timeout: 40_000 }, async () => {
  const buyer = await mall.as('buyer01')
  const ask = () =>
    buyer('GET', '/market/user/queryChainUserList1', { ...named(top), ID: top.ID, page: 1, pageSize: 10 })
  // The await also accepts a plain value, so the same helper times a request and a synchronous
  // copy.
  const timed = async (work: () => unknown) => {
    const start = performance.now()
    await work()
    return performance.now() - start
  }
  // Each copy keeps the user and chain of first but hangs directly under top, the place whose page
  // is asked for. The rows stay in the store and belong to the team that moves up in the refund
  // test.
  for (let index = 0; index < 10_000; index++) store.chainKeys.create({ ...first, father: top.ID })
  // Compared with a plain copy of the members, which a busy machine holds up as much.
  const passes = async () => {
    // The result is a ratio, not a time: an answer of 60 ms against a copy of 3 ms makes 20, which
    // is below the limit of 30. The poll measures again until one ratio is low enough, so a single
    // slow run does no harm.
    const answer = await timed(async () => expect((await ask()).Data.list).toHaveLength(10))
    return answer / (await timed(() => structuredClone(store.chainKeys.all())))
  }
  // One pass for each member would be hundreds.
  await expect.poll(passes, { timeout: 30_000 }).toBeLessThan(30)
})

test('a commission is settled once the goods can no longer come back, and then they can not', async () => {
  const [buyer, shop] = [await mall.as('buyer01'), await mall.as('owner05')]
  // Takes the last specification of this chain that has stock; a stock of 0 is passed over.
  const {
    chain_id: chain,
    sku_id: SkuID,
    goods_id: GoodsID,
  } = store.chainSkus
    .all()
    .findLast(row => row.chain_id === chain_id && Boolean(store.skus.find(row.sku_id)?.Stock))!
  // The named sharer stands below this buyer. If sharing counted for somebody who has a place
  // already, that member could earn on the order, and the check after the payment would show it.
  const wished = { GoodsID, SkuID, total: 1, address_id: 1, chain_id: chain, share_user_id: first.user_id }
  const { data } = await buyer('POST', '/api/order/createOrder', wished)
  // The test relies on this being the live row: it sets GoodsService on it and reads is_money from
  // it after requests.
  const order = store.orders.find(data.ID)!
  decidePayment(mall, preparePayment(mall, [order], order.totalFee), true)
  // Who is a member already stays where they are, whoever has shared the item.
  expect(store.chainEarnings.all().some(({ order_id }) => order_id === order.ID)).toBe(false)

  const change = (who: typeof buyer, status: number, more = {}) =>
    who('PUT', '/api/order/updateOrderStatus', { ID: order.ID, status, ...more })
  await change(shop, orderStatus.shipped, { deliver_method: 1 })
  await change(buyer, orderStatus.received)
  // The request has to come before the look at is_money, because nothing else here would settle
  // the order once the clock has moved.
  const isSettled = async () => {
    await mall.ask('GET', '/market/user/queryChainUserList1', { chain_id, shop_id: 305 })
    return order.is_money === 1
  }
  order.GoodsService = '1'
  expect(await isSettled()).toBe(false)
  mall.time.ahead = 7 * day
  expect(await isSettled()).toBe(true)
  // The clock goes back before the return is asked for, so the refusal comes from the settled
  // commission and not from the days that have passed. The tests that follow share this clock too.
  mall.time.ahead = 0
  const answer = await change(buyer, orderStatus.returnAsked, { return_change_reason: '不想要了' })
  expect(answer.msg).toContain('已分账')
})

test('who agrees to leave with a refund is out at once; their team moves up, and others are not asked', async () => {
  const member = store.orders.all().find(one => one.userID === 5 && one.chain_id === chain_id)!
  // The copy goes straight into the store without being booked, so its refund has no earnings of
  // its own to take back.
  const order = store.orders.create({
    ...member,
    status: orderStatus.paid,
    paid_time: new Date().toISOString(),
  })
  // The copied order may bring a receive time along, which an order that was just paid can not
  // have.
  order.receive_time = unsetTime
  const buyer = await mall.as('buyer01')
  const isAsked = async () =>
    (await buyer('GET', '/api/order/findChainOrderQuitQualification', { ID: order.ID })).data.reconfirm
  // Kept before the request, since the place is gone afterwards and its father is still needed for
  // the comparison.
  const place = store.chainKeys.find(top.ID)!
  const team = store.chainKeys.all().filter(({ father }) => father === top.ID)
  // Both sums are added, so that just a change of their total would show.
  const commissions = async () => {
    const { Data } = await mall.ask('GET', '/market/user/queryChainUserList1', { chain_id, shop_id: 305 })
    return Data.list1.Sumincome + Data.list1.Sumonincome
  }
  const promised = await commissions()
  expect(await isAsked()).toBe(true)
  const wish = {
    ID: order.ID,
    status: orderStatus.refundAsked,
    refundDesc: '不想要了',
    reConfirmQuitChain: true,
  }
  expect((await buyer('PUT', '/api/order/updateOrderStatus', wish)).code).toBe(0)
  // The set shrinks the whole team to its different fathers. A single value proves that everybody
  // moved to the place above the one that left.
  expect([store.chainKeys.find(top.ID), ...new Set(team.map(({ father }) => father))]).toEqual([
    undefined,
    place.father,
  ])
  expect(await isAsked()).toBe(false)
  expect(await commissions()).toBe(promised)
})

test('who was invited and is let in stands below who has invited them', async () => {
  const shop = await mall.as('owner05')
  const [alone, invited] = store.chainApplications.all()
  const inviter = store.chainKeys.all().find(node => node.chain_id === chain_id && node.father)!
  // Writing the inviter now is early enough, because their place is looked up when the shop
  // accepts.
  invited.inviter_id = inviter.user_id
  for (const { ID } of [alone, invited]) await shop('POST', '/market/user/updatastatus', { ID, status: 2 })
  const above = ({ user_id }: typeof alone) =>
    store.chainKeys.all().find(node => node.user_id === user_id && node.chain_id === chain_id)?.father
  expect([above(alone), above(invited)]).toEqual([0, inviter.ID])
})

test('an application is decided by what its buyer has bought, or by the shop, and by nobody else', async () => {
  const [buyer, stranger, shop] = [
    await mall.as('buyer02'),
    await mall.as('buyer01'),
    await mall.as('owner05'),
  ]
  // The wish brings a status of its own, which the route does not read: the application starts as
  // waiting.
  const wish = { chain_id, user_id: buyer.id, status: 2 }
  expect((await stranger('POST', '/market/user/insertchainapply', wish)).ErrorCode).not.toBe(0)
  await buyer('POST', '/market/user/insertchainapply', wish)
  const application = store.chainApplications.all().find(({ user_id }) => user_id === buyer.id)!
  const { ID } = application
  const { waiting, accepted, refused } = applicationStatus
  const decide = (who: typeof buyer, status: number) =>
    who('POST', '/market/user/updatastatus', { ID, status })

  // The buyer may just move a refused application back to waiting, and the stranger can not reach
  // it at all, so both attempts change nothing.
  for (const who of [buyer, stranger]) await decide(who, accepted)
  expect(application.status).toBe(waiting)
  await decide(shop, refused)
  const [purchase] = store.chainPurchases.all()
  // Pieces of an order whose refund is asked for do not count towards the doorsill, so the buyer's
  // next attempt stays at waiting.
  const order = store.orders.create({
    ...store.orders.find(purchase.order_id)!,
    status: orderStatus.refundAsked,
  })
  store.chainPurchases.create({ ...purchase, order_id: order.ID, chain_id, user_id: buyer.id, pieces: 1 })
  await decide(buyer, waiting)
  expect(application.status).toBe(waiting)
  // Now the one piece counts. The shop has to refuse once more, because asking again is open from
  // refused only; this time it leads straight to accepted.
  order.status = orderStatus.refundRefused
  await decide(shop, refused)
  await decide(buyer, waiting)
  expect(application.status).toBe(accepted)
  expect(store.chainKeys.all().some(row => row.user_id === buyer.id && row.chain_id === chain_id)).toBe(true)
})

test('an item that was taken off a chain and put back shows what it pays now', async () => {
  // The place must still exist, as its ID is sent below and an earlier test has removed one.
  const { chain_key_id: ID, order_id } = store.chainEarnings
    .all()
    .find(row => row.chain_id === chain_id && store.chainKeys.find(row.chain_key_id))!
  const { SkuID } = store.orders.find(order_id)!
  const former = store.chainSkus.all().find(({ sku_id }) => sku_id === SkuID)!
  store.chainSkus.create({ ...former, first_proportion: 1 })
  // An offer is the first row of its specification that is not off, so the new row counts only
  // once the former is off.
  former.is_off = 1
  const shop = await mall.as('owner05')
  const { Data } = await shop('GET', '/market/user/getChainOrderSkuList', { ID, pageSize: 1000 })
  expect(Data.ids.map((sale: ChainSale) => sale.first_proportion)).toContain(1)
})
