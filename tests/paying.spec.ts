/*
 * Takes orders through payment, cancellation and the result pages, including what happens when
 * requests, answers or the provider's news go missing. `orderFrom` puts an order straight into the
 * mall, `openPayment` shows it, and `goPay` with `decide` acts out the visit to the payment
 * application. The order it returns is the mall's live record, so tests change it to stage a
 * situation and read it again with `stateOf`. A recurring case is money that the provider has but
 * the mall has not heard of: `preparePayment` plus a changed `trade_state` creates it, and
 * `markPaid` ends it. Changes of that kind are made after the page has loaded, so that it acts on
 * stale knowledge.
 */
import type { Page } from '@playwright/test'
import type { Mall } from '../mall/mall'
import { markPaid, preparePayment } from '../mall/areas/order/payments'
import { placeOrder } from '../mall/areas/order/place'
import { orderStatus, type PaymentRecord, stateOf } from '../src/features/order/records'
import { expect, test } from './mall'
import { loseAnswer, loseRequest, refuse } from './network'
import { decide, goPay } from './payment'
import { button, openOnTop } from './phone'

/**
 * Several orders share one payment page; their ids go into the address separated by commas, such
 * as `orderid=7,8`.
 */
const openPayment = (page: Page, ...ids: number[]) =>
  page.goto(`/#/pages/pay/payment/payment?orderid=${ids.join(',')}`)
const toast = (page: Page) => page.getByRole('alert')
const paidPage = /\/pages\/pay\/success\/success/

/** A new order of buyer01 over 12.50. */
function orderFrom(mall: Mall, shop: number, more = {}) {
  const { store } = mall
  // Only goods that can really be ordered qualify: on sale, with status 2, and no services.
  const items = store.goods
    .all()
    .filter(
      ({ ShopID, status, isOnSale, is_serve }) => ShopID === shop && status === 2 && isOnSale && !is_serve,
    )
  // More than 5 in stock leaves room for tests that order twice from the same shop. If nothing
  // matches, the `!` lets the failure surface on the next line.
  const sku = store.skus
    .all()
    .find(({ goodsID, Stock }) => Stock > 5 && items.some(({ ID }) => ID === goodsID))!
  // Prices are in hundredths, so 1250 is 12.50. Freight is set to zero to make the order's total
  // equal the price, which the amounts expected in the tests rely on.
  sku.price = 1250
  store.goods.update(sku.goodsID, { freight: 0 })
  const buyer = { id: 5, user: mall.people.of[1].find(5)! } as Parameters<typeof placeOrder>[1]
  // `more` is spread last, so a test can add fields or replace the defaults given here.
  return placeOrder(mall, buyer, { SkuID: sku.ID, GoodsID: sku.goodsID, total: 1, address_id: 1, ...more })
}

// The default `page` belongs to buyer01 throughout, the owner of the orders made by `orderFrom`. A
// shop owner needs a phone of its own from `phoneOf`.
test.beforeEach(({ signIn }) => signIn('buyer01'))

/** A provider that says how a payment stands, and nothing else. */
const sayStateAlone = (page: Page) =>
  page.route('**/getPaymentOrderWeChatList?*', async route => {
    // The real answer is fetched and each record is cut down to its `trade_state`. Amounts and
    // order numbers are gone, so the page has to get them elsewhere.
    const { data } = await (await route.fetch()).json()
    const list = data.list.map(({ trade_state }: PaymentRecord) => ({ trade_state }))
    await route.fulfill({ json: { code: 0, data: { list } } })
  })

