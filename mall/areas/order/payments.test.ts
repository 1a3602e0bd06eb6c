/*
 * Follows orders from payment to their end: paid, sent, exchanged, refunded or handed over. Each
 * test starts a new mall, places orders through the API and reads the mall's own records to see
 * what became of them. Time is moved by setting mall.time.ahead, but nothing happens by that
 * alone: what has become due is done at the next request. So tests that wait move the clock, ask
 * for something, and look at the state after that.
 */
import type { Order } from './tables'
// @vitest-environment node
import { afterEach, beforeEach, expect, test } from 'vitest'
import { orderStatus, stateOf } from '../../../src/features/order/records'
import { type Person, testMall } from '../../asking'

let mall: ReturnType<typeof testMall>
let buyer: Person
let owner: Person
// Buyer and owner belong to the mall of the test, so they have to sign in again after each new
// one.
beforeEach(async () => {
  mall = testMall()
  buyer = await mall.as('buyer01')
  owner = await mall.as('owner01')
})
afterEach(() => mall.close())

const hour = 3_600_000
const day = 24 * hour

/** A new order of the buyer's, in the mall's own record. */
async function order(shop = 301, total = 1): Promise<Order> {
  const { store } = mall
  // Service goods are left out because their orders must be dispatched before they can be sent.
  const fits = ({ ShopID, status, isOnSale, is_serve }: ReturnType<typeof store.goods.all>[number]) =>
    ShopID === shop && status === 2 && isOnSale && !is_serve
  const goods = store.goods.all().filter(fits)
  // More than five in stock, so that a test can order several pieces.
  const sku = store.skus
    .all()
    .find(({ goodsID, Stock }) => goods.some(({ ID }) => ID === goodsID) && Stock > 5)!
  const { data } = await buyer('POST', '/api/order/createOrder', {
    GoodsID: sku.goodsID,
    SkuID: sku.ID,
    total,
    address_id: 1,
  })
  // Answers the stored record instead of the reply, so that later changes show in it without
  // another request.
  return store.orders.find(data.ID)!
}

/**
 * The payment carries the number of the first order, and attach names all that it covers: orders
 * 41 and 42 give "41,42".
 */
const prepare = (orders: Order[], total: number, asking = buyer) =>
  asking('POST', '/api/payment_form/wechatTransactionsH5', {
    out_trade_no: orders[0].order_id,
    attach: orders.map(({ ID }) => ID).join(','),
    sub_mchid: `1600000${orders[0].ShopID}`,
    amount: { total, currency: 'CNY' },
  })

/** Opens the payment application and decides there. */
async function decide(prepared: Awaited<ReturnType<typeof prepare>>, result: 'paid' | 'failed') {
  // The payment is known to the outside application by the prepay_id in the link, so the decision
  // can be made for an older payment too.
  const prepay_id = new URL(prepared.data.resp.h5_url).searchParams.get('prepay_id')
  await mall.inject({ method: 'POST', url: '/outside/pay', payload: { prepay_id, result } })
}
const costs = (orders: Order[]) => orders.reduce((sum, { totalFee }) => sum + totalFee, 0)
/**
 * Answers the first record, or undefined as long as the payment waits for the payer.
 */
const paymentOf = async ({ order_id }: Order, asking = buyer) =>
  (await asking('GET', '/api/payment_order/getPaymentOrderWeChatList', { out_trade_no: order_id })).data
    ?.list?.[0]

test('a joint payment covers each of its orders, and takes their exact sum once', async () => {
  const orders = [await order(), await order(301, 2)]
  // One unit too little, the price of just one of the two orders, and nothing at all.
  for (const wrong of [costs(orders) - 1, orders[0].totalFee, 0])
    expect((await prepare(orders, wrong)).msg).toBe('支付金额与订单金额不符')

  // Both payments are prepared before either is paid, as when the buyer opens the payment page
  // twice.
  const [first, second] = [await prepare(orders, costs(orders)), await prepare(orders, costs(orders))]
  expect(await paymentOf(orders[0])).toBeUndefined()
  await decide(first, 'paid')
  // By now the orders are paid, so this second payment must be closed instead of taking the sum
  // again.
  await decide(second, 'paid')
  expect(orders.map(stateOf)).toEqual(['paid', 'paid'])
  for (const paid of orders) {
    expect(await paymentOf(paid)).toMatchObject({
      out_trade_no: paid.order_id,
      trade_state: 'SUCCESS',
      total: paid.totalFee,
    })
  }
  expect(mall.store.payments.all().at(-1)!.trade_state).toBe('CLOSED')
  // Paid orders can't be prepared for payment once more.
  expect((await prepare(orders, costs(orders))).code).not.toBe(0)
})

