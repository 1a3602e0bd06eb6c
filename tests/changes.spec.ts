/*
 * Drives the shop in a browser from the order sheet to payment while something changes underneath:
 * an address, a price, the freight, the session or the network. The tests tap as a buyer would,
 * change `mall.store` directly to play the other side, and then compare what the page says with
 * the orders that are really stored. Catches for requests and answers are set up before the tap
 * that causes them, because one set up later could miss its request. Order counts are compared
 * with a count taken at the start of the test. The tests at the end do the same for lists and
 * forms.
 */
import type { Page } from '@playwright/test'
import { claimCoupon } from '../mall/areas/coupon/coupons'
import { orderStatus } from '../src/features/order/records'
import { lineOf, openCart } from './cartLines'
import { expect, test } from './mall'
import { delayAnswer, knowNoKeys, loseAnswer, loseRequest, nextRequest } from './network'
import { decide, goPay } from './payment'
import { button, openOnTop } from './phone'

/** A hoodie at 138.90. */
const hoodie = 1024
const sheet = (page: Page) => page.getByRole('dialog', { name: '确认订单' })
/**
 * The sum is part of the button's name, so finding the button also checks the total.
 */
const pay = (page: Page, yuan: string) => button(page, `立即支付￥${yuan}`)
const toast = (page: Page) => page.getByRole('alert')
/**
 * Accepts any order number, since each run makes its own order.
 */
const paymentPage = /\/pages\/pay\/payment\/payment\?orderid=/

/**
 * Ends with the sheet open for one piece, which is why the tests start from a total of 138.90.
 */
async function openSheet(page: Page) {
  await page.goto(`/#/pages/goods/goods?id=${hoodie}`)
  await page.getByRole('button', { name: /直接购买/ }).click()
}

test.beforeEach(({ signIn }) => signIn('buyer01'))

test('a cancelled order gives its coupon and points back to the sheet that it came from', async ({
  page,
  mall,
}) => {
  claimCoupon(mall, 5, 7)
  await openSheet(page)
  // Runs twice with the same expectation. Coupon and points together take 19.00 off, 138.90 -
  // 119.90, and a second run can only reach that sum if the cancelled order has given both back.
  const choose = async () => {
    await sheet(page)
      .getByRole('button', { name: /^优惠券/ })
      .click()
    await page
      .getByRole('listitem')
      .filter({ hasText: '订单满 30 元' })
      .getByText('使用', { exact: true })
      .click()
    await sheet(page).getByRole('button', { name: /^积分/ }).click()
    await page.getByLabel('使用积分数量').fill('1500')
    await page.getByRole('dialog', { name: '积分' }).getByRole('button', { name: '完成' }).click()
    await expect(pay(page, '119.90')).toBeVisible()
  }
  await choose()
  await pay(page, '119.90').click()
  await expect(page).toHaveURL(paymentPage)
  await button(page, '取消订单').click()
  await button(page, '确定').click()
  // The full price shows that the sheet no longer applies the coupon or the points, so the second
  // run has to choose them afresh.
  await expect(pay(page, '138.90')).toBeVisible()
  await choose()
})