test('orders of two shops are paid one after the other, with the address and notes chosen here', async ({
  page,
  mall,
}) => {
  const [fruit, clothes] = [orderFrom(mall, 301), orderFrom(mall, 308)]
  await sayStateAlone(page)
  await openPayment(page, fruit.ID, clothes.ID)
  await expect(page.getByText('这些商品来自2家店铺')).toBeVisible()

  // The address is chosen for the whole page, while the note is entered within the region of one
  // shop.
  await page.getByRole('button', { name: /小满/ }).click()
  await page.getByRole('button', { name: /南山路18号/ }).click()
  await page.getByRole('region', { name: '果然鲜生' }).getByRole('button', { name: '编辑' }).click()
  await page.getByRole('dialog').getByRole('textbox').fill(' 放门口 ')
  await button(page, '确定').click()
  await decide(await goPay(page), '支付 ¥12.50')

  await expect(toast(page)).toHaveText('支付成功，请继续支付下一笔')
  await expect(page.getByRole('region', { name: '果然鲜生' })).toContainText('已完成')
  // The first payment must settle the first shop's order only. Its chosen address and the trimmed
  // note must be on the record by then.
  expect([fruit, clothes].map(stateOf)).toEqual(['paid', 'unpaid'])
  expect(fruit).toMatchObject({ buyer_comments: '放门口', address: expect.stringContaining('南山路18号') })

  await decide(await goPay(page), '支付 ¥12.50')
  await expect(page).toHaveURL(paidPage)
  // The result covers both payments: 12.50 + 12.50 = 25.00.
  await expect(page.getByText('支付金额:25.00元')).toBeVisible()
  expect(stateOf(clothes)).toBe('paid')
})

test('who leaves the payment or fails in it sees that, and pays once in the end', async ({ page, mall }) => {
  const order = orderFrom(mall, 301)
  // However long the payment application takes, it was opened just now.
  await page.clock.setFixedTime(Date.now())
  await sayStateAlone(page)
  await openPayment(page, order.ID)
  await decide(await goPay(page), '离开')
  await expect(toast(page)).toHaveText('暂未找到支付结果或取消支付')
  // The clock stands still, so this tap counts as falling within ten seconds of the one before.
  await button(page, '立即支付').click()
  await expect(toast(page)).toHaveText('点击过于频繁(按钮点击间隔为十秒)')

  // With the time fixed, waiting would never lift the ten-second limit. Payment is possible again
  // after the reload.
  await page.reload()
  await decide(await goPay(page), '支付失败')
  await expect(page.getByText('支付失败', { exact: true })).toBeVisible()
  const application = await goPay(page)
  // Reloaded in the middle, the page still knows that a payment is under way.
  await page.reload()
  await expect(page.getByText('查询支付结果，请稍候')).toBeVisible()
  await decide(application, /^支付 ¥/)
  await expect(page).toHaveURL(paidPage)
  // Counted over the whole store: after three visits to the payment application, just one payment
  // may still be open.
  expect(mall.store.payments.all().filter(({ trade_state }) => trade_state === 'NOTPAY')).toHaveLength(1)
  expect(stateOf(order)).toBe('paid')
})

test('an order is paid with the address that it has, even one that has left the address book', async ({
  page,
  mall,
}) => {
  const order = orderFrom(mall, 301, { buyer_comments: '放门口' })
  const { ID, address_id, mobile, realName, address } = order
  // The order carries its own copy of name, phone and address. With the entry gone from the
  // address book, that copy is the only place from which the page can take them.
  mall.store.addresses.delete(address_id)
  await openPayment(page, ID)
  await button(page, '编辑').click()
  await page.getByRole('dialog').getByRole('textbox').fill('')
  await button(page, '确定').click()
  // Listening has to begin before the payment, because the request is sent on the way to the
  // provider.
  const saved = page.waitForRequest(/updateOrderStatusAndProcess/)
  await decide(await goPay(page), /^支付 ¥/)
  // `toEqual` tolerates no further key, so the emptied note must be absent from this body. The
  // order is nevertheless expected to end up with an empty note.
  expect((await saved).postDataJSON()).toEqual({ ID, status: 0, address_id, mobile, realName, address })
  await expect(page).toHaveURL(paidPage)
  expect(order).toMatchObject({ address, buyer_comments: '' })
})

