/*
 * Plays what follows a purchase through the browser: shipping, tracing, rating, returning and
 * refunding, against a mall whose store the tests can read and change. A test takes a record from
 * `mall.store`, works the pages by their Chinese labels, and then looks at the store for what that
 * has done. An `order` fetched early is the live record, so later steps on a page show up in it
 * without fetching it again. Plain comparisons with the store look once and don't wait, so a new
 * address, a message or a poll has to come before them.
 */
import type { Page } from '@playwright/test'
import { readFile } from 'node:fs/promises'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'
import type { Mall } from '../mall/mall'
import { type OrderState, orderStatus, stateOf } from '../src/features/order/records'
import { expect, test } from './mall'
import { knowNoKeys, loseAnswer, refuse } from './network'
import { decide, goPay } from './payment'
import { button } from './phone'

const picture = 'public/static/video/act.jpg'
/**
 * The route lives in the hash, so going from one of these addresses to another doesn't load the
 * document anew. Where a test needs a fresh start, it reloads or goes by `about:blank` first.
 */
const details = (ID: number, type = '') => `/#/pages/shop/order/orderdetails?orderid=${ID}&type=${type}`

/** An order of buyer01 at owner01's shop. */
const orderIn = (mall: Mall, state: OrderState) =>
  mall.store.orders
    .all()
    .find(({ status, supplier_id, is_serve }) => status === orderStatus[state] && !supplier_id && !is_serve)!

/**
 * The wait for the chooser starts before the tap and is awaited after it; the other way round the
 * event could pass unheard and the test would hang. `file` may be a path or, as for the waybill, a
 * file made in memory.
 */
async function choosePicture(page: Page, name: string, file: Parameters<Page['setInputFiles']>[1] = picture) {
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name }).click()
  await (await chooser).setFiles(file)
}

/**
 * `force` skips Playwright's checks that the radio can be hit, so a star counts even when
 * something drawn over its input would take the tap.
 */
const star = (page: Page, name: string, count: number) =>
  page
    .getByRole('radiogroup', { name })
    .getByRole('radio', { name: `${count}星` })
    .check({ force: true })

/**
 * Names match by part unless `exact` is set, so the option is matched whole to keep a longer one
 * from being taken. The choice counts only once 确定 is tapped.
 */
