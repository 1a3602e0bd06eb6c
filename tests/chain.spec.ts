import type { Page } from '@playwright/test'
import type { Mall } from '../mall/mall'
import { decidePayment, preparePayment } from '../mall/orders/payments'
import { changeOrder } from '../mall/orders/change'
import { yuan } from '../src/common/money'
import { expect, test } from './mall'
import { button, readCode } from './phone'

const teas = 2

async function signInHere(page: Page, account: string) {
  const login = page.getByRole('dialog', { name: '买家登录' })
  await login.getByPlaceholder('请输入账号/手机号').fill(account)
  await login.getByPlaceholder('请输入密码').fill('orange123')
  await login.getByRole('button', { name: '登 录' }).click()
}

/** Comes by the link of somebody's mall, chooses an item of the chain, signs in and orders it. */
async function buyFrom(page: Page, mall: Mall, link: string, account: string, userID: number) {
  const address = { alias: '', name: '茶友', address_mobile: '13800000009', formattedCode: '10,0,2' }
  const place = { formattedAddress: '浙江省 杭州市 西湖区', address: '龙井路8号', isDefault: true }
  mall.store.addresses.create({ uid: userID, ...address, ...place })
  await page.goto(`/#${link.split('/#')[1]}`)
  await page.getByRole('tab', { name: '好茶分享官' }).click()
  await page
    .getByRole('link', { name: /青梅酒/ })
    .first()
    .click()
  await page.getByRole('button', { name: /直接购买/ }).click()
  await signInHere(page, account)
  await page.getByRole('button', { name: /^立即支付/ }).click()
  await expect(page).toHaveURL(/payment\?orderid=/)
  const order = mall.store.orders.all().findLast(one => one.userID === userID)!
  decidePayment(mall, preparePayment(mall, [order], order.totalFee), true)
  return order
}

test("who comes by a member's mall joins below them; both levels above earn, until the money goes back", async ({
  page,
  mall,
  signIn,
  phoneOf,
  browser,
  baseURL,
}) => {
  const earnings = (user: number, order: number) =>
    mall.store.chainEarnings.all().find(row => row.user_id === user && row.order_id === order)?.money
  const guest = async () => (await browser.newContext({ baseURL })).newPage()

  await signIn('buyer01')
  await page.goto('/#/pages/aggregatedlink/mygoods')
  await expect(page.locator('.goods-card').first()).toBeVisible()
  await button(page, '分享').click()
  await page.getByRole('button', { name: /生成图片/ }).click()
  const link = await readCode(page.getByAltText('海报'))

  const second = await guest()
  const first = await buyFrom(second, mall, link, 'buyer02', 6)
  const pays = mall.store.chainSkus.all().find(({ sku_id }) => sku_id === first.SkuID)!
  expect(earnings(5, first.ID)).toBe(pays.first_proportion)

  const third = await guest()
  const next = await buyFrom(third, mall, link.replaceAll('=5&', '=6&'), 'supplier01', 7)
  expect([6, 5].map(user => earnings(user, next.ID))).toEqual([pays.first_proportion, pays.second_proportion])

  const { ID: place } = mall.store.chainKeys.all().find(row => row.chain_id === teas && row.user_id === 6)!
  const dashboard = `/#/pages/aggregatedlink/linklist?id=${teas}&ver=1`
  await second.goto('about:blank')
  await second.goto(`${dashboard}&chainuserid=${place}`)
  const income = second.getByRole('listitem').filter({ hasText: '管理收益' })
  await expect(income).toContainText(`${pays.first_proportion / 100}元`)
  await second.getByRole('tab', { name: '分销商' }).click()
  await expect(second.getByRole('article').filter({ hasText: '橙园阿山' })).toContainText(
    `消费￥${yuan(next.price)}`,
  )

  const shop = await phoneOf('owner05')
  await shop.goto(dashboard)
  await shop.getByPlaceholder('请输入用户昵称').fill('小满')
  await button(shop, '搜索').click()
  await button(shop, '账户情况').click()
  const orderOf = (number: string) => shop.getByRole('listitem').filter({ hasText: number })
  await expect(orderOf(next.order_id)).toContainText(`收益：${yuan(pays.second_proportion)}元未分账`)

  changeOrder(mall, next, 'refundAsked', 'buyer', { refundDesc: '不想要了' })
  changeOrder(mall, next, 'refunding', 'shop')
  changeOrder(mall, next, 'refunded', 'mall')
  await second.reload()
  await expect(income).toHaveText(/^0元/)
})