test('money that has arrived unseen is not asked for again, and no order is set back to unpaid', async ({
  page,
  mall,
  asked,
}) => {
  const [order, second] = [orderFrom(mall, 301), orderFrom(mall, 301)]
  await sayStateAlone(page)
  await openPayment(page, order.ID, second.ID)
  // The page must have loaded the orders as unpaid before the money arrives; otherwise the tap
  // would not test stale knowledge.
  await expect(button(page, '立即支付')).toBeVisible()
  // The provider has it, and has not told the mall yet.
  const payment = preparePayment(mall, [order, second], order.totalFee + second.totalFee)
  Object.assign(payment, { trade_state: 'SUCCESS', success_time: new Date().toISOString() })
  // Makes it an order for pick-up, which the pick-up code expected further down depends on.
  order.way = 1
  await button(page, '立即支付').click()
  await expect(page).toHaveURL(paidPage)
  await expect(page.getByText('订单支付成功')).toBeVisible()
  // The provider's records are cut down to their state here, so the 25.00 has to come from the two
  // orders and not from the payment.
  await expect(page.getByText('支付金额:25.00元')).toBeVisible()
  // The prepared payment has to remain the only one for this order, which shows that the tap did
  // not start another.
  expect(mall.store.payments.all().filter(({ order_ids }) => order_ids.includes(order.ID))).toEqual([payment])
  // The code for picking it up comes by itself once the mall knows.
  markPaid(mall, order)
  await expect(page.getByText(/取货码: \d{6}/)).toBeVisible()

  // Paid under the number of another order, of which the provider says nothing here.
  const other = orderFrom(mall, 301)
  await openPayment(page, other.ID)
  await expect(button(page, '立即支付')).toBeVisible()
  // Changed behind the back of the loaded page. With no payment to be found, the order's own
  // status has to stop the tap and lead to the order's details.
  other.status = orderStatus.paid
  await button(page, '立即支付').click()
  await expect(page).toHaveURL(/orderdetails/)
  // That request carries `status: 0` when a payment begins. Sent for an order that has been paid,
  // it could set it back to unpaid, so it must not occur at all.
  expect(asked.filter(path => path.endsWith('/updateOrderStatusAndProcess'))).toEqual([])
})

test('a connection that is lost after the payment leaves no doubt and takes no second one', async ({
  page,
  mall,
}) => {
  const order = orderFrom(mall, 301)
  await openPayment(page, order.ID)
  const application = await goPay(page)
  // Set only once the payment application is open, so the losses hit the question about the result
  // and not the start. Both sources are cut off, order and payment list, which leaves the page
  // unable to tell.
  await loseRequest(page, '/findOrder', 2)
  await loseRequest(page, '/getPaymentOrderWeChatList', 2)
  await decide(application, /^支付 ¥/)
  await expect(page.getByText('如果已经付款，请不要重复支付')).toBeVisible()
  // While the result is unknown, the only way on is to ask again; a pay button would invite a
  // second payment.
  await expect(button(page, '立即支付')).toBeHidden()
  await button(page, '重新查询').click()
  await expect(page).toHaveURL(paidPage)
  await expect(page.getByText('支付金额:12.50元')).toBeVisible()
  expect(stateOf(order)).toBe('paid')
})

test('a page that the phone has closed while its payer was paying leads on once it can be read', async ({
  page,
  mall,
}) => {
  await openPayment(page, orderFrom(mall, 301).ID)
  const application = await goPay(page)
  // The reload wipes the page's memory and the order cannot be read either. The payment is
  // completed in that state, and the retry has to find the way to the result by itself.
  await loseRequest(page, '/findOrder', 2)
  await page.reload()
  await expect(button(page, '点此重试')).toBeVisible()
  await decide(application, /^支付 ¥/)
  await button(page, '点此重试').click()
  await expect(page).toHaveURL(paidPage)
})