test('a failed payment can be tried again', async () => {
  const one = await order()
  // The failed try leaves a record but no change of state, so the order can still be paid.
  await decide(await prepare([one], one.totalFee), 'failed')
  expect(await paymentOf(one)).toMatchObject({ trade_state: 'PAYERROR' })
  expect(stateOf(one)).toBe('unpaid')
  await decide(await prepare([one], one.totalFee), 'paid')
  // The successful try has to win over the failed one before it.
  expect(await paymentOf(one)).toMatchObject({ trade_state: 'SUCCESS' })
})

test('nobody pays for another, for two shops at once, or nothing for what costs something', async () => {
  const [one, elsewhere] = [await order(), await order(308)]
  const stranger = await mall.as('buyer02')
  expect((await prepare([one], one.totalFee, stranger)).code).not.toBe(0)
  // The shop's owner may see the order, but can't pay for it either.
  expect((await prepare([one], one.totalFee, owner)).code).not.toBe(0)
  expect((await prepare([one, elsewhere], costs([one, elsewhere]))).msg).toBe('不同店铺的订单请分别支付')

  // This route settles an order without the payment application, and so is meant for orders that
  // cost nothing.
  const settle = (asking: Person) => asking('POST', `/api/payment_notify/callbackForNoWeChat?ID=${one.ID}`)
  expect((await settle(buyer)).code).not.toBe(0)
  // A reduction as high as the price, with no freight, brings the single piece down to 0. Now the
  // same request by the buyer is accepted, while a stranger's is still refused.
  Object.assign(one, { denomination: one.price, freight: 0 })
  expect((await settle(stranger)).code).not.toBe(0)
  expect((await settle(buyer)).code).toBe(0)
  expect(stateOf(one)).toBe('paid')
  // Settling it again is answered as success, since the first answer may have been lost.
  expect((await settle(buyer)).code).toBe(0)
})

test('an unpaid order ends after a day and gives everything back; its payment takes no money', async () => {
  const one = await order()
  const sku = mall.store.skus.find(one.SkuID)!
  // Read after the order was placed, so its pieces are already missing here.
  const left = sku.Stock
  const late = await prepare([one], one.totalFee)
  // A second past the day after which an unpaid order is cancelled.
  mall.time.ahead = day + 1000
  // This request makes the mall cancel the order before it answers.
  const { data } = await buyer('GET', '/api/order/findOrder', { ID: one.ID })
  expect(stateOf(data.reorder)).toBe('cancelled')
  expect(sku.Stock).toBe(left + one.total)
  // The payment was prepared in time but is decided too late: it is closed and doesn't revive the
  // order.
  await decide(late, 'paid')
  expect(stateOf(one)).toBe('cancelled')
  expect(await paymentOf(one)).toMatchObject({ trade_state: 'CLOSED' })
})

test('a parcel travels, is signed for and counts as received a day later', async () => {
  const one = await order()
  await decide(await prepare([one], one.totalFee), 'paid')
  const shipment = { deliver_method: 2, deliver_company: 'ZTO', deliver_express_numbers: '7788' }
  await owner('PUT', '/api/order/updateOrderStatus', { ID: one.ID, status: 2, ...shipment })
  // The mall notes by itself who sent the parcel, here shop 301.
  expect(one).toMatchObject({ ...shipment, deliver_user_type: 2, deliver_user_id: 301 })

  const traces = async () =>
    (await buyer('POST', '/api/logistics/kdnHandler', { RequestType: '8001', OrderCode: one.order_id })).data
  const first = await traces()
  // The parcel is signed for two days after it was sent, and has not yet been at the buyer's for
  // another day. So the traces are complete while the order is still only shipped.
  mall.time.ahead = 2 * day + hour
  expect((await traces()).Traces.length).toBeGreaterThan(first.Traces.length)
  expect((await traces()).State).toBe('3')
  expect(stateOf(one)).toBe('shipped')
  // Set from the start of the test, not added to the two days above.
  mall.time.ahead = 3 * day + hour
  // Any request will do to let the time take effect; the answer isn't needed.
  await traces()
  expect(one).toMatchObject({ status: orderStatus.received, is_auto_receive: true })
  // It was so before anybody asked.
  expect(Date.parse(one.receive_time)).toBe(Date.parse(one.deliver_time) + 3 * day)
})