async function pick(page: Page, field: string, option: string) {
  await page.getByRole('button', { name: field }).click()
  const sheet = page.getByRole('dialog', { name: field })
  await sheet.getByRole('button', { name: option, exact: true }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
}

/**
 * Gives the three marks different values on purpose: 5 for the description, 3 for the delivery, 4
 * for the service. Stored as '5,3,4', they would betray two marks that had changed places.
 */
async function fillRating(page: Page) {
  await star(page, '描述相符', 5)
  await page.getByRole('radio', { name: '好评' }).check()
  await page.getByRole('textbox').fill('又脆又甜')
  await star(page, '物流服务', 3)
  await star(page, '服务态度', 4)
  await choosePicture(page, '上传图片')
}

/** Orders and pays goods of a shop's own, or such as somebody supplies to it. */
async function buy(page: Page, mall: Mall, supplier: number) {
  // `supplier` is 0 for goods of the shop's own. The shop is 301 in both cases, so the two runs
  // differ in who ships and not in who sells.
  const item = mall.store.goods
    .all()
    .find(
      ({ ShopID, supplierID, status, isOnSale, service }) =>
        ShopID === 301 && supplierID === supplier && status === 2 && isOnSale && Number(service),
    )!
  await page.goto(`/#/pages/goods/goods?id=${item.ID}`)
  await page.getByRole('button', { name: /直接购买/ }).click()
  await page.getByRole('button', { name: /^立即支付/ }).click()
  await decide(await goPay(page), /^支付 ¥/)
  // Paying ends before the store is sure to show it, hence the poll. The newest order is taken for
  // the one just made, so nothing else may order in the same mall meanwhile.
  await expect.poll(() => mall.store.orders.all().at(-1)).toMatchObject({ GoodsID: item.ID, status: 1 })
  return mall.store.orders.all().at(-1)!
}

// Each address ends in '?' or '&', so that `tbIndex=2` can be put straight behind it. The number
// is the `supplierID` that `buy` looks for, and its being 0 or not decides below who must have
// shipped and who is told.
for (const [seller, supplier, list] of [
  ['owner01', 0, '/#/pages/shop/order/ordermanagement?'],
  ['supplier01', 7, '/#/pages/moreshop/orderlist?supplierid=1&suppliershopid=301&'],
] as const) {
  test(`goods of ${seller} are bought, shipped, traced, rated and sent back, and the money returns`, async ({
    phoneOf,
    mall,
    passTime,
  }) => {
    // Buyer and seller each have a page of their own and stay signed in side by side, so the test
    // can switch between them without signing anybody out.
    const [customer, shop] = [await phoneOf('buyer01'), await phoneOf(seller)]
    const order = await buy(customer, mall, supplier)
    // The buyer's row is found by the name of the goods and may match several orders, of which the
    // first is taken. The seller's rows are found by the order number instead.
    const row = (page: Page) => page.locator('.order-row', { hasText: order.GoodsName }).first()
    const tap = (page: Page, name: string) => row(page).getByRole('button', { name }).click()
    const sure = (page: Page) => page.getByRole('dialog').getByRole('button', { name: '确认' }).click()

    await shop.goto(`${list}tbIndex=2`)
    await shop
      .locator('.order-row', { hasText: order.order_id })
      .getByRole('button', { name: '发货' })
      .click()
    await pick(shop, '发货方式', '快递')
    // Sent too early on purpose: without a carrier the form must complain and stay open, so that
    // the same form can then be completed.
    await button(shop, '发货').click()
    await expect(shop.getByRole('alert')).toHaveText('请选择快递')
    await shop.getByRole('button', { name: '物流公司' }).click()
    await shop.getByRole('button', { name: '顺丰速运' }).first().click()
    await shop.getByLabel('物流运单号').fill(' SF778001 ')
    await button(shop, '发货').click()
    // Matches the list of either seller, `ordermanagement` or `orderlist`. Being back there shows
    // that the shipping went through, which the comparison below, looking only once, depends on.
    await expect(shop).toHaveURL(/list|management/)
    // The number was typed with blanks around it and must be stored without them. Goods of the
    // shop's own are shipped by type 2 and shop 301, supplied ones by type 1 and supplier 7.
    expect(order).toMatchObject({
      status: orderStatus.shipped,
      deliver_company: 'SF',
      deliver_express_numbers: 'SF778001',
      ...(supplier
        ? { deliver_user_type: 1, deliver_user_id: supplier }
        : { deliver_user_type: 2, deliver_user_id: 301 }),
    })
    // The buyer hears of it, and so does the shop when another ships for it.
    const told = () =>
      mall.store.serviceNotices
        .all()
        .filter(({ payload }) => payload.includes(`"orderId":${order.ID},"orderStatus":2`))
        .map(({ userType }) => userType)
    // Sorted because the notices may come in any order. Two of type 1 are expected in both runs,
    // and two more of type 2 when a supplier ships. The exact list also fails on a notice sent
    // twice.
    await expect.poll(() => told().toSorted()).toEqual(supplier ? [1, 1, 2, 2] : [1, 1])

    await customer.goto('/#/pages/user/order_list/order_list?tbIndex=3')
    await tap(customer, '查看物流')
    await expect(customer.getByRole('dialog', { name: '物流信息' })).toContainText('顺丰速运 SF778001')
    await expect(customer.getByRole('dialog').getByRole('listitem').first()).toContainText('快递员已揽收')
    await button(customer, '关闭').click()
    await tap(customer, '确认收货')
    await sure(customer)
    await customer.getByRole('tab', { name: '待评价' }).click()
    await tap(customer, '评价')
    await fillRating(customer)
    await button(customer, '发布').click()
    await expect(customer).toHaveURL(/order_list/)
    expect(mall.store.comments.all().at(-1)).toMatchObject({
      order_id: order.ID,
      content: '又脆又甜',
      evaluation_grade: 3,
      Service_evaluation: '5,3,4',
      img_url: expect.stringContaining('/img/'),
    })

    await customer.getByRole('tab', { name: '已完成' }).click()
    await tap(customer, '申请退货')
    await button(customer, '退货').click()
    await pick(customer, '申请原因', '价格变化')
    await choosePicture(customer, '上传图片')
    await button(customer, '提交').click()
    await sure(customer)
    await expect(customer).toHaveURL(/order_list/)
    expect(order).toMatchObject({
      return_change_reason: '价格变化',
      describe_imgs: expect.stringContaining('/img/'),
    })

    // A locator looks afresh at each use, so this one follows the order from tab to tab while its
    // state changes.
    const asked = shop.locator('.order-row', { hasText: order.order_id })
    await shop.getByRole('tab', { name: '退货' }).click()
    await asked.getByRole('button', { name: '售后进度' }).click()
    await shop.getByRole('radio', { name: '通过' }).first().check()
    await button(shop, '退货审核提交').click()
    await sure(shop)
    await shop.getByRole('tab', { name: '处理中' }).click()
    await asked.locator('.order-goods').click()
    await button(shop, '退货物品收货').click()
    await sure(shop)
    // The seller's receipt of the goods is what makes the refund. Waiting for it here matters, as
    // moving the time on before it exists would not bring it to its end.
    await expect.poll(() => mall.store.refunds.all().at(-1)?.order_id).toBe(order.ID)

    passTime(60_000)
    // 退款 is also a part of 退款结果, the tab tapped next, so it has to match exactly.
    await customer.getByRole('tab', { name: '退款', exact: true }).click()
    await customer.getByRole('tab', { name: '退款结果' }).click()
    await row(customer).locator('.order-goods').click()
    await expect(customer.getByText('退款成功', { exact: true })).toBeVisible()
  })
}

test('a waybill is read off its bars', async ({ page, signIn, mall }) => {
  // The writer is given its WebAssembly from the installed package, so that it need not fetch it
  // over the network, and `fireImmediately` has it ready before the first barcode is drawn.
  const wasmBinary = (await readFile('node_modules/zxing-wasm/dist/writer/zxing_writer.wasm')).buffer
  await prepareZXingModule({ overrides: { wasmBinary: wasmBinary as ArrayBuffer }, fireImmediately: true })
  const { image } = await writeBarcode('YT8800123456789', { format: 'Code128', scale: 3 })
  const buffer = Buffer.from(await image!.arrayBuffer())

  await signIn('owner01')
  await page.goto(`/#/pages/shop/order/delivergoods?orderid=${orderIn(mall, 'paid').ID}`)
  await pick(page, '发货方式', '快递')
  await button(page, '扫描条形码').click()
  await button(page, '确定').click()
  // The picture never touches the disk: the bytes just drawn go to the chooser under a name and a
  // type. The field must then hold the very text that was encoded.
  await choosePicture(page, '从相册选择', { name: 'waybill.png', mimeType: 'image/png', buffer })
  await expect(page.getByLabel('物流运单号')).toHaveValue('YT8800123456789')
})

// `tries` is both how many answers get lost and how many `createComment` requests are expected in
// the end: 2 where the server knows keys, as a repeated request can do no harm there, and 1
// elsewhere.
for (const [server, tries] of [
  ['a server that knows idempotency keys', 2],
  ['any other', 1],
] as const)
  test(`a rating that fails stays on its page, and the next try sends only what is missing: at ${server}`, async ({
    page,
    signIn,
    mall,
    asked,
  }) => {
    if (tries === 1) await knowNoKeys(page)
    const order = orderIn(mall, 'received')
    const times = (name: string) => asked.filter(path => path.endsWith(`/${name}`)).length
    await signIn('buyer01')
    await page.goto(`/#/pages/user/comment/publish?orderid=${order.ID}`)
    await fillRating(page)

    await refuse(page, '/createComment', '服务繁忙')
    await button(page, '发布').click()
    await expect(page.getByRole('alert')).toHaveText('服务繁忙')
    // The first tap was refused, so nothing was stored. Now the review does reach the mall and
    // only the answer is lost, which the page can't tell from a failure; the third tap has to find
    // out.
    await loseAnswer(page, '/createComment', tries)
    await button(page, '发布').click()
    await expect(page.getByRole('alert')).toHaveText('发布出错，请重试')
    await expect(page.getByRole('textbox')).toHaveValue('又脆又甜')
    await button(page, '发布').click()
    await expect(page.getByRole('alert')).toHaveText('发布成功')

    // Three taps, yet one upload and one change of status: what has succeeded is not sent again.
    // The refused request isn't among those counted.
    expect([times('uploads'), times('updateOrderStatus'), times('createComment')]).toEqual([1, 1, tries])
    expect(mall.store.comments.all().filter(({ order_id }) => order_id === order.ID)).toHaveLength(1)
  })

test('an order is rated by its buyer alone, and once', async ({ page, signIn, mall, asked }) => {
  const order = mall.store.orders.update(orderIn(mall, 'received').ID, {
    status: orderStatus.done,
    supplier_id: 7,
  })!
  // An existing review is moved to this order, which makes it a rated one without going through
  // the form.
  mall.store.comments.update(mall.store.comments.all()[0].ID, { order_id: order.ID, good_id: order.GoodsID })
  for (const [who, text] of [
    ['owner01', '当前用户不是买家'],
    ['supplier01', '订单不存在'],
    ['buyer01', '该订单已评价'],
  ]) {
    await signIn(who)
    await page.goto(`/#/pages/user/comment/publish?orderid=${order.ID}`)
    // From the second round on the address is already open, and going to it again loads nothing.
    // The reload makes the page start under the account that has just signed in.
    await page.reload()
    await expect(page.getByText(text)).toBeVisible()
    await expect(button(page, '发布')).toBeHidden()
  }

  // A review that can't be looked for may be there.
  await refuse(page, '/findCommentList', '服务繁忙', 2)
  // The two refusals are spent one after the other: the first on loading, where the form shows
  // nevertheless, the second on the first tap, which must then not publish. The second tap gets a
  // true answer and finds the review.
  await page.reload()
  await fillRating(page)
  await button(page, '发布').click()
  await expect(page.getByRole('alert')).toHaveText('查询评价失败，请重试')
  await button(page, '发布').click()
  await expect(page.getByText('该订单已评价')).toBeVisible()
  expect(asked.filter(path => path.endsWith('/createComment'))).toEqual([])
})

test('nothing changes without a payment to give back; a refund that WeChat refused is asked for again', async ({
  page,
  signIn,
  mall,
}) => {
  const order = orderIn(mall, 'refundAsked')
  // Has to be found before its `order_ids` are emptied, as afterwards nothing links it to the
  // order. The same object gets the link back further down.
  const payment = mall.store.payments.all().find(({ order_ids }) => order_ids.includes(order.ID))!
  payment.order_ids = []
  // Stops short of any dialog, because two different ones follow: first the message that no
  // payment was found, later the question whether to go ahead.
  async function agree() {
    await page.getByRole('radio', { name: '审核通过' }).check()
    await button(page, '退款审核提交').click()
  }
  await signIn('owner01')
  await page.goto(details(order.ID, 'refund'))
  await agree()
  await expect(page.getByRole('dialog')).toContainText('并未找到订单相关支付记录')
  await button(page, '确定').click()
  expect(stateOf(order)).toBe('refundAsked')

  payment.order_ids = [order.ID]
  await refuse(page, '/wechatRequestRefund', '基本账户余额不足')
  await agree()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('dialog')).toContainText('退款申请失败(基本账户余额不足)')
  await button(page, '确定').click()

  // Leaving the app altogether makes the next address a full load, so the button to ask again
  // comes from the stored state and not from what the page remembered.
  await page.goto('about:blank')
  await page.goto(details(order.ID))
  await button(page, '重新申请退款').click()
  await expect(page.getByText('退款处理中')).toBeVisible()
  expect(mall.store.refunds.all().at(-1)).toMatchObject({ order_id: order.ID })
})

