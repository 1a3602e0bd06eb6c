import type { Page } from '@playwright/test'
import { readFile } from 'node:fs/promises'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'
import { stateOf } from '../src/features/order/records'
import { expect, test } from './mall'
import { loseRequest, refuse } from './network'
import { decide, goPay } from './payment'
import { button } from './phone'

const toast = (page: Page) => page.getByRole('alert')
const sure = (page: Page, name = '确定') => page.getByRole('dialog').getByRole('button', { name }).click()

async function pick(page: Page, field: string, option: string) {
  await page.getByRole('button', { name: field }).click()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('button', { name: option, exact: true }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toHaveCount(0)
}

async function addPhoto(page: Page, field: string) {
  const chooser = page.waitForEvent('filechooser')
  await button(page, `${field} 上传图片`).click()
  await (await chooser).setFiles('public/static/video/act.jpg')
}

test('an item is made, approved, put on sale, bought and shipped, and the shop sees its money', async ({
  phoneOf,
  mall,
}) => {
  test.slow()
  const [shop, customer, worker] = [
    await phoneOf('owner01'),
    await phoneOf('buyer01'),
    await phoneOf('staff02'),
  ]
  await shop.goto('/#/pages/goods-management/add')
  await button(shop, '提交').click()
  await expect(shop.getByLabel('商品名称')).toHaveAccessibleDescription('未填写商品名称')
  await shop.getByLabel('商品名称').fill('云岭高山雪莲果')
  await pick(shop, '请选择一级分类', '水果生鲜')
  await pick(shop, '请选择二级分类', '苹果/梨果')
  for (const field of ['商品轮播图', '商品详情图', '规格缩略图']) await addPhoto(shop, field)
  await pick(shop, '请选择规格类型', '包装')
  const texts = {
    规格名称: '一箱',
    商品价格: '39.99',
    市场价格: '59',
    详细描述: '脆甜多汁',
    库存数量: '5',
    商品编号: '1',
    规格编号: '1',
    运费: '0.29',
  }
  for (const [label, text] of Object.entries(texts)) await shop.getByLabel(label).fill(text)
  await pick(shop, '请选择商品服务', '7天无理由退换货')

  await refuse(shop, '/Sk/createSku', '服务繁忙')
  await button(shop, '提交').click()
  await expect(toast(shop)).toHaveText('服务繁忙')
  await button(shop, '提交').click()
  await expect(shop).toHaveURL(/goods-management\/list/)
  const card = shop.locator('.place', { hasText: '云岭高山雪莲果' })
  await expect(card).toContainText('待审核')
  await expect(card.getByRole('button')).toHaveCount(0)
  const made = mall.store.goods.all().filter(({ name }) => name === '云岭高山雪莲果')
  expect(made).toHaveLength(1)

  const operator = await shop.context().newPage()
  await operator.goto('/operator')
  await operator
    .locator('form', { hasText: '云岭高山雪莲果' })
    .getByRole('button', { name: '通过', exact: true })
    .click()
  await shop.reload()
  await card.getByRole('button', { name: /^上架/ }).click()
  await loseRequest(shop, '/updateShop_goods')
  await sure(shop)
  await expect(card.getByRole('button', { name: /^上架/ })).toBeEnabled()
  await card.getByRole('button', { name: /^上架/ }).click()
  await sure(shop)
  await expect(toast(shop)).toHaveText('修改成功')
  await expect(card.getByRole('button', { name: /^下架/ })).toBeVisible()

  await customer.goto(`/#/pages/goods/goods-list/searchgoods-list?search=${encodeURIComponent('雪莲果')}`)
  await customer.getByRole('link', { name: /云岭高山雪莲果/ }).click()
  await customer.getByRole('button', { name: /直接购买/ }).click()
  await customer.getByRole('button', { name: /^立即支付/ }).click()
  await decide(await goPay(customer), /^支付 ¥/)
  await expect.poll(() => mall.store.orders.all().at(-1)).toMatchObject({ GoodsID: made[0].ID, status: 1 })
  const order = mall.store.orders.all().at(-1)!
  expect(order.totalFee).toBe(3999 + 29)

  await worker.goto(`/#/pages/shop/order/delivergoods?orderid=${order.ID}`)
  await pick(worker, '发货方式', '无需快递')
  await button(worker, '发货').click()
  await expect.poll(() => stateOf(order)).toBe('shipped')

  await shop.goto('/#/pages/account-management/statistics')
  await expect(shop.getByText('40.28 元')).toBeVisible()
  await shop.goto('/#/pages/account-management/datacenter')
  const flow = shop.getByRole('listitem').filter({ hasText: order.order_id })
  await expect(flow).toContainText('40.28')
  await flow.getByRole('button').click()
  await shop.getByRole('dialog').getByRole('textbox').fill('首单 & 试吃=1')
  await sure(shop)
  await expect(flow).toContainText('首单 & 试吃=1')
})

test('a supplier is refused, asks again and is accepted; what they supply is theirs to take off sale', async ({
  phoneOf,
  mall,
}) => {
  test.slow()
  const [shop, customer] = [await phoneOf('owner01'), await phoneOf('buyer02')]
  await customer.goto('/#/pages/moreshop/moreshop')
  const row = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name })
  await row(customer, '果然鲜生').getByRole('button', { name: '申请' }).click()
  await expect(row(customer, '果然鲜生')).toContainText('申请中')

  await shop.goto('/#/pages/moreshop/moreshop')
  await row(shop, '阿屿').getByRole('button', { name: '拒绝' }).click()
  await shop.getByPlaceholder('请填写拒绝原因').fill('请先完善资料')
  await sure(shop)
  await expect(row(shop, '阿屿')).toHaveCount(0)

  await customer.reload()
  await button(customer, '查看原因').click()
  await expect(customer.getByRole('dialog')).toContainText('请先完善资料')
  await sure(customer, '再次申请')
  await expect(row(customer, '果然鲜生')).toContainText('申请中')
  await shop.reload()
  await row(shop, '阿屿').getByRole('button', { name: '同意' }).click()
  await expect(row(shop, '阿屿').getByRole('button', { name: '查看' })).toBeVisible()

  const item = mall.store.goods.all().find(({ ShopID, status }) => ShopID === 301 && status === 2)!
  mall.store.goods.update(item.ID, { supplierID: 6, isOnSale: true })
  await customer.reload()
  await row(customer, '果然鲜生').getByRole('button', { name: '查看' }).click()
  await expect(customer.getByText('我的订单')).toBeVisible()
  await customer.getByRole('button', { name: '商品管理' }).click()
  await customer.getByRole('button', { name: `下架${item.name}` }).click()
  await sure(customer)
  await expect(toast(customer)).toHaveText('修改成功')
  await expect(customer.getByRole('button', { name: /^[上下]架/ })).toHaveCount(0)
  expect(item.isOnSale).toBe(false)
})