test('a browser that opens nothing by itself does so at a tap; what is paid already is not paid again', async ({
  page,
  mall,
}) => {
  const order = orderFrom(mall, 301)
  // Only `pay_status` is set, while `status` stays as it was. The page still offers the button,
  // but the tap must end in a message and create no payment.
  order.pay_status = '1'
  await openPayment(page, order.ID)
  await button(page, '立即支付').click()
  await expect(toast(page)).toContainText('订单已支付')
  expect(mall.store.payments.all().some(({ order_ids }) => order_ids.includes(order.ID))).toBe(false)

  order.pay_status = ''
  await page.reload()
  await page.evaluate(() => {
    const { open } = window
    // Blocks one window: the first call puts the real `open` back and returns null, as a blocked
    // popup does. It has to be installed after the reload, which would discard it.
    window.open = () => ((window.open = open), null)
  })
  await button(page, '立即支付').click()
  await decide(await goPay(page, '打开支付页面'), /^支付 ¥/)
  await expect(page).toHaveURL(paidPage)
})

test('what points and a coupon have paid in full is settled, whatever becomes of the answer', async ({
  page,
  mall,
}) => {
  const order = orderFrom(mall, 308)
  // 1000 + 250 = 1250, exactly the price, so nothing is left to pay and the result page shows 0.
  Object.assign(order, { denomination: 1000, integral_number: 250 })
  await openPayment(page, order.ID)
  // If the address cannot be saved, the order must not be settled either: the toast passes on the
  // mall's message and the state stays unpaid.
  await refuse(page, '/updateOrderStatusAndProcess', '繁忙')
  await button(page, '立即支付').click()
  await expect(toast(page)).toHaveText('更新订单状态和地址失败(繁忙)')
  expect(stateOf(order)).toBe('unpaid')

  // Here the request arrives and only its answer is lost. The mall's own state is polled first,
  // then the page has to reach the result although it was never told.
  await loseAnswer(page, '/callbackForNoWeChat', 2)
  await button(page, '立即支付').click()
  await expect.poll(() => stateOf(order)).toBe('paid')
  await expect(page).toHaveURL(paidPage)
  await expect(page.getByText('支付金额:0元')).toBeVisible()
})

test('cancelled orders give their goods back and tell the shop', async ({ page, mall }) => {
  const order = orderFrom(mall, 301)
  // Read after the order was placed, so the piece it took is already missing from this number.
  const { Stock } = mall.store.skus.find(order.SkuID)!
  // Opening the home page first gives the payment page something beneath it, and cancelling has to
  // lead back there.
  await page.goto('/')
  await openOnTop(page, `/pages/pay/payment/payment?orderid=${order.ID}`)
  // The first attempt gets through to the mall but looks like a failure to the buyer, who tries
  // again. The second must succeed, and the stock may rise by 1 in total, not by 1 for each
  // attempt.
  await loseAnswer(page, '/updateOrderStatus', 2)
  await button(page, '取消订单').click()
  await button(page, '确定').click()
  await expect(page.getByRole('alert')).toHaveText('取消订单出错')
  await button(page, '取消订单').click()
  await button(page, '确定').click()
  await expect(page).toHaveURL(/home\/home$/)
  expect(stateOf(order)).toBe('cancelled')
  expect(mall.store.skus.find(order.SkuID)!.Stock).toBe(Stock + 1)
  await expect
    .poll(() => mall.store.serviceNotices.all().at(-1)?.payload)
    .toContain('"message":"买家取消订单"')
})