test('the parcel goes to the address that the payment page shows', async ({ page, mall }) => {
  const { addresses, orders } = mall.store
  // A function, not a value: it reads the newest order again at each call, so the later checks see
  // what the payment page has written in the meantime.
  const order = () => orders.all().at(-1)!
  const chosen = addresses.create({ ...addresses.find(1)!, address: '人民路1号', isDefault: false })
  await openSheet(page)
  await pay(page, '138.90').click()
  await expect(page).toHaveURL(paymentPage)

  // The buyer changes the address book after ordering: the order keeps the address it was made with.
  const shown = order().address
  addresses.update(1, { address: '新家路9号' })
  await page.getByRole('button', { name: /修改/ }).click()
  const address = page.getByRole('button', { name: /人民路1号/ })
  await expect(address).toBeVisible()
  // Listens before the tap, because the answer could arrive before a listener added afterwards.
  const addressesRead = page.waitForResponse(/getShop_AddressList/)
  await address.click()
  await addressesRead
  await expect(page.getByRole('button', { name: /人民路1号.*修改/ })).toBeVisible()
  // Deleted only after the page has read and shown the address. Earlier, the page would notice on
  // its own, and the tap on the pay button would no longer be what finds out.
  addresses.delete(chosen.ID)
  await button(page, '立即支付').click()
  await expect(toast(page)).toContainText('收货地址已被删除，请重新选择')
  // Neither choosing the address nor the refused payment may have written anything to the order.
  expect(order().address).toBe(shown)

  // The buyer corrects the address in the address book and goes back without choosing it again.
  await page.getByRole('button', { name: '暂无收货地址' }).click()
  await page.getByRole('button', { name: /^编辑/ }).first().click()
  await page.getByLabel('详细地址').fill('新家路10号')
  await button(page, '保存地址').click()
  // Waits until the list shows the saved text; going back sooner could overtake the saving.
  await expect(page.getByRole('listitem').filter({ hasText: '新家路10号' })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('button', { name: /新家路10号.*修改/ })).toBeVisible()
  await decide(await goPay(page), /^支付 ¥/)
  await expect(page).toHaveURL(/success/)
  expect(order().address).toContain('新家路10号')
})

test('a payment under way stops when its address turns out to be deleted, and no other takes its place', async ({
  page,
  mall,
}) => {
  const { addresses, orders } = mall.store
  const chosen = addresses.create({ ...addresses.find(1)!, address: '人民路1号', isDefault: false })
  await openSheet(page)
  await pay(page, '138.90').click()
  await page.getByRole('button', { name: /修改/ }).click()
  const address = page.getByRole('button', { name: /人民路1号/ })
  await expect(address).toBeVisible()
  // Deleted while the list still offers it, so the tap below chooses an address that no longer
  // exists.
  addresses.delete(chosen.ID)

  // Two answers are caught but only this one is released, by `addressesArrive()`. The other stays
  // held for the rest of the test.
  const addressesArrive = await delayAnswer(page, '/getShop_AddressList')
  // The page asks on its return and once more at the tap.
  await delayAnswer(page, '/getShop_AddressList')
  // Held separately, so that the test decides the order: the address list arrives first, the
  // payment's answer second.
  const paymentArrives = await delayAnswer(page, '/getPaymentOrderWeChatList')
  await address.click()
  await button(page, '立即支付').click()
  await expect(page.getByText('加载中')).toBeVisible()
  await expect(page.getByText('人民路1号')).toBeVisible()
  addressesArrive()
  await expect(page.getByText('暂无收货地址')).toBeVisible()
  // The payment began with an address and gets its answer after the address has gone. It has to
  // look again at this point instead of going on with what it knew at the tap.
  paymentArrives()
  await expect(toast(page)).toHaveText('收货地址已被删除，请重新选择')
  // The second tap gets a different message. The deleted choice has been cleared, so the page now
  // asks for one instead of reporting the deletion again.
  await button(page, '立即支付').click()
  await expect(toast(page)).toHaveText('请选择收货地址')
  expect(orders.all().at(-1)!.address).not.toContain('人民路1号')
})

