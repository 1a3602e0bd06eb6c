import type { Page } from '@playwright/test'
import { stateOf } from '../src/features/order/records'
import { lineOf, openCart } from './cartLines'
import { expect, test } from './mall'
import { delayAnswer, nextRequest } from './network'
import { button, openOnTop, sessionRecord, signInByForm } from './phone'
import { pick } from './shopkeeping'

const hoodie = 1024
const sheet = (page: Page) => page.getByRole('dialog', { name: '确认订单' })
const place = (page: Page, street: string) => page.getByRole('button', { name: new RegExp(street) })
const paymentOf = (order: { ID: number }) => `/pages/pay/payment/payment?orderid=${order.ID}`

async function openSheet(page: Page) {
  await page.goto(`/#/pages/goods/goods?id=${hoodie}`)
  await page.getByRole('button', { name: /直接购买/ }).click()
}

/** Leaves the page for another item, and comes back. */
async function lookElsewhere(page: Page) {
  await openOnTop(page, '/pages/goods/goods?id=1001')
  await expect(sheet(page)).toBeHidden()
  await page.goBack()
}

test('an address chosen for an item stays with it, and goes to no other order', async ({
  page,
  context,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  await openSheet(page)
  await button(page, '立即支付￥138.90').click()
  await expect(page).toHaveURL(/payment/)
  const older = mall.store.orders.all().at(-1)!
  await page.goBack()
  await place(page, '文三路').click()
  await place(page, '南山路').click()
  await expect(place(page, '南山路')).toBeVisible()

  const other = await context.newPage()
  await openSheet(other)
  await expect(place(other, '文三路')).toBeVisible()
  await openOnTop(other, paymentOf(older))
  const saved = nextRequest(other, '/updateOrderStatusAndProcess')
  await button(other, '立即支付').click()
  expect((await saved).postDataJSON()).toMatchObject({ address: expect.stringContaining('文三路') })
  await other.close()

  await lookElsewhere(page)
  await expect(place(page, '南山路')).toBeVisible()

  // Phones load a page anew that was out of sight.
  await openOnTop(page, paymentOf(older))
  await place(page, '文三路').click()
  await page.reload()
  await place(page, '南山路').click()
  await expect(place(page, '南山路.*修改')).toBeVisible()
  await page.reload()
  await expect(place(page, '南山路.*修改')).toBeVisible()
})

test('an address counts also for who has signed in on the way to it', async ({ page }) => {
  await page.goto(`/#/pages/goods/goods?id=${hoodie}`)
  await page.getByRole('button', { name: /选择/ }).first().click()
  await place(page, '请选择收货地址').click()
  await signInByForm(page, 'buyer01')
  await expect(page).toHaveURL(/home/)
  await page.goBack()
  await place(page, '南山路').click()
  await expect(place(page, '南山路.*修改')).toBeVisible()
})

test('a first address is used though its buyer went back before the list had it', async ({
  page,
  mall,
  signIn,
}) => {
  const { addresses } = mall.store
  const own = addresses.all().filter(({ uid }) => uid === 5)
  for (const { ID } of own) addresses.delete(ID)
  await signIn('buyer01')
  await openSheet(page)
  await place(page, '请选择收货地址').click()
  await expect(page.getByText('还没有收货地址')).toBeVisible()
  addresses.create(own[0])
  await page.goBack()
  await expect(place(page, own[0].address)).toBeVisible()
})

test('lines of the cart go where the buyer read, though the address changes between them', async ({
  page,
  mall,
  signIn,
}) => {
  const { addresses, goods, orders, skus } = mall.store
  const sellable = goods.all().filter(item => item.status === 2 && item.isOnSale && !item.is_serve)
  const lines = sellable.slice(0, 3).map(({ ID }) => lineOf(mall, ID * 10, { selected: true }))
  const [first, second, third] = lines.map(({ name }) => page.getByRole('listitem').filter({ hasText: name }))
  await signIn('buyer01')
  await openCart(page, [lines[0], lines[1], { ...lines[2], selected: false }])
  await button(page, '结算(2)').click()
  skus.update(lines[1].id, { price: lines[1].price + 100 })
  await button(page, '提交订单').click()
  await expect(first).toContainText('已下单')

  await place(page, '文三路').click()
  await page.getByRole('button', { name: /^编辑/ }).first().click()
  await page.getByLabel('详细地址').fill('新家路9号')
  await button(page, '保存地址').click()
  await expect(page.getByText(/新家路9号/)).toBeVisible()
  await page.goBack()
  await expect(place(page, '新家路9号')).toBeVisible()
  await expect(first).toContainText(/送至 .*文三路/)

  // The answer comes when the buyer has gone on to order something else.
  const arrives = await delayAnswer(page, '/createOrder')
  await button(page, '提交订单').click()
  await openOnTop(page, '/pages/goods/cart/cart')
  await second.getByRole('checkbox').click()
  await third.getByRole('checkbox').click()
  await button(page, '结算(1)').click()
  await expect(third).toBeVisible()
  arrives()
  await expect.poll(() => sessionRecord(page)).toMatchObject({ cartlist: [{ id: lines[2].id }] })
  await page.reload()
  await expect(third).toBeVisible()
  await expect(first).toHaveCount(0)

  const [one, two] = orders.all().slice(-2)
  expect([one.address, two.address]).toEqual([
    expect.stringContaining('文三路'),
    expect.stringContaining(addresses.find(1)!.address),
  ])
  await openOnTop(page, `/pages/pay/payment/payment?orderid=${two.ID},${one.ID}`)
  await expect(place(page, '新家路9号')).toBeVisible()
  await expect(page.getByText(/文三路/)).toBeVisible()
})

test('a parcel goes with the courier that was chosen for it', async ({ page, context, mall, signIn }) => {
  await signIn('owner01')
  const [order, another] = mall.store.orders
    .all()
    .filter(found => stateOf(found) === 'paid' && found.ShopID === 301 && !found.way)
  const company = (window: Page) => window.getByRole('button', { name: '物流公司' })
  async function choose(window: Page, { ID }: { ID: number }, courier: string) {
    await window.goto(`/#/pages/shop/order/delivergoods?orderid=${ID}`)
    await pick(window, '发货方式', '快递')
    await company(window).click()
    await button(window, courier).first().click()
    await expect(company(window)).toContainText(courier)
  }
  await choose(page, order, '顺丰速运')
  await choose(await context.newPage(), another, '中通快递')
  await lookElsewhere(page)
  await expect(company(page)).toContainText('顺丰速运')
})