test('an exchange is over a week after the shop has agreed', async () => {
  const one = await order()
  const status = orderStatus.exchangeAsked
  // Puts the order straight into this state, without paying and sending it first.
  mall.store.orders.update(one.ID, { status, return_change_reason: '商品破损' })
  await owner('PUT', '/api/order/updateOrderStatus', { ID: one.ID, status: orderStatus.exchanging })
  const later = async (days: number) => {
    // Adds up over the calls: 6 days, then 7.1, with the week ending in between.
    mall.time.ahead += days * day
    // By then the buyer has to sign in again.
    await (
      await mall.as('buyer01')
    )('GET', '/api/order/findOrder', { ID: one.ID })
    return stateOf(one)
  }
  expect(await later(6)).toBe('exchanging')
  expect(await later(1.1)).toBe('exchanged')
})

test('a refund needs a payment, returns what was charged, and ends a moment later', async () => {
  const one = await order()
  await decide(await prepare([one], one.totalFee), 'paid')
  const change = (asking: Person, status: number, more = {}) =>
    asking('PUT', '/api/order/updateOrderStatus', { ID: one.ID, status, ...more })
  const ask = () => change(buyer, orderStatus.refundAsked, { refundDesc: '拍错了' })
  // The same request without a reason, which must be refused before the order changes.
  expect((await change(buyer, orderStatus.refundAsked)).msg).toBe('请输入退款原因')
  await ask()
  await change(owner, orderStatus.refundRefused, { return_change_fail_reason: '已打包' })
  // A refused refund may be asked for again, and the rest of the test goes on from there.
  expect((await ask()).code).toBe(0)

  const payment = mall.store.payments.all().at(-1)!
  // Spoils the payment for a moment to show that a refund without one is refused and leaves the
  // order in its state.
  payment.trade_state = 'PAYERROR'
  expect((await change(owner, orderStatus.refunding)).msg).toBe('未找到订单相关支付记录')
  expect(stateOf(one)).toBe('refundAsked')
  payment.trade_state = 'SUCCESS'

  // The answer may be lost: granting it twice pays it back once.
  await change(owner, orderStatus.refunding)
  await change(owner, orderStatus.refunding)
  const refund = (amount: number) =>
    owner('POST', '/api/payment_form/wechatRequestRefund', {
      out_trade_no: one.order_id,
      amount: { refund: amount, total: one.totalFee },
    })
  // One unit less and one more: just the exact sum that was paid is accepted.
  for (const wrong of [one.totalFee - 1, one.totalFee + 1])
    expect((await refund(wrong)).msg).toBe('退款金额与支付金额不符')
  // The refund already runs from the shop's consent, so this request answers with that one, still
  // without a success time.
  expect((await refund(one.totalFee)).data).toMatchObject({
    amount_refund: one.totalFee,
    status: 'PROCESSING',
  })
  // A refund takes 3000 milliseconds, so it has ended by now.
  mall.time.ahead = 4000
  await buyer('GET', '/api/order/findOrder', { ID: one.ID })
  expect(stateOf(one)).toBe('refunded')
  const refunds = mall.store.refunds.all().filter(({ order_id }) => order_id === one.ID)
  // One entry means that the repeated consent made no second refund. Its time equals the order's
  // refundTime because both are written from the moment at which the refund was due to end, not
  // from the time of the request.
  expect(refunds.map(({ success_time }) => success_time)).toEqual([one.refundTime])
  expect(await paymentOf(one)).toMatchObject({ trade_state: 'REFUND' })
})

test('a service is dispatched to staff of the shop and confirmed by both sides', async () => {
  const staff = await mall.as('staff01')
  // A service from the seed that is paid but not yet given to anybody.
  const service = mall.store.orders.all().find(({ is_serve, status }) => is_serve === 1 && status === 1)!
  const dispatch = (dispatch_id: number) =>
    owner('PUT', '/api/order/updateDispatchOrderStatus', { ID: service.ID, dispatch_id })
  const confirm = (asking: Person, order_confirmation_status: number) =>
    asking('PUT', '/api/order/updateOrderConfirmationStatus', { ID: service.ID, order_confirmation_status })

  const ship = { ID: service.ID, status: 2, deliver_method: 1 }
  expect((await owner('PUT', '/api/order/updateOrderStatus', ship)).msg).toBe('服务订单需要先派单')
  expect((await dispatch(999)).msg).toBe('没有选择分配员工')
  expect((await dispatch(staff.id)).code).toBe(0)
  // The buyer confirms first with 1, then the staff member with 2; the other way round is refused.
  expect((await confirm(staff, 2)).msg).toBe('请等待客户先确认')
  // Even the shop's owner can't confirm in place of the person who was sent.
  expect((await confirm(owner, 2)).msg).toBe('权限不足')
  expect((await confirm(buyer, 1)).code).toBe(0)
  expect((await confirm(staff, 2)).code).toBe(0)
  // The second confirmation also ends the waiting, so nobody has to mark the order as received.
  expect(stateOf(service)).toBe('received')
})

