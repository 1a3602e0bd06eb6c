/*
 * Checks that pages cope with answers that lack fields or hold null. Each case names an account,
 * the endpoint whose answer is replaced, the page to open and what must be seen there. One loop at
 * the end turns the cases into tests, so a new one needs only an entry in the table.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { answer } from './network'
import { button } from './phone'

interface Case {
  account: string
  endpoint: string
  data: object
  address: string
  see: (page: Page) => Promise<unknown>
}

const teas = 2
const item = { name: '无主的梨', GoodsBannerImgs: '', marketPrice: 100 }
const text = (wanted: string) => (page: Page) => expect(page.getByText(wanted)).toBeVisible()

/** Other servers than the local mall answer no more than they must. */
const cases: Record<string, Case> = {
  'points without some of their figures': {
    account: 'buyer01',
    endpoint: '/getUserStatistics',
    data: { result: [{ have_integral: 7, use_integral: null, SumSurplusNumber: null }] },
    address: '/pages/user/integration/mainbody/integration',
    // The one figure that is known still shows, and a null counts as 0 instead of spoiling the
    // page.
    see: async page => {
      await text('可用积分: 7')(page)
      await text('未签积分: 0')(page)
    },
  },
  'a chain without a count of its members': {
    account: 'owner05',
    endpoint: '/queryChainUserList1',
    data: { list: [], list1: { Sumpaid: 12300 } },
    address: `/pages/aggregatedlink/linklist?id=${teas}&ver=1`,
    // `Sumpaid` is in cents, so 12300 reads 123元, though no count of members came with it.
    see: page => expect(page.getByText('123元').first()).toBeVisible(),
  },
  'nobody above a member': {
    account: 'buyer01',
    endpoint: '/getChainFatherUser',
    data: {},
    address: `/pages/aggregatedlink/linklist?id=${teas}&ver=1`,
    see: async page => {
      await button(page, '领导').click()
      await text('获取上级失败')(page)
    },
  },
  'a coupon whose item is gone': {
    account: 'buyer01',
    endpoint: '/findShop_goods',
    data: { reshop_goods: {} },
    address: '/pages/user/coupon/coupondetails?id=6',
    // The rules are awaited first. Without that, the absence of 适用商品 would hold on a page that
    // hasn't loaded yet and prove nothing.
    see: async page => {
      await text('使用规则')(page)
      await expect(page.getByText('适用商品')).toHaveCount(0)
    },
  },
  'an offered coupon without an item': {
    account: 'buyer02',
    endpoint: '/getUserNewCoupon',
    data: { list: [{ ...item, ID: 1, coupon_id: 1, use_type: 0, denomination: 100, money_door: 200 }] },
    address: '/pages/user/coupon/coupon',
    // The entry has a name and an `ID` of its own but no id of goods to open, so its button must
    // not be tappable.
    see: page => expect(page.getByRole('button', { name: item.name })).toBeDisabled(),
  },
  'goods with points whose review has short names': {
    account: 'owner01',
    endpoint: '/getIntegralGoodsList',
    data: { list: [{ ...item, goods_id: 1, status: 2, reason: '图片不清' }] },
    address: '/pages/user/integration/compontent/aggregatedgoods',
    see: async page => {
      await button(page, '以列表显示').click()
      await text('拒绝原因：图片不清')(page)
    },
  },
}

for (const [what, { account, endpoint, data, address, see }] of Object.entries(cases))
  test(`a page copes with ${what}`, async ({ page, signIn }) => {
    await signIn(account)
    // Has to stand before the page is opened, or the first request would get the mall's own
    // answer.
    await answer(page, endpoint, data)
    await page.goto(`/#${address}`)
    await see(page)
  })
