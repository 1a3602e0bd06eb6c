import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { toEnd } from './phone'

const cards = (page: Page) => page.getByRole('main').getByRole('link')

test('a category lists all its goods to the end, and a card leads back to its place', async ({ page }) => {
  const asked: string[] = []
  let failing = true
  await page.route('**/getShop_goodsList?*', async route => {
    const number = new URL(route.request().url()).searchParams.get('page')!
    asked.push(number)
    if (number !== '2' || !failing) return route.continue()
    failing = false
    return route.abort()
  })
  const first = page.waitForResponse('**/getShop_goodsList?*')
  await page.goto('/#/pages/grid/grid?id=100&title=水果生鲜')
  await expect(page.getByRole('heading', { name: '水果生鲜' })).toBeVisible()
  const { total } = (await (await first).json()).data
  expect(total).toBeGreaterThan(20)

  await expect(cards(page)).toHaveCount(10)
  await toEnd(page)
  await page.getByRole('button', { name: '点此重试' }).click()
  for (let count = 20; count < total; count += 10) {
    await expect(cards(page)).toHaveCount(count)
    await toEnd(page)
  }
  await expect(cards(page)).toHaveCount(total)
  await expect(page.getByText('没有更多了')).toBeVisible()
  expect(asked).toEqual([
    '1',
    '2',
    ...Array.from({ length: Math.ceil(total / 10) - 1 }, (_, i) => `${i + 2}`),
  ])

  const last = cards(page).last()
  await last.click()
  await expect(page).toHaveURL(/\/pages\/goods\/goods\?id=\d+$/)
  await page.goBack()
  await expect(last).toBeInViewport()
})

test('a category without goods says so', async ({ page }) => {
  await page.goto('/#/pages/grid/grid?id=999999&title=空')
  await expect(page.getByText('暂无商品')).toBeVisible()
})
