import type { Page } from '@playwright/test'
import type { Mall } from '../mall/mall'
import { expect, test } from './mall'
import { decide, goPay } from './payment'
import { loseAnswer, loseRequest, refuse } from './network'
import { button, openOnTop, toEnd } from './phone'
import { judge } from './shopkeeping'

const toast = (page: Page) => page.getByRole('alert')
const sheet = (page: Page) => page.getByRole('dialog', { name: '确认订单' })
const cards = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name })

/** Something over 60 yuan that the shop sells, without freight. */
function itemOf({ store }: Mall, shop: number) {
  const item = store.goods
    .all()
    .find(
      ({ ShopID, status, isOnSale, marketPrice, remainCount }) =>
        ShopID === shop && status === 2 && isOnSale && marketPrice > 6000 && remainCount! > 9,
    )!
  item.freight = 0
  return item
}

/** The phone's share menu takes a link, which the test reads. */
async function sharedLink(page: Page, share: () => Promise<void>) {
  await page.evaluate(() => {
    navigator.canShare = () => true
    navigator.share = async ({ url } = {}) => void (document.title = url!)
  })
  await share()
  await page.getByText('微信', { exact: true }).click()
  await expect(page).toHaveTitle(/coupondetails/)
  return page.title()
}

test('a shop is let to make coupons; one of them grows with a friend, and pays for one order', async ({
  page,
  mall,
  signIn,
  phoneOf,
  operator,
}) => {
  const item = itemOf(mall, 305)
  await signIn('owner05')
  await page.goto('/#/pages/user/coupon/coupon')
  await button(page, '申请开通').click()
  await expect(page.getByText('已提交开通申请')).toBeVisible()

  await judge(operator, '云栖茶舍：申请开通优惠券功能', '通过')
  await page.reload()
  await button(page, '新建优惠券').click()
  await page.getByLabel('膨胀分享').check()
  await page.getByLabel('优惠券名称').fill('好茶膨胀券')
  await page.getByLabel('消费门槛').fill('50')
  await page.getByLabel('最高优惠金额').fill('12.5')
  await page.getByLabel('起始优惠金额').fill('3')
  await button(page, '提 交').click()
  await expect(toast(page)).toHaveText('请填写单次膨胀金额')
  await page.getByLabel('单次膨胀金额').fill('2.29')
  await page.getByLabel('有效截止日期').fill('2099-01-01')
  await page.getByRole('button', { name: /指定商品/ }).click()
  const picker = page.getByRole('dialog', { name: '选择商品' })
  await picker.getByPlaceholder('商品名称').fill(item.name)
  await button(page, '搜索').click()
  await picker.getByRole('button', { name: item.name }).click()
  await button(page, '提 交').click()
  await button(page, '确定').click()
  await expect(cards(page, item.name)).toContainText('状态：已上架')
  await expect(cards(page, item.name)).toContainText('活动卡-膨胀分享')

  const buyer = await phoneOf('buyer01')
  const { ID } = mall.store.coupons.all().at(-1)!
  await buyer.goto(`/#/pages/user/coupon/coupondetails?id=${ID}&from=link&userid=6`)
  await buyer.reload()
  await button(buyer, '立即领取').click()
  await expect(toast(buyer)).toContainText('领取成功')
  await buyer.goto(`/#/pages/user/coupon/coupondetails?id=${ID}`)
  await expect(buyer.getByRole('heading', { name: '指定商品满50减3' })).toBeVisible()
  const link = await sharedLink(buyer, () => button(buyer, '分享').click())

  const friend = await phoneOf()
  await friend.goto(link)
  await expect(friend.getByText('小满')).toBeVisible()
  await button(friend, '立即领取').click()
  await friend.getByRole('tab', { name: '手机号登录' }).click()
  await friend.getByPlaceholder('请输入手机号').fill('13912345678')
  await button(friend, '获取验证码').click()
  await expect(friend.getByText('5分钟内有效').first()).toBeVisible()
  await friend.getByPlaceholder('请输入验证码').fill('123456')
  await friend.getByRole('checkbox').first().check()
  await friend
    .getByRole('button', { name: /^登 ?录/ })
    .last()
    .click()
  await expect.poll(() => mall.store.couponHelps.all()).toHaveLength(1)

  await buyer.reload()
  await expect(buyer.getByRole('heading', { name: '指定商品满50减5.29' })).toBeVisible()
  await buyer.getByRole('button', { name: item.name }).click()
  await buyer.getByRole('button', { name: /直接购买/ }).click()
  await button(buyer, `立即支付￥${((item.marketPrice - 529) / 100).toFixed(2)}`).click()
  await expect(buyer).toHaveURL(/payment\?orderid/)
  await decide(await goPay(buyer), `支付 ¥${((item.marketPrice - 529) / 100).toFixed(2)}`)
  await expect(buyer).toHaveURL(/success/)

  await buyer.goto(`/#/pages/goods/goods?id=${item.ID}`)
  await buyer.getByRole('button', { name: /直接购买/ }).click()
  await sheet(buyer)
    .getByRole('button', { name: /^优惠券/ })
    .click()
  await expect(cards(buyer, '订单满 50 元')).toContainText('已使用')
})

