/*
 * Takes orders through refunds, shipping, pick-up, services and reviews, as buyer and shop see
 * them. A test picks an order in a given state from the mall's store, acts on one or more phones,
 * and compares the screen with that same record, which the mall goes on changing. Many tests
 * change the order behind an open page, or hold back an answer, to see that the page catches up.
 * Such a hold must be in place before the step that sends the request, and is let go by calling
 * what it returned.
 */
import type { Page } from '@playwright/test'
import type { Mall } from '../mall/mall'
import { type OrderState, orderStatus } from '../src/features/order/records'
import { expect, test } from './mall'
import { delayAnswer, loseAnswer, loseRequest } from './network'
import { button, openOnTop } from './phone'

const lists = {
  buyer: '/#/pages/user/order_list/order_list',
  shop: '/#/pages/shop/order/ordermanagement',
  supplier: '/#/pages/moreshop/orderlist?supplierid=1&suppliershopid=301',
}
/**
 * These addresses begin with "/#" for page.goto. openOnTop takes the path alone, which is why
 * later tests pass details.slice(2).
 */
const details = '/#/pages/shop/order/orderdetails'

const toast = (page: Page) => page.getByRole('alert')
const rows = (page: Page) => page.locator('.order-row')
/**
 * Clicks and does not wait for the outcome, so the caller has to expect a toast, a state or a
 * missing dialog before it goes on.
 */
const sure = (page: Page) => page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
/**
 * Returns the first match as the store's own record and not a copy, so an expectation on it later
 * sees what the mall has done since. Unless another supplier is asked for, it takes orders whose
 * supplier_id is 0. The mall's data must hold such an order, or the test fails on undefined.
 */
const inState = ({ store }: Mall, state: OrderState, supplier = 0) =>
  store.orders.all().find(order => order.status === orderStatus[state] && order.supplier_id === supplier)!

test('a buyer finds an order, asks for its money, is refused, and the shop ships after all', async ({
  page,
  mall,
  signIn,
}) => {
  const order = inState(mall, 'paid')
  await signIn('buyer01')
  await page.goto(lists.buyer)
  await page.getByRole('tab', { name: '待发货' }).click()
  await expect(rows(page).first()).toContainText('等待商家发货')
  await page.getByRole('button', { name: /^搜索订单/ }).click()
  await page.getByLabel('搜索内容').fill(order.order_id)
  await button(page, '搜索').click()
  // With the list narrowed to a single row, the refund button that follows is unambiguous.
  await expect(rows(page)).toHaveCount(1)

  await button(page, '申请退款').click()
  const reason = page.getByPlaceholder('必填,请输入退款原因')
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('请输入退款原因')
  await reason.fill('拍错了规格')
  // Both losses must be used up by the one tap that follows; otherwise they would spoil a later
  // step. The sheet has to stay open with its text, so that the buyer can simply tap again.
  await loseRequest(page, '/updateOrderStatus', 2)
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('申请退款出错')
  await expect(reason).toHaveValue('拍错了规格')
  await loseAnswer(page, '/updateOrderStatus', 2)
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('申请退款出错')
  // By now the mall has already recorded the refund request, though the phone was told of an
  // error. The repeated tap must be answered as a success, not refused because the order has left
  // the paid state.
  await button(page, '确定').click()
  await expect(toast(page)).toHaveText('申请退款成功')
  // The list still shows the tab of orders waiting for shipment, and this one has just left it.
  await expect(page.getByText('暂无数据')).toBeVisible()
  expect(order).toMatchObject({ status: orderStatus.refundAsked, refundDesc: '拍错了规格' })

  await signIn('owner01')
  await page.goto(`${lists.shop}?tbIndex=6`)
  // Going to an address that differs only after the "#" does not load the document again. The
  // reload starts the app anew for the user who has just signed in.
  await page.reload()
  await rows(page).filter({ hasText: order.order_id }).getByRole('button', { name: '退款审核' }).click()
  await button(page, '退款审核提交').click()
  await expect(toast(page)).toHaveText('请选择审核意见')
  await page.getByLabel('审核拒绝通过').check()
  await page.getByLabel('拒绝原因').fill('已经打包')
  await button(page, '退款审核提交').click()
  await sure(page)
  await expect(toast(page)).toHaveText('更新成功')
  await expect(page).toHaveURL(/ordermanagement/)
  await page.getByRole('tab', { name: '拒绝' }).click()
  const refused = rows(page).filter({ hasText: order.order_id })
  await expect(refused).toContainText('退款申请未通过')
  // A refused refund does not end the order: the shop can still ship it from the tab of refusals.
  await refused.getByRole('button', { name: '发货' }).click()
  await expect(page).toHaveURL(/delivergoods\?orderid=/)
})

