/*
 * Follows shoppers from the home pages through activities and categories to single goods and back.
 * Lists are read as text: prices are taken out of it to check an activity's limit, and a change of
 * tab is recognised by the text becoming different. Going back has to restore the chosen tab or
 * the place in the list. Some tests count or await requests, to make sure that a list does not
 * load more than it shows.
 */
import type { Locator, Page } from '@playwright/test'
import { wait } from '../src/runtime/wait'
import { expect, test } from './mall'

/** The cards of the goods list, without those in the strips above it. */
const cards = (page: Page) => page.locator('.goods-card')

/**
 * Waits for the first entry, because `allTextContents` does not wait. An empty list would make
 * `Math.max` return minus infinity, which passes as below a limit. `￥4.99` becomes 4.99, and an
 * entry without a price makes the test fail.
 */
async function prices(goods: Locator) {
  await expect(goods.first()).toBeVisible()
  return (await goods.allTextContents()).map(text => Number(text.match(/￥(\d+\.\d\d)/)![1]))
}

for (const { entry, tab, category, dearest } of [
  { entry: '五元小铺', tab: '图书文具', category: '文具用品', dearest: 4.99 },
  { entry: '十元好物', tab: '美食零食', dearest: 9.99 },
  { entry: '鲜果集市', tab: '柑橘橙柚' },
  { entry: '数码焕新', tab: '耳机音箱' },
]) {
  test(`the activity ${entry} leads from home to its goods`, async ({ page }) => {
    await page.goto('/')
    await page.getByRole('button', { name: entry }).click()
    await expect(page.getByRole('timer')).toHaveText(/仅剩 \d\d:\d\d:\d\d\.\d$/)
    if (dearest) {
      expect(Math.max(...(await prices(cards(page))))).toBeLessThanOrEqual(dearest)
      // The strips are the links in the main area that are not goods cards. They have a limit of
      // their own, 4.99, even in the activity whose list goes up to 9.99.
      const strips = page.getByRole('main').getByRole('link').and(page.locator(':not(.goods-card)'))
      expect(Math.max(...(await prices(strips)))).toBeLessThanOrEqual(4.99)
    }

    await expect(cards(page).first()).toBeVisible()
    const all = await cards(page).allTextContents()
    await page.getByRole('tab', { name: tab }).click()
    await expect(page.getByRole('tab', { name: tab })).toHaveAttribute('aria-selected', 'true')
    // The tab can count as selected before its goods have arrived, so the list is polled until it
    // differs from the one read before the tap.
    await expect.poll(() => cards(page).allTextContents()).not.toEqual(all)
    if (category) {
      await page.getByRole('button', { name: category }).click()
      await expect(page.getByRole('button', { name: category })).toHaveAttribute('aria-pressed', 'true')
    }

    await cards(page).first().click()
    await expect(page).toHaveURL(/\/pages\/goods\/goods\?id=\d+$/)
    await page.goBack()
    await expect(page.getByRole('tab', { name: tab })).toHaveAttribute('aria-selected', 'true')
  })
}

test('an activity finds goods by name, and one that is over says so', async ({ page }) => {
  await page.goto('/#/pages/tabBar/home/activitypage?activity=2&sty=7')
  const search = page.getByPlaceholder('请输入想搜索的商品名称')
  await search.fill('铅笔')
  await search.press('Enter')
  // A count of zero would also be met by an empty list, so the next line asks for a card that does
  // match.
  await expect(cards(page).filter({ hasNotText: '铅笔' })).toHaveCount(0)
  await expect(cards(page).first()).toContainText('铅笔')
  // Under another tab the list follows what stands in the field now.
  await search.fill('')
  await page.getByRole('tab', { name: '美食零食' }).click()
  await expect(cards(page).first()).toBeVisible()
  await page.route('**/getGoods_categoriesList?*', async route => {
    await wait(300)
    await route.continue()
  })
  await search.fill('没有的东西')
  await search.press('Enter')
  await expect(page.getByText('暂无相关商品')).toBeVisible()
  // Nobody scrolls, so nothing more is asked for.
  const more = page.waitForRequest('**/getGoods_categoriesList?*', { timeout: 1500 })
  // Here the timeout is the success: a request within 1.5 seconds would fulfil the promise and
  // fail the test. The wait begins after the empty result has appeared, so the search's own
  // request is not counted.
  await expect(more).rejects.toThrow('Timeout')

  await page.goto('/#/pages/tabBar/home/activitypage?activity=2&sty=999')
  await expect(page.getByRole('alert').filter({ hasText: '活动已结束' })).toHaveCount(2)
})

test('an activity without a list of goods does not load them all', async ({ page, mall, asked }) => {
  mall.store.homeActivities.update(7, { goods_list: 3 })
  await page.goto('/#/pages/tabBar/home/activitypage?activity=2&sty=7')
  await expect(page.getByRole('timer')).toBeVisible()
  // Waits until the network is quiet, so that a second request for the list would be counted too.
  await page.waitForLoadState('networkidle')
  expect(asked.filter(path => path.endsWith('/getGoods_categoriesList'))).toHaveLength(1)
})

test('the other home page leads through a category to its goods and back to the same place', async ({
  page,
}) => {
  await page.goto('/#/pages/tabBar/home/homes')
  await page.getByRole('tab', { name: '美食零食' }).click()
  await page.getByRole('button', { name: '更多' }).click()
  await expect(page.getByRole('dialog').getByRole('button', { name: '地方特产' })).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: '坚果炒货' }).click()
  await expect(page).toHaveURL(/goods-list\?fid=\d+&sid=\d+$/)
  await page.goBack()

  await expect(cards(page)).toHaveCount(10)
  await cards(page).last().scrollIntoViewIfNeeded()
  await expect(cards(page)).toHaveCount(20)
  const scrolled = () => page.getByRole('main').evaluate(main => main.scrollTop)
  const place = await scrolled()
  // The tenth card was scrolled into view before, so the click need not move the list, and `place`
  // still holds when the page is left.
  await cards(page).nth(9).click()
  await expect(page).toHaveURL(/\/pages\/goods\/goods\?id=\d+$/)
  await page.goBack()
  await expect.poll(scrolled).toBe(place)
})