test('the coupon that is tapped last is shared, though another one would be in a moment', async ({
  page,
  mall,
  signIn,
}) => {
  const { couponHoldings, coupons } = mall.store
  couponHoldings.create({ user_id: 5, coupon_id: 5, status: 0, terms: coupons.find(5)! })
  await signIn('buyer01')
  await page.clock.install()
  await page.goto('/#/pages/user/coupon/coupon')
  await button(page, '待激活').click()
  const link = await sharedLink(page, async () => {
    await button(page, '分享').first().click()
    await expect(page.getByText('微信', { exact: true })).toBeVisible()
    await page.clock.runFor(2500)
  })
  expect(link).not.toContain('?id=5&')
})

test('a claim that comes too late says so, and the coupon goes', async ({ page, mall, signIn }) => {
  const coupon = mall.store.coupons.find(1)!
  await signIn('buyer01')
  await page.goto('/#/pages/user/coupon/coupondetails?id=1&from=share&userid=6&shopid=301')
  await expect(button(page, '立即领取')).toBeEnabled()
  await expect.poll(() => mall.store.invites.all()).toMatchObject([{ share_id: 6, user_id: 5, shop_id: 301 }])
  coupon.remaining = 0
  await button(page, '立即领取').click()
  await expect(toast(page)).toHaveText('优惠券已领光')
  await button(page, '立即领取').click()
  await expect(toast(page)).toHaveText('该优惠领取次数已用完')
})

test('the sharer of a coupon is credited only once the chain of its item is known', async ({
  page,
  mall,
  signIn,
}) => {
  const { store } = mall
  const { goods_id } = store.chainGoods.all().find(({ chain_id }) => chain_id === 1)!
  store.coupons.update(1, { able_goods_id: goods_id })
  await signIn('buyer02')
  await loseRequest(page, '/getgoodschain', 2)
  const invited = page.waitForRequest(/createinvite/)
  await page.goto('/#/pages/user/coupon/coupondetails?id=1&from=share&userid=5&shopid=301')
  await button(page, '立即领取').click()
  expect((await invited).postDataJSON()).toMatchObject({ share_id: '5', chain_id: '1' })
})

test('rows of a tab never show under another, and what could not be published stays as it was typed', async ({
  page,
  mall,
  signIn,
  phoneOf,
}) => {
  await signIn('buyer01')
  await page.goto('/#/pages/user/coupon/coupon')
  await expect(page.getByRole('tab', { name: '可用(12)' })).toBeVisible()
  // Coupons to claim are listed below the end of the buyer's own ones.
  await expect(async () => {
    await toEnd(page)
    await expect(button(page, '领取').first()).toBeVisible({ timeout: 500 })
  }).toPass()
  await button(page, '领取').first().dblclick()
  await expect(toast(page)).toHaveText('领取成功')
  await expect(page.getByRole('tab', { name: '可用(13)' })).toBeVisible()

  await page.getByRole('tab', { name: '已过期' }).click()
  await expect(button(page, '去使用')).toHaveCount(0)
  await expect(page.getByRole('listitem')).toHaveCount(2)
  // One is spent on a page above.
  mall.store.couponHoldings.all().find(({ user_id, status }) => user_id === 5 && !status)!.status = 1
  await openOnTop(page, '/pages/protocol/privacy/privacy')
  await page.goBack()
  await expect(page.getByRole('tab', { name: '可用(12)' })).toBeVisible()

  const shop = await phoneOf('owner01')
  mall.store.coupons.update(12, { card_type: 0 })
  await shop.goto('/#/pages/user/coupon/coupon')
  // All of the card opens the coupon, and lies over its words.
  await shop.getByText('状态：未通过审核').click({ force: true })
  await expect(shop.getByText('未通过审核原因')).toBeVisible()
  await shop.getByLabel('优惠金额').fill('2')
  await refuse(shop, '/updateCouponStatus', '活动名额已满')
  const sent = shop.waitForRequest(/updateCouponStatus/)
  const readAgain = shop.waitForResponse(/findCoupon/)
  await button(shop, '提 交').click()
  await button(shop, '确定').click()
  expect((await sent).url(), 'a red packet stays one').toContain('card_type=0&')
  expect((await sent).headers()['content-type']).toContain('x-www-form-urlencoded')
  await expect(toast(shop)).toHaveText('活动名额已满')
  await expect(shop.getByLabel('优惠金额')).toHaveValue('2')
  await readAgain
  mall.store.coupons.update(12, { examine_status: 1 })
  await button(shop, '提 交').click()
  await button(shop, '确定').click()
  await expect(toast(shop)).toHaveText('已上架的优惠券无法更改')
  await expect(button(shop, '提 交')).toBeHidden()

  await shop.goto('/#/pages/user/coupon/editcoupon?id=999')
  await expect(button(shop, '提 交')).toBeHidden()
})

test('a correction is not reported as published when the lost try before it was', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('owner01')
  await page.goto('/#/pages/user/coupon/editcoupon?id=12')
  await loseAnswer(page, '/updateCouponStatus', 2)
  for (const [amount, told] of [
    ['3', '发布出错，请重试'],
    ['2', '已上架的优惠券无法更改'],
  ]) {
    await page.getByLabel('优惠金额').fill(amount)
    await button(page, '提 交').click()
    await button(page, '确定').click()
    await expect(toast(page)).toHaveText(told)
  }
  expect(mall.store.coupons.find(12)!.denomination).toBe(300)
})

test('the tabs stay in sight above a long list', async ({ page, signIn }) => {
  await signIn('buyer01')
  await page.goto('/#/pages/user/coupon/coupon')
  await page.getByRole('main').getByRole('listitem').last().scrollIntoViewIfNeeded()
  await expect(page.getByRole('tab', { name: '已使用' })).toBeInViewport()
})