/**
 * Fills in the sheet and stops short of sending it, so that a test can let something happen to the
 * order between filling and shipping.
 */
async function fillShipment(page: Page, ID: number, method: string) {
  await page.goto(`/#/pages/shop/order/delivergoods?orderid=${ID}`)
  await page.getByRole('button', { name: '发货方式' }).click()
  await page.getByRole('dialog').getByRole('button', { name: method }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
}

test('who ships what its buyer no longer wants hears why, and sees the order as it is', async ({
  mall,
  phoneOf,
}) => {
  const order = inState(mall, 'paid')
  const shop = await phoneOf('owner01')
  await fillShipment(shop, order.ID, '无需快递')
  // Written straight into the store, so the open shipping page still believes that the order is
  // paid and learns otherwise from the mall's refusal.
  mall.store.orders.update(order.ID, { status: orderStatus.refundAsked })
  await button(shop, '发货').click()
  await expect(toast(shop)).toHaveText('当前订单状态不能进行该操作')
  await expect(shop.getByText('退款审核中')).toBeVisible()
})

test('a list that is being read while its order changes shows the change', async ({ page, signIn }) => {
  await signIn('buyer01')
  await page.goto(lists.buyer)
  await page.getByRole('tab', { name: '待收货' }).click()
  const receive = rows(page).getByRole('button', { name: '确认收货' })
  await expect(receive).toHaveCount(2)
  // With another page on top, going back makes the list read its orders again. That reading is the
  // one held back, which is why the delay is set up before goBack.
  await openOnTop(page, '/pages/protocol/privacy/privacy')
  const arrive = await delayAnswer(page, '/order/getOrderList')
  await page.goBack()
  // The mall has answered the held request from the state before this click, so that answer still
  // lists two orders to receive. The count falls to one here and must stay at one when the old
  // answer arrives.
  await receive.first().click()
  await sure(page)
  await expect(receive).toHaveCount(1)
  // Waiting begins before the release; otherwise the response could pass unnoticed and the test
  // would hang.
  const late = page.waitForResponse(/getOrderList/)
  arrive()
  await late
  await expect(receive).toHaveCount(1)
})

test('who leaves an order while it is worked on is not called back, and finds it changed below', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  await page.goto(`${lists.buyer}?tbIndex=3`)
  const parcel = rows(page).filter({ hasText: inState(mall, 'shipped').GoodsName })
  await parcel.getByRole('button', { name: '确认收货' }).waitFor()
  await openOnTop(page, `${details.slice(2)}?orderid=${inState(mall, 'shipped').ID}`)
  await button(page, '确认收货').click()
  // Holds the work on the order at the point where it reads the order again. While it is held, the
  // list below has been renewed and still shows the parcel; once released, the work ends and the
  // parcel leaves the list, although the details page is gone.
  const arrive = await delayAnswer(page, '/order/findOrder')
  await sure(page)
  const renewed = page.waitForResponse(/getOrderList/)
  await page.goBack()
  await renewed
  await expect(parcel).toHaveCount(1)
  arrive()
  await expect(parcel).toHaveCount(0)

  await page.getByRole('tab', { name: '待评价' }).click()
  // The return first asks about the invoice, and the busy sign stays while that is open. When the
  // answer comes, the user is already on another page: the sign must go, and the address must
  // still end in "privacy", without a jump to the return form.
  const answer = await delayAnswer(page, '/getInvoiceheaderProcessByOrderId')
  await button(page, '申请退货').first().click()
  await expect(page.getByRole('status')).toBeVisible()
  await openOnTop(page, '/pages/protocol/privacy/privacy')
  answer()
  await expect(page.getByRole('status')).toHaveCount(0)
  await expect(page).toHaveURL(/privacy$/)
})

test('of two who ship one order, the second hears that it is on its way', async ({ mall, phoneOf }) => {
  const order = inState(mall, 'paid')
  const [shop, colleague] = [await phoneOf('owner01'), await phoneOf('staff02')]
  await fillShipment(shop, order.ID, '当面交易')
  // Both sheets are filled before either is sent, so the colleague's page does not know of the
  // first shipment.
  await fillShipment(colleague, order.ID, '无需快递')
  await button(shop, '发货').click()
  await expect(toast(shop)).toHaveText('发货成功')
  await button(colleague, '发货').click()
  await expect(toast(colleague)).toHaveText('该订单已发货')
  await button(colleague, '查看订单').click()
  await expect(colleague.getByRole('heading', { name: '已发货' })).toBeVisible()
  // The refused shipment carried another method, which must not overwrite the one recorded first.
  expect(order.deliver_method).toBe(1)
})