test('an address deleted on another phone is said to be gone, and no other takes its place', async ({
  page,
  mall,
}) => {
  await openSheet(page)
  mall.store.addresses.delete(1)
  await pay(page, '138.90').click()
  await expect(toast(page)).toContainText('收货地址已被删除')
  // Address 2 still exists at this point, yet the sheet shows an empty choice and doesn't fall
  // back on it.
  await expect(sheet(page)).toContainText('请选择收货地址')

  // Gone before the list that the buyer chooses from knows it.
  await sheet(page)
    .getByRole('button', { name: /请选择收货地址/ })
    .click()
  const other = page.getByRole('button', { name: /南山路/ })
  await expect(other).toBeVisible()
  mall.store.addresses.delete(2)
  // Keeps the sheet from learning of the deletion until the pay button has been tapped.
  const arrives = await delayAnswer(page, '/getShop_AddressList')
  await other.click()
  await pay(page, '138.90').click()
  arrives()
  await expect(pay(page, '138.90')).toBeVisible()
  await expect(toast(page)).toHaveText('收货地址已被删除，请重新选择')
})

test('an address that was corrected a moment ago is read before anything is ordered', async ({
  page,
  mall,
}) => {
  const before = mall.store.orders.all().length
  await openSheet(page)
  await sheet(page)
    .getByRole('button', { name: /文三路/ })
    .click()
  await page.getByRole('button', { name: /南山路/ }).click()
  await sheet(page)
    .getByRole('button', { name: /南山路/ })
    .click()
  // The last entry has to be the address just chosen, since the sheet is expected to show its new
  // text at the end.
  await page.getByRole('button', { name: /^编辑/ }).last().click()
  await page.getByLabel('详细地址').fill('新家路9号')
  // Neither the list nor the item's page has heard of it when the buyer taps.
  const arrives = await delayAnswer(page, '/getShop_AddressList')
  await delayAnswer(page, '/getShop_AddressList')
  const listAsks = nextRequest(page, '/getShop_AddressList')
  await button(page, '保存地址').click()
  // The list has to have sent its request before the page goes back, or the two held answers could
  // go to the wrong requests.
  await listAsks
  await page.goBack()
  await pay(page, '138.90').click()
  // Released after the tap: the order has to wait for this answer, and then stop because the
  // address differs from what the buyer saw.
  arrives()
  await expect(toast(page)).toHaveText('订单内容已变化，请重新确认')
  await expect(sheet(page).getByRole('button', { name: /新家路9号/ })).toBeVisible()
  expect(mall.store.orders.all()).toHaveLength(before)
})

test('a raised freight is told like a raised price', async ({ page, mall }) => {
  await openSheet(page)
  // Freight is stored in cents: 2500 is 25.00, and 138.90 + 25.00 gives the 163.90 expected below.
  mall.store.goods.update(hoodie, { freight: 2500 })
  await pay(page, '138.90').click()
  await expect(toast(page)).toContainText('运费已变为￥25.00')
  await expect(pay(page, '163.90')).toBeVisible()
})

test('another choice is another order, and none is cancelled but by its buyer', async ({ page, mall }) => {
  const before = mall.store.orders.all().length
  // Leaves out the orders that were there before, so the checks list only what this test has made.
  const made = () => mall.store.orders.all().slice(before)
  await openSheet(page)
  // The order is stored although the page never hears of it; the check below finds it with a total
  // of 1.
  await loseAnswer(page, '/createOrder', 2)
  await pay(page, '138.90').click()
  await expect(toast(page)).toHaveText('创建订单出错')
  await button(page, '增加').click()
  await pay(page, '277.80').click()
  await expect(page).toHaveURL(paymentPage)
  // Two pieces at 138.90 make 277.80 and a second order. The first one stays unpaid instead of
  // being cancelled or changed.
  expect(made().map(({ total, status }) => [total, status])).toEqual([
    [1, orderStatus.unpaid],
    [2, orderStatus.unpaid],
  ])

  // The same choice once more is a new order too, however the answer words what was ordered.
  await page.goBack()
  await page.route(
    url => url.pathname.endsWith('/createOrder'),
    async route => {
      // The real server makes the order; only its answer is altered. With `total` as text and
      // `SkuID` 0, the answer no longer matches the buyer's choice field by field.
      const answer = await (await route.fetch()).json()
      await route.fulfill({ json: { ...answer, data: { ...answer.data, total: '2', SkuID: 0 } } })
    },
  )
  await pay(page, '277.80').click()
  await expect(page).toHaveURL(paymentPage)
  expect(made().map(({ status }) => status)).toEqual(Array(3).fill(orderStatus.unpaid))
})