test('what is paid by now is not cancelled any more', async ({ page, mall, asked, phoneOf }) => {
  // The two sides word the confirmation differently, 确认 for the shop and 确定 for the buyer, so the
  // label is passed in.
  const cancel = async (phone: Page, answer: string) => {
    await button(phone, '取消订单').click()
    await button(phone, answer).click()
  }
  const [order, other] = [orderFrom(mall, 301), orderFrom(mall, 301)]
  await openPayment(page, order.ID, other.ID)
  await expect(button(page, '取消订单')).toBeVisible()
  const shop = await phoneOf('owner01')
  await shop.goto(`/#/pages/shop/order/orderdetails?orderid=${other.ID}`)
  await expect(shop.getByRole('heading', { name: '等待用户付款' })).toBeVisible()

  // The provider has the money, and has not told the mall yet.
  const payment = preparePayment(mall, [order, other], order.totalFee + other.totalFee)
  Object.assign(payment, { trade_state: 'SUCCESS', success_time: new Date().toISOString() })
  await cancel(shop, '确认')
  await expect(toast(shop)).toHaveText('订单已支付，不能取消')
  await sayStateAlone(page)
  await cancel(page, '确定')
  await expect(page).toHaveURL(paidPage)

  // The shop's page still offers to cancel from before. After the refusal it has to show the
  // order's new state without being reloaded.
  markPaid(mall, other)
  await cancel(shop, '确认')
  await expect(toast(shop)).toHaveText('当前订单状态不能进行该操作')
  await expect(shop.getByRole('heading', { name: '等待发货' })).toBeVisible()
  // Both sides have to find out before asking to cancel. Because of `endsWith`, the longer
  // `/updateOrderStatusAndProcess` does not count here.
  expect(asked.filter(path => path.endsWith('/updateOrderStatus'))).toEqual([])
})

test('a result is never believed from an address, and a picked-up order gets its code', async ({
  page,
  mall,
}) => {
  const order = orderFrom(mall, 301)
  // The amount in the address is a bare claim; the page must go by the order, which is unpaid.
  await page.goto(`/#/pages/pay/success/success?amount=1&orderid=${order.ID}`)
  await expect(page.getByText('还没有收到付款')).toBeVisible()
  await expect(page.getByText('订单支付成功')).toBeHidden()

  Object.assign(order, { way: 1, status: 1, pay_status: '1' })
  await loseRequest(page, '/createOrderCode', 2)
  // Waiting for the failure starts before the tap. Only when the code request has been lost is the
  // order request made to fail too, so the page has to get over both by itself and show the code
  // without another tap.
  const lost = page.waitForEvent('requestfailed')
  await button(page, '重新查询').click()
  await lost
  await loseRequest(page, '/findOrder', 2)
  await expect(page.getByText(/取货码: \d{6}/)).toBeVisible()
  await expect.poll(() => stateOf(order)).toBe('toPickUp')

  // Coming back to the page asks for the result again, without a tap.
  const late = orderFrom(mall, 301)
  await page.goto(`/#/pages/pay/success/success?orderid=${late.ID}`)
  await expect(page.getByText('还没有收到付款')).toBeVisible()
  await openOnTop(page, '/pages/user/order_list/order_list')
  await expect(page.getByRole('tab', { name: '待付款' })).toBeVisible()
  // Nothing but its state says that a free order is paid.
  late.status = orderStatus.paid
  await page.goBack()
  await expect(page.getByText('订单支付成功')).toBeVisible()

  // A buyer who closed the payment page before its result finds the pick-up code on the order.
  const other = orderFrom(mall, 301)
  Object.assign(other, { way: 1, status: 1, pay_status: '1' })
  await page.goto(`/#/pages/shop/order/orderdetails?orderid=${other.ID}`)
  await expect(page.getByText(/取货码 \d{6}/)).toBeVisible()
})

