/*
 * Follows visitors who come by a shared link: where they land, where the way back takes them, and
 * who is credited for bringing them. A table of links drives one test each, in which a guest taps
 * until sign-in, signs in as buyer02, and has the route and the stored invites compared with the
 * table. Two more tests cover guests who only look round and a buyer who is signed in already.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { button, openOnTop } from './phone'

const home = '/pages/tabBar/home/home'
const coupon = '/pages/user/coupon/coupondetails?id=1&'
const shop = '/pages/login/register?shopid=315&uid=5&from=shareShop&diy=true'
const ofFriend = 'shopid=308&userid=5&sharephone=13800000001'

/**
 * The part of the address behind '#', compared as a whole, so the order of the parameters matters
 * and one left over fails the test.
 */
const route = (page: Page) => new URL(page.url()).hash.slice(1)

/**
 * The links and codes that buyer 5 can send, what a guest taps until they are asked to sign in, where that leads, and
 * where from there the way back does. `credit` is whom the mall thanks for the visitor.
 */
const links: { from: string; link: string; taps?: string[]; to: string; back?: string; credit?: number }[] = [
  {
    from: 'an item',
    link: `/pages/goods/goods?id=1024&${ofFriend}`,
    taps: ['客服'],
    to: '/pages/goods/goods?id=1024&shareid=5&shopid=308',
    credit: 5,
  },
  {
    from: 'a coupon',
    link: `${coupon}shopid=301&userid=5&from=share`,
    taps: ['立即领取'],
    to: `${coupon}from=login&userid=5`,
    back: `${coupon}shopid=301&userid=5&from=share`,
    credit: 5,
  },
  {
    from: 'the invitation of a friend',
    link: '/pages/login/login?shopid=301&userid=5&sharephone=13800000001',
    to: home,
    credit: 5,
  },
  {
    from: 'the greeting of a shop',
    link: '/pages/login/login?shopid=315&sharephone=13800000001',
    to: home,
    credit: 0,
  },
  {
    from: 'the poster of a shop',
    link: shop,
    taps: ['已有账号立即登录'],
    to: '/pages/shop/shophome/sphome?shopid=315',
  },
  {
    from: 'the goods of a chain',
    link: '/pages/login/register?fromaggregatedgoods=true&shopid=301&linkid=1',
    taps: ['已有账号立即登录'],
    to: '/pages/aggregatedlink/aggregatedgoods?id=1',
    credit: 0,
  },
]

for (const { from, link, taps = [], to, back = home, credit } of links) {
  test(`a guest who comes by ${from} signs in and is where it leads`, async ({ page, mall }) => {
    await page.goto(`/#${link}`)
    for (const name of taps) await button(page, name).click()
    await page.getByPlaceholder('请输入账号').fill('buyer02')
    await page.getByPlaceholder('请输入密码').fill('orange123')
    await page.getByRole('checkbox', { name: '同意协议' }).check()
    await button(page, '登 录').click()
    await expect.poll(() => route(page)).toBe(to)
    // No `credit` in the table means that no invite may be stored, while 0 means one that thanks
    // nobody. For the friend's invitation the list is [[6, 5]], for the greeting of a shop [[6,
    // 0]]; testing `credit` for truth would mix up the two cases.
    await expect
      .poll(() => mall.store.invites.all().map(({ user_id, share_id }) => [user_id, share_id]))
      .toEqual(credit === undefined ? [] : [[6, credit]])
    if (to === home) return
    await page
      .getByRole('button', { name: /^(返回|回到首页)$/ })
      .first()
      .click()
    await expect.poll(() => route(page)).toBe(back)
  })
}

test('a mall, a shop and a chain are open to guests, who find the way back', async ({ page }) => {
  await page.goto('/')
  for (const [link, words] of [
    ['/pages/aggregatedlink/mygoods?cfu=5&userid=5&shopid=301&from=link', '小满的链商城'],
    ['/pages/aggregatedlink/myinfo?id=1', '鲜果合伙人'],
    ['/pages/shop/shophome/sphome?shopid=307&sharephone=13800000001', '暖居电器'],
    ['/pages/tabBar/cosmetic/activity', '规则'],
  ]) {
    await openOnTop(page, link)
    await expect(page.getByText(words).first()).toBeVisible()
    // One step back must be enough, and it puts the next round on the home page again.
    await page.goBack()
    await expect.poll(() => route(page)).toBe(home)
  }
})

test('who is signed in and scans the code of a shop goes right in', async ({ page, signIn }) => {
  await signIn('buyer02')
  await page.goto('/')
  await openOnTop(page, shop)
  await expect.poll(() => route(page)).toBe('/pages/shop/shophome/sphome?shopid=315')
  // The link was to the register page, but back leads home at once: that page may not stay in the
  // history, where it would send the buyer on to the shop again.
  await page.goBack()
  await expect.poll(() => route(page)).toBe(home)
})