test('an order is handed over for its code alone', async () => {
  const waiting = mall.store.orders.all().find(({ way, status }) => way === 1 && status === orderStatus.paid)!
  const release = (code: string) => owner('DELETE', '/api/order/deleteOrderCode', { id: waiting.ID, code })
  // An empty code must not pass, even before the buyer has asked for one.
  expect((await release('')).msg).toBe('取货码不符')
  const { code } = (await buyer('POST', '/api/order/createOrderCode', { id: waiting.ID })).data
  await buyer('PUT', '/api/order/updateOrderStatus', { ID: waiting.ID, status: orderStatus.toPickUp })
  expect((await release('000000')).msg).toBe('取货码不符')
  const end = () => owner('PUT', '/api/order/updateOrderStatus', { ID: waiting.ID, status: orderStatus.done })
  // The buyer knows the right code but may not release the order themselves.
  expect((await buyer('DELETE', '/api/order/deleteOrderCode', { id: waiting.ID, code })).msg).toBe('权限不足')
  expect((await end()).msg).toBe('请输入取货码')
  expect((await release(code)).code).toBe(0)
  // The right code alone doesn't change the state. It opens the way for the request to end the
  // order, which was refused just before.
  expect(stateOf(waiting)).toBe('toPickUp')
  await end()
  expect(stateOf(waiting)).toBe('done')
})

test('everybody sees the orders of their own side, and their counts', async () => {
  const { store } = mall
  const listed = async (asking: Person, query = {}): Promise<Order[]> =>
    (await asking('GET', '/api/order/getOrderList', query)).data.list
  expect(await listed(await mall.as('buyer02'))).toEqual([])
  const supplied = await listed(await mall.as('supplier01'))
  expect(supplied.length).toBeGreaterThan(20)
  // The supplier sees the orders that they supply and no others of the shops.
  expect(supplied.every(({ supplier_id }) => supplier_id === 7)).toBe(true)

  // Staff with the service role alone see only the orders that they are sent to.
  store.assistants.update(6, { role: '4', role_status: 4 })
  const server = await mall.as('staff02')
  expect(await listed(server)).toEqual([])
  // Sends the staff member with ID 6 to a single service, which then is the one order in their
  // list.
  store.orders.all().find(({ is_serve }) => is_serve === 1)!.dispatch_id = 6
  expect(await listed(server)).toHaveLength(1)

  const { sum_count } = (await buyer('GET', '/api/order/getOrderQuantity', { userID: buyer.id })).data
  // The count and the list use the same class, so both include paid orders whose refund was
  // refused.
  expect(sum_count.WaitSent).toBe((await listed(buyer, { userID: buyer.id, classify: 2 })).length)
})

test('a notice reaches the other side of its order, whoever it names', async () => {
  const one = await order()
  // The recipients named here are wrong on purpose; the mall must find the right one from the
  // order.
  const tell = (asking: Person) =>
    asking('POST', '/mq/user/updateConversationByUserAndType', {
      type: 3,
      subType: 1,
      payload: JSON.stringify({ orderId: one.ID, orderStatus: 0 }),
      userId: 999,
      otherUserId: 999,
    })
  const last = () => mall.store.serviceNotices.all().at(-1)
  expect((await tell(buyer)).ErrorCode).toBe(0)
  // From the buyer it goes to the shop, and from the owner, below, to the buyer.
  expect(last()).toMatchObject({ userType: 2, userId: 301, m_sub_type: 1 })
  expect((await tell(owner)).ErrorCode).toBe(0)
  expect(last()).toMatchObject({ userType: 1, userId: buyer.id })
  // Somebody who has no part in the order can't send a notice about it.
  expect((await tell(await mall.as('buyer02'))).ErrorCode).not.toBe(0)
})
