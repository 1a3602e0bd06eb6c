/*
 * Checks the pages that list services by city and the promotion page, both of which load more as
 * the user scrolls. The service tests record which city and page number were requested and compare
 * that with the cards on the screen. The recorder has to be attached before the page is opened, or
 * it would not hear the first request.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { toEnd } from './phone'

const services = '/#/pages/tabBar/category/category'
/**
 * Takes links only from the section whose heading has the given name, which keeps services and
 * recommended goods apart.
 */
const cards = (page: Page, list: string) =>
  page
    .getByRole('main')
    .locator('section', { has: page.getByRole('heading', { name: list }) })
    .getByRole('link')

/** The cities for which the page has asked services, with the page numbers. */
function watchServices(page: Page) {
  // The array is returned at once and goes on filling, so callers poll it. An entry reads like 杭州市
  // 1.
  const asked: string[] = []
  page.on('request', request => {
    const { searchParams: sent } = new URL(request.url())
    if (sent.has('city_name')) asked.push(`${sent.get('city_name')} ${sent.get('page')}`)
  })
  return asked
}

test('a located user sees the services of the city, and recommended goods after them', async ({
  page,
  context,
}) => {
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 30.25, longitude: 120.17 })
  const asked = watchServices(page)
  await page.goto(services)
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('button', { name: '杭州市' })).toBeVisible()
  await expect.poll(() => asked).toContain('杭州市 1')

  // One scroll may not reach the end, as loading lengthens the page. The short inner timeout lets
  // the block scroll again soon.
  await expect(async () => {
    await toEnd(page)
    await expect(cards(page, '精品推荐').first()).toBeVisible({ timeout: 500 })
  }).toPass()
  // The recommended goods came only after the second page of services had been requested.
  expect(asked.at(-1)).toBe('杭州市 2')

  // After a reload the city must still be known, without the dialog being confirmed again.
  await page.reload()
  await expect(page.getByRole('button', { name: '杭州市' })).toBeVisible()
  // Waits for a card first, since an empty list would also contain no card of another city.
  await expect(cards(page, '精品优选').first()).toBeVisible()
  await expect(cards(page, '精品优选').filter({ hasNotText: '杭州市' })).toHaveCount(0)
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('who refuses to be located picks a city; the next one starts its list again', async ({ page }) => {
  const asked = watchServices(page)
  await page.goto(services)
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '成都' }).first().click()
  // A city with few services: the recommended goods follow at once.
  await expect(cards(page, '精品推荐').first()).toBeVisible()
  expect(asked.at(-1)).toBe('成都市 1')
  await expect(cards(page, '精品优选').filter({ hasNotText: '成都市' })).toHaveCount(0)

  await page.getByRole('button', { name: '成都市' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '上海' }).first().click()
  // Page 1 shows that the count restarts with the new city instead of going on from the last one.
  await expect.poll(() => asked.at(-1)).toBe('上海市 1')
  await expect(cards(page, '精品优选').nth(9)).toBeAttached()
  await toEnd(page)
  await expect.poll(() => asked.at(-1)).toBe('上海市 2')

  await page.getByRole('tab', { name: '家政保洁' }).click()
  await page.getByRole('button', { name: '深度保洁' }).click()
  await expect(page).toHaveURL(/goods-list\?fid=1207&sid=\d+&tid=\d+$/)
})

test('the promotion ranks its best goods, goes on below, and leads to the goods', async ({ page }) => {
  await page.goto('/#/pages/tabBar/cosmetic/activity')
  const goods = page.getByRole('main').getByRole('link')
  await expect(goods.first()).toContainText('1')
  await expect(page.getByRole('heading', { name: '天天低价' })).toBeAttached()
  // count doesn't wait, so the checks above make sure that goods are there before it is taken.
  const before = await goods.count()
  await toEnd(page)
  await expect(goods).toHaveCount(before + 10)

  const chosen = goods.nth(20)
  await chosen.click()
  await expect(page).toHaveURL(/\/pages\/goods\/goods\?id=\d+$/)
  await page.goBack()
  // Going back must restore the loaded goods as well as the scroll position, or the 21st link
  // would be out of view.
  await expect(chosen).toBeInViewport()
})