test('inside the page of the payment provider the result leads out by messages', async ({ page, mall }) => {
  const order = orderFrom(mall, 301)
  Object.assign(order, { status: 1, pay_status: '1' })
  await page.route('**/getSimpleOrderList?*', route =>
    route.fulfill({ json: { code: 0, data: { list: [{ ID: order.ID }] } } }),
  )
  // Stands in for the provider's page: it frames the app and collects its messages. They are
  // parsed because the app sends them as JSON strings.
  await page.route('**/provider', route =>
    route.fulfill({
      contentType: 'text/html',
      body: `<script>messages = []; onmessage = ({ data }) => messages.push(JSON.parse(data))</script>
        <iframe width="390" height="600" src="/#/pages/pay/success/payCallback?out_trade_no=${order.order_id}"></iframe>`,
    }),
  )
  await page.goto('/provider')
  const frame = page.frameLocator('iframe')
  await expect(frame.getByText('您的订单支付完成')).toBeVisible()
  await frame.getByRole('button', { name: '跳转订单详情' }).click()
  // The list must match exactly and in order: first the announcement that the frame is ready, then
  // the jump to the order.
  await expect
    .poll(() => page.evaluate('messages'))
    .toEqual([
      { action: 'onIframeReady', displayStyle: 'SHOW_CUSTOM_PAGE' },
      {
        action: 'jumpOut',
        jumpOutUrl: expect.stringMatching(`/#/pages/shop/order/orderdetails\\?orderid=${order.ID}$`),
      },
    ])

  const lapsed = { code: 7, msg: '授权已过期', data: { reload: true } }
  await page.route('**/findOrder?*', route => route.fulfill({ json: lapsed }))
  // Installed before the reload so that the page's timers run on this clock. Moving it on by two
  // seconds shows that an answer asking for a reload does not take the notice away.
  await page.clock.install()
  await page.reload()
  await expect(frame.getByText('支付结果请以订单状态为准')).toBeVisible()
  await page.clock.runFor(2000)
  await expect(frame.getByText('支付结果请以订单状态为准')).toBeVisible()
})

test("on another site's page, where the app knows no user, the result still leads to the order", async ({
  page,
  mall,
  baseURL,
}) => {
  const order = orderFrom(mall, 301)
  // This build takes its own site for the provider's.
  await page.addInitScript(() => {
    // Runs in each frame before the app's own code. The outer page is left alone; in the embedded
    // one `parent` is replaced by an object that posts to whatever origin surrounds it.
    const { parent } = window
    if (parent === window) return
    const postMessage = (message: string) => parent.postMessage(message, '*')
    Object.defineProperty(window, 'parent', { value: { postMessage } })
  })
  await page.clock.install()
  await page.goto(`${baseURL!.replace('127.0.0.1', 'localhost')}/operator`)
  await page.setContent(`
    <script>messages = []; onmessage = ({ data }) => messages.push(JSON.parse(data))</script>
    <iframe width="390" height="600"
      src="${baseURL}/#/pages/pay/success/payCallback?out_trade_no=${order.order_id}"></iframe>`)
  const frame = page.frameLocator('iframe')
  await expect(frame.getByText('支付结果请以订单状态为准')).toBeVisible()
  await page.clock.runFor(2000)
  await frame.getByRole('button', { name: '跳转订单列表' }).click()
  await frame.getByRole('button', { name: '跳转订单详情' }).click()
  // Messages without a `jumpOutUrl` yield an empty array and so vanish from the list. Two
  // addresses remain, in the order of the taps.
  const ways = () => page.evaluate<string[]>('messages.flatMap(({ jumpOutUrl }) => jumpOutUrl ?? [])')
  await expect.poll(ways).toHaveLength(2)
  const [list, details] = await ways()
  expect(list).toMatch(/order_list\/order_list$/)
  // Opened as a page of its own, outside the frame, the address has to lead to the order itself.
  await page.goto(details)
  await expect(page.getByText(order.order_id)).toBeVisible()
})

test('an amount is topped up', async ({ page }) => {
  await page.goto('/#/pages/user/deposit/deposit')
  // Three decimals are one too many. The fixed amount chosen next has to take the place of this
  // input, as the result shows 50.00.
  await page.getByLabel('自定义充值金额').fill('10.555')
  await button(page, '立即充值').click()
  await expect(toast(page)).toHaveText('最多只能输入两位小数哦~')
  await button(page, '50元').click()
  await button(page, '立即充值').click()
  await expect(page).toHaveURL(paidPage)
  await expect(page.getByText('支付金额:50.00元')).toBeVisible()
})