test('a refund that went wrong is asked for again, by who looks after orders', async ({
  page,
  signIn,
  mall,
}) => {
  const order = orderIn(mall, 'refundFailed')
  // With role '3' for all assistants, staff02 lacks the right whichever record is theirs. The
  // refusal must leave the order as it was, since the owner still needs the same button.
  for (const member of mall.store.assistants.all()) member.role = '3'
  await signIn('staff02')
  await page.goto(details(order.ID))
  await button(page, '重新申请退款').click()
  await expect(page.getByRole('alert')).toHaveText('员工权限不足')

  await signIn('owner01')
  await page.reload()
  await button(page, '重新申请退款').click()
  await expect(page.getByRole('heading', { name: '退款中' })).toBeVisible()
  await expect(page.getByText('退款处理中')).toBeVisible()
  expect(stateOf(order)).toBe('refunding')
})

test('an order of the mini-program is shipped and paid back by way of its own merchant', async ({
  page,
  signIn,
  mall,
}) => {
  const order = mall.store.orders.all().find(({ is_x }) => is_x)!
  await signIn('owner01')
  await page.goto(`/#/pages/shop/order/delivergoods?orderid=${order.ID}`)
  await pick(page, '发货方式', '当面交易')
  // The wait is set up before the tap, or a quick answer could be missed. The response also leads
  // to its request, whose body is looked at below.
  const told = page.waitForResponse(/uploadShippingInfo/)
  await button(page, '发货').click()
  const shipping = await told
  expect(await shipping.json()).toMatchObject({ code: 0 })
  expect(JSON.parse(shipping.request().postData()!)).toMatchObject({
    app_id: expect.any(String),
    logistics_type: 4,
    payer: { openid: order.wx_openid },
  })

  // The order has just been shipped; it is put straight into the state of an asked refund to spare
  // the buyer's part.
  mall.store.orders.update(order.ID, { status: orderStatus.refundAsked, refundDesc: '拍错了规格' })
  await page.goto(details(order.ID))
  await expect(page.getByText('小程序支付')).toBeVisible()
  await page.getByRole('radio', { name: '审核通过' }).check()
  await button(page, '退款审核提交').click()
  // Submitting only opens the question; the request goes out on 确认, so it is early enough to start
  // waiting here.
  const asked = page.waitForResponse(/wechatRequestRefundX/)
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  const refund = await asked
  expect(await refund.json()).toMatchObject({ code: 0 })
  // What sets this refund apart is a field that must be absent: the body may not name a
  // `sub_mchid`.
  expect(JSON.parse(refund.request().postData()!)).not.toHaveProperty('sub_mchid')
})