test('a sheet over an order that has changed says why it is refused, and goes', async ({ mall, phoneOf }) => {
  const order = inState(mall, 'paid')
  const customer = await phoneOf('buyer01')
  await customer.goto(`${details}?orderid=${order.ID}`)
  await button(customer, '申请退款').click()
  await customer.getByPlaceholder('必填,请输入退款原因').fill('拍错了规格')
  // The sheet was opened for a paid order and is sent for a shipped one. After the refusal, the
  // page beneath must have read the order again, since it now offers to confirm receipt.
  mall.store.orders.update(order.ID, {
    status: orderStatus.shipped,
    deliver_time: new Date().toISOString(),
  })
  await button(customer, '确定').click()
  await expect(toast(customer)).toHaveText('当前订单状态不能进行该操作')
  await expect(customer.getByRole('dialog')).toHaveCount(0)
  await expect(button(customer, '确认收货')).toBeVisible()
})

test('the details of an order show what it is now, whatever they were opened for', async ({
  mall,
  phoneOf,
}) => {
  const order = inState(mall, 'refundAsked')
  const [customer, shop] = [await phoneOf('buyer01'), await phoneOf('owner01')]
  await customer.goto(`${details}?orderid=${order.ID}&type=refund`)
  await shop.goto(`${details}?orderid=${order.ID}&type=refund`)
  const title = (page: Page, text: string) =>
    expect(page.getByRole('heading', { level: 1, name: text })).toBeVisible()
  /** It changes while its reader looks at something else. */
  async function become(page: Page, state: OrderState) {
    await title(page, '退款详情')
    await openOnTop(page, '/pages/tabBar/home/home')
    await expect(page).toHaveURL(/home$/)
    mall.store.orders.update(order.ID, { status: orderStatus[state], deliver_time: new Date().toISOString() })
    await page.goBack()
  }
  const reason = customer.getByPlaceholder('必填,请输入退款原因')
  await become(customer, 'refundRefused')
  await button(customer, '申请退款').click()
  await reason.fill('拍错了规格')
  await button(customer, '确定').click()
  await expect(button(customer, '申请退款')).toBeHidden()
  // The request just sent has moved the order on, so it is put back to refused for a second round.
  await become(customer, 'refundRefused')
  await button(customer, '申请退款').click()
  // A reason that has been sent is not offered again, unlike one whose sending failed, which stays
  // in the sheet.
  await expect(reason).toHaveValue('')
  await customer.getByRole('button', { name: '关闭' }).click()
  await become(customer, 'shipped')
  await expect(button(customer, '确认收货')).toBeVisible()
  // The address still says type=refund, but a shipped order is titled as an ordinary one: the
  // state decides, not the address.
  await title(customer, '订单详情')

  // Somebody has granted the refund, and WeChat never heard of it.
  await become(shop, 'refunding')
  await button(shop, '重新申请退款').click()
  await expect(shop.getByText('退款处理中')).toBeVisible()
})

test('a list that was left open tells how late it is now', async ({ page, mall, signIn }) => {
  const order = inState(mall, 'paid')
  Object.assign(order, { paidTime: new Date().toISOString(), latest_time: 24 })
  await signIn('owner01')
  // The page's clock has to be replaced before the app loads, so that the app reads the replaced
  // one from its start.
  await page.clock.install()
  await page.goto(`${lists.shop}?tbIndex=2`)
  const row = rows(page).filter({ hasText: order.order_id })
  await expect(row).toContainText('距保证发货时间')
  await openOnTop(page, `${details.slice(2)}?orderid=${order.ID}`)
  await expect(page.getByRole('heading', { name: '等待发货' })).toBeVisible()
  // 25 × 3,600,000 ms is 25 hours, which takes the page past the deadline of an order paid just
  // now. Setting the time fires no timers by itself, so the list has to reckon anew when it is
  // shown again.
  await page.clock.setSystemTime(Date.now() + 25 * 3_600_000)
  await page.goBack()
  await expect(row).toContainText('已超时未发货')
})

test('what is done without a review can still be reviewed by its buyer', async ({ page, mall, signIn }) => {
  const order = inState(mall, 'received')
  // Moves the order straight to its end, past the step at which a buyer would have reviewed it.
  mall.store.orders.update(order.ID, { status: orderStatus.done })
  await signIn('buyer01')
  await page.goto(`${details}?orderid=${order.ID}`)
  await button(page, '追评').click()
  await button(page, '去评价').click()
  await expect(button(page, '发布')).toBeVisible()
})