test('at a server that knows no keys, one tap makes one order', async ({ page, mall }) => {
  const before = mall.store.orders.all().length
  await knowNoKeys(page)
  await openSheet(page)
  await loseAnswer(page, '/createOrder')
  await pay(page, '138.90').click()
  await expect(toast(page)).toHaveText('创建订单出错')
  // A repeated request would have given `before + 2`, because this server can't tell a repeat from
  // a new order.
  expect(mall.store.orders.all()).toHaveLength(before + 1)
})

test('a session that ends at the pay button loses nothing of the choice', async ({ page, passTime }) => {
  await openSheet(page)
  await sheet(page).getByRole('radio', { name: '燕麦色 L', exact: true }).click()
  await button(page, '增加').click()
  // Eight days in milliseconds, 691,200,000, which outlasts the session: the tap leads to the
  // sign-in form.
  passTime(8 * 24 * 3600 * 1000)
  await pay(page, '277.80').click()
  await page.getByPlaceholder('请输入账号/手机号').fill('buyer01')
  await page.getByPlaceholder('请输入密码').fill('orange123')
  await page.getByRole('checkbox').first().check()
  await page.getByRole('button', { name: '登 录', exact: true }).click()
  await expect(sheet(page).getByRole('radio', { name: '燕麦色 L', exact: true })).toBeChecked()
  // Two pieces at 138.90, so the quantity has survived the sign-in along with the variant.
  await expect(pay(page, '277.80')).toBeVisible()
})

test('an emptied quantity is one piece, in the price and in the order', async ({ page }) => {
  await openSheet(page)
  const quantity = sheet(page).getByRole('textbox', { name: '数量' })
  await quantity.fill('5')
  await expect(pay(page, '694.50')).toBeVisible()
  await quantity.fill('')
  await expect(pay(page, '138.90')).toBeVisible()
  // The field stays empty while it has the focus, so that another number can be typed, though the
  // price already counts one piece. The 1 is written only on leaving the field.
  await expect(quantity).toHaveValue('')
  await quantity.blur()
  await expect(quantity).toHaveValue('1')
})

test('a cart line left while its order was under way is ordered once', async ({ page, mall }) => {
  const before = mall.store.orders.all().length
  await openCart(page, [lineOf(mall, hoodie * 10, { selected: true })])
  await button(page, '结算(1)').click()
  // Holds only the answer. The order itself gets stored, which the poll below waits for before the
  // page is left.
  const arrive = await delayAnswer(page, '/createOrder')
  await button(page, '提交订单').click()
  await expect.poll(() => mall.store.orders.all().length).toBe(before + 1)
  await page.goBack()
  await button(page, '结算(1)').click()
  arrive()
  // The same choice is submitted again after the first answer was let through, and has to lead to
  // the order already made.
  await button(page, '提交订单').click()
  await expect(page).toHaveURL(paymentPage)
  expect(mall.store.orders.all()).toHaveLength(before + 1)
})

test('withdrawn goods in the cart can be thrown away, not ordered', async ({ page, mall }) => {
  mall.store.goods.update(hoodie, { isOnSale: false })
  await openCart(page, [lineOf(mall, hoodie * 10, { selected: true })])
  await expect(page.getByRole('listitem')).toContainText('已下架')
  // The line is stored as selected and everything is ticked here, yet the checkout still counts 0.
  await page.getByRole('checkbox', { name: '全选' }).click()
  await expect(button(page, '结算(0)')).toBeVisible()
})