test('the code on a poster leads to the quick purchase of its item, in the name of who shares it', async ({
  page,
  signIn,
  baseURL,
}) => {
  const wasmBinary = (await readFile('node_modules/zxing-wasm/dist/reader/zxing_reader.wasm')).buffer
  await prepareZXingModule({ overrides: { wasmBinary: wasmBinary as ArrayBuffer }, fireImmediately: true })
  await signIn('buyer01')
  await page.goto('/#/pages/goods-management/generateqr/generateqr?type=2&uid=6&cid=3&gid=1004&shopid=301')
  const download = page.waitForEvent('download')
  await button(page, '保存到手机上').click()
  const [code] = await readBarcodes(await readFile(await (await download).path()))
  const query = 'id=1004&shopid=301&userid=5&chainid=3&sharephone=13800000001&isfast=true'
  expect(code.text).toBe(`${baseURL}/#/pages/goods/goods?${query}`)
})

test('an activity is announced and kept; a sample is nobody’s record', async ({ page, signIn, mall }) => {
  await signIn('owner01')
  await page.goto('/#/pages/find_activity/list')
  await button(page, '新增').click()
  await page.getByLabel('名称').fill('开仓节')
  await page.getByLabel('描述').fill('一'.repeat(17))
  await button(page, '提交').click()
  await expect(page.getByLabel('描述')).toHaveAccessibleDescription('描述不能超过16个字')
  await page.getByLabel('描述').fill('一'.repeat(16))
  await button(page, '提交').click()
  await expect(page).toHaveURL(/find_activity\/list$/)
  expect(mall.store.activities.all()).toMatchObject([{ name: '开仓节', shop: 301, status: true }])

  await page.getByRole('button', { name: /^双12新低价/ }).click()
  await button(page, '修改').click()
  await expect(page.getByText('活动不存在')).toBeVisible()
  await page.goto('about:blank')
  await page.goto('/#/pages/find_activity/edit?id=activity-1')
  await expect(page.getByLabel('名称')).toHaveValue('开仓节')
})

test('the shop’s pages tell whoever has no business there', async ({ phoneOf }) => {
  const [orders, customer] = [await phoneOf('staff02'), await phoneOf('buyer01')]
  for (const path of ['goods-management/list', 'goods-management/add', 'member/list', 'moreshop/moreshop']) {
    await orders.goto('about:blank')
    await orders.goto(`/#/pages/${path}`)
    await expect(orders.getByText('员工无权限')).toBeVisible()
  }
  for (const path of ['goods-management/list', 'member/list', 'account-management/datacenter']) {
    await customer.goto('about:blank')
    await customer.goto(`/#/pages/${path}`)
    await expect(customer.getByText('当前用户不是商家')).toBeVisible()
  }
})