test('goods are handed over for the code that only their buyer knows', async ({ page, mall, signIn }) => {
  const order = inState(mall, 'toPickUp')
  await signIn('buyer01')
  await page.goto(`${lists.buyer}?tbIndex=3`)
  const waiting = rows(page).filter({ hasText: '待自提' })
  await expect(waiting.first()).toContainText(`取货码:${order.code}`)

  // Whatever else they may do, everybody in the shop hands goods over.
  for (const member of mall.store.assistants.all()) member.role = '3'
  await signIn('staff02')
  await page.goto(`${lists.shop}?tbIndex=3`)
  await page.reload()
  const row = rows(page).filter({ hasText: order.order_id })
  await expect(row).toContainText('待取货')
  // The code is the buyer's proof, so the shop's list must not show it anywhere; staff have to ask
  // for it.
  await expect(page.getByText(order.code!)).toHaveCount(0)
  await row.getByRole('button', { name: '自提出库' }).click()
  await page.getByLabel('取货码').fill('000000')
  await button(page, '出库').click()
  await expect(toast(page)).toHaveText('取货码不符')
  await page.getByLabel('取货码').fill(order.code!)
  // Once the code is used up, the order ends even if the sheet is closed meanwhile.
  const arrive = await delayAnswer(page, '/deleteOrderCode')
  await button(page, '出库').click()
  // Asks the mall's record, not the screen: the mall has carried out the request while its answer
  // is held back. From here on the code cannot be used again, so the rest must be finished without
  // the sheet.
  await expect.poll(() => order.is_code_used).toBe(true)
  // Back closes the sheet and leaves the list in place, where the toast and the vanished row are
  // checked next.
  await page.goBack()
  await expect(page.getByRole('dialog')).toBeHidden()
  arrive()
  await expect(toast(page)).toHaveText('出库成功')
  await expect(row).toHaveCount(0)
  expect(order.status).toBe(orderStatus.done)
})

test('nothing of an order is shown to somebody else', async ({ page, mall, signIn }) => {
  const order = inState(mall, 'unpaid')
  // Buyer 5 and owner 5 are two people.
  for (const [who, sides, address, text] of [
    ['buyer01', { userID: 6, ShopID: 301 }, details, '订单不属于该用户'],
    ['buyer01', { userID: 6, ShopID: 301 }, '/#/pages/pay/payment/payment', '订单不属于该用户'],
    ['owner01', { userID: 5, ShopID: 302 }, details, '订单不属于该店铺'],
  ] as const) {
    // The same order changes hands in each round, and the update overwrites both sides, so no
    // round depends on what the one before left behind.
    mall.store.orders.update(order.ID, sides)
    await signIn(who)
    await page.goto(`${address}?orderid=${order.ID}`)
    // Rounds may differ from each other only after the "#", so the reload makes sure that nothing
    // read for the previous round is still on the screen.
    await page.reload()
    await expect(page.getByText(text)).toBeVisible()
    // The message alone is not enough: neither the goods nor a button to act on the order may
    // appear beside it.
    await expect(page.getByText(order.GoodsName)).toHaveCount(0)
    await expect(button(page, '取消订单')).toHaveCount(0)
  }
})

test('the shop sends somebody to a service; it is done when both sides say so', async ({ mall, phoneOf }) => {
  // inState does not look at is_serve, so a service order is searched for here.
  const order = mall.store.orders
    .all()
    .find(({ is_serve, status }) => is_serve && status === orderStatus.paid)!
  const [customer, shop, worker] = [
    await phoneOf('buyer01'),
    await phoneOf('owner01'),
    await phoneOf('staff01'),
  ]
  await shop.goto(`${lists.shop}?tbIndex=2`)
  await rows(shop).filter({ hasText: order.order_id }).getByRole('button', { name: '发货' }).click()
  await button(shop, '派单').click()
  await button(shop, '发货').click()
  // Choosing to send somebody without saying whom is refused, and the sheet stays open for the
  // choice.
  await expect(toast(shop)).toHaveText('没有选择分配员工')
  await button(shop, '选择').first().click()
  await button(shop, '发货').click()
  await sure(shop)
  await expect(shop.getByRole('dialog')).toHaveCount(0)
  await expect(shop.locator('details', { hasText: '分派服务人员' })).toContainText('沈青')

  for (const person of [customer, worker]) {
    await person.goto(`${details}?orderid=${order.ID}`)
    await button(person, '确认服务完成').click()
    await sure(person)
    await expect(toast(person)).toHaveText('确认服务成功')
  }
  // Customer and worker confirm one after the other, and the state is read after both. It must
  // have become received and not gone further.
  expect(order.status).toBe(orderStatus.received)
})