test("no payment is opened without the payer's IP, and a slow service that knows it is waited for", async ({
  page,
}) => {
  await openSheet(page)
  await pay(page, '138.90').click()
  await expect(page).toHaveURL(paymentPage)
  await loseRequest(page, '/ip/json', 2)
  await button(page, '立即支付').click()
  await expect(page.getByRole('alert')).toHaveText('获取网络地址失败，请重试')

  // A request's time-out doesn't follow the page's clock.
  await page.route(
    '**/ip/json*',
    route => void setTimeout(() => route.fulfill({ json: { ip: '203.0.113.7' } }), 2500),
  )
  const opened = page.waitForRequest(/wechatTransactionsH5/)
  await goPay(page)
  // The address that took 2.5 seconds to arrive is in the request, so the payment waited for it.
  expect((await opened).postData()).toContain('"payer_client_ip":"203.0.113.7"')
})

test('lists of goods show the new price to who comes back to them', async ({ page, mall }) => {
  const { goods } = mall.store
  const price = page.locator('.goods-card:visible').first()
  await page.goto('/')
  for (const [index, list] of [
    '/pages/goods/goods-list/goods-list?fid=1207&sid=1208',
    '/pages/goods/goods-list/searchgoods-list?search=装',
    '/pages/tabBar/home/activitypage?activity=2&sty=7',
    '/pages/shop/shophome/cuxiaoshangpin',
    '/pages/shop/shophome/newgoods?shopid=301',
  ].entries()) {
    await openOnTop(page, list)
    await expect(page).toHaveURL(url => decodeURI(url.hash) === `#${list}`)
    // The old price has to be on the screen first; otherwise the list might be read only once,
    // after the change.
    await expect(price).toBeVisible()
    await openOnTop(page, `/pages/goods/goods?id=${hoodie}`)
    await expect(page.getByRole('button', { name: /直接购买/ })).toBeVisible()
    // Each list gets a price of its own, from 7.70 for index 0 to 7.74 for index 4, so a price
    // left over from the list before can't pass.
    for (const { ID } of goods.all()) goods.update(ID, { marketPrice: 770 + index })
    await page.goBack()
    await expect(price, list).toContainText(`7.7${index}`)
  }
})

// Each row becomes one test. `gone` names the store to empty and `told` is the whole text of the
// alert; `as const` keeps `gone` narrow enough to index `mall.store`.
for (const { what, account, list, save, told, gone } of [
  {
    what: 'address',
    account: 'buyer01',
    list: '/pages/user/address/address',
    save: '保存地址',
    told: '更新失败(记录不存在)',
    gone: 'addresses',
  },
  {
    what: 'invoice header',
    account: 'buyer01',
    list: '/pages/invoicelist/invoicelist?tbIndex=0',
    save: '保存',
    told: '修改失败(发票抬头不存在)',
    gone: 'invoiceHeaders',
  },
  {
    what: 'member of the staff',
    account: 'owner01',
    list: '/pages/shop/staffmanagement/staffmanagement',
    save: '保存店员',
    told: '店员不存在',
    gone: 'assistants',
  },
] as const)
  test(`a form whose ${what} was deleted on another phone says so, and the list has it no more`, async ({
    page,
    mall,
    signIn,
  }) => {
    // Signs in over the buyer from `beforeEach`, because the staff list belongs to another
    // account.
    await signIn(account)
    await page.goto(`/#${list}`)
    const edit = page.getByRole('button', { name: /^编辑/ })
    await edit.first().click()
    await expect(button(page, save)).toBeVisible()
    // Happens with the form already open. The copy from `slice()` keeps the loop from skipping
    // entries while it deletes them.
    for (const { ID } of mall.store[gone].all().slice()) mall.store[gone].delete(ID)
    if (gone === 'assistants') await page.getByLabel('密码', { exact: true }).fill('orange123')
    await button(page, save).click()
    await expect(page.getByRole('alert')).toHaveText(told)
    await page.goBack()
    await expect(edit).toHaveCount(0)
  })
