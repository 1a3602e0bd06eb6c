/*
 * Drives the goods list of a category and some narrow layouts in a real browser. The first two
 * tests follow the list through one failed request to its end, back from a card to its place, and
 * into a category without goods. The others repeat the same checks for four pairs of width and
 * text size and measure the rendered page. `uprightCards` and `damagedSums` are handed to
 * `evaluate`, so they run inside the page and can use nothing but their argument and the DOM.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { toEnd } from './phone'

const cards = (page: Page) => page.getByRole('main').getByRole('link')

test('a category lists all its goods to the end, and a card leads back to its place', async ({ page }) => {
  const asked: string[] = []
  // Page 2 fails once: the flag drops before the abort, so the retry gets through to the server.
  let failing = true
  await page.route('**/getShop_goodsList?*', async route => {
    const number = new URL(route.request().url()).searchParams.get('page')!
    asked.push(number)
    if (number !== '2' || !failing) return route.continue()
    failing = false
    return route.abort()
  })
  // The wait starts before the navigation, or the first answer could pass unseen.
  const first = page.waitForResponse('**/getShop_goodsList?*')
  await page.goto('/#/pages/grid/grid?id=100&title=水果生鲜')
  await expect(page.getByRole('heading', { name: '水果生鲜' })).toBeVisible()
  const { total } = (await (await first).json()).data
  expect(total).toBeGreaterThan(20)

  await expect(cards(page)).toHaveCount(10)
  await toEnd(page)
  await page.getByRole('button', { name: '点此重试' }).click()
  // With a total of 34 the loop expects 20 and 30 cards, and the line after it 34. With a total of
  // 30 it ends after 20.
  for (let count = 20; count < total; count += 10) {
    await expect(cards(page)).toHaveCount(count)
    await toEnd(page)
  }
  await expect(cards(page)).toHaveCount(total)
  await expect(page.getByText('没有更多了')).toBeVisible()
  // A total of 34 makes four pages, so the requests are 1, the failed 2, and then 2, 3 and 4.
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

test.describe('on small phones and with large text', () => {
  for (const [width, text] of [
    [320, 100],
    [320, 130],
    [390, 100],
    [390, 130],
  ]) {
    test(`${width} px and ${text} %: upright photos leave name and price in sight, nothing sticks out, no sum is cut or broken`, async ({
      page,
      signIn,
    }) => {
      await signIn('buyer01')
      await page.setViewportSize({ width, height: 844 })
      await page.addInitScript(size => {
        const follow = () => (document.documentElement.style.fontSize = `${size}%`)
        document.addEventListener('DOMContentLoaded', follow)
      }, text)
      for (const route of ['/grid/grid?id=100', '/shop/shophome/shophome?shopid=301', '/tabBar/user/user']) {
        // The routes differ in their hash alone, which loads no new document; the blank page in
        // between forces one.
        await page.goto('about:blank')
        await page.goto(`/#/pages${route}`)
        const main = page.getByRole('main')
        // The user page is awaited by a text, the others by a first upright card that fits.
        // Without such a wait the next check would pass on an empty list.
        if (route.startsWith('/tabBar')) await expect(main.getByText('详情')).toBeVisible()
        else await expect.poll(() => main.evaluate(uprightCards)).toContain('fits')
        expect(await main.evaluate(uprightCards)).not.toContain('hidden')
        expect(await main.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0)
      }
      for (const route of ['/shop/shophome/samehome?shopid=301', '/aggregatedlink/mylinklist']) {
        await page.goto(`/#/pages${route}`)
        const main = page.getByRole('main')
        await expect(main.getByText(/￥\s*\d+\.\d\d|补贴价/).first()).toBeVisible()
        expect(await main.evaluate(damagedSums)).toEqual([])
      }
    })
  }
})

/** Sums that go on in a second line, or don't fit into their place. */
const damagedSums = (main: Element) =>
  [...main.querySelectorAll('.small-goods .price, dd.money')]
    .filter(sum => {
      // A range measures the text itself, whatever the size of the element around it.
      const range = document.createRange()
      range.selectNodeContents(sum)
      const { right, height } = range.getBoundingClientRect()
      // At a font size of 16 px, a sum higher than 32 px counts as broken. One pixel beyond the
      // parent's right edge is tolerated.
      const line = parseFloat(getComputedStyle(sum).fontSize)
      return height > 2 * line || right > sum.parentElement!.getBoundingClientRect().right + 1
    })
    .map(sum => sum.textContent)

/** What becomes of name and price on the cards whose photo is higher than wide. */
const uprightCards = (main: Element) =>
  [...main.querySelectorAll('.goods-card')]
    .filter(card => {
      // Both natural sizes are 0 until the photo has loaded, so its card is left out until then.
      const photo = card.querySelector('img')
      return photo && photo.naturalHeight > photo.naturalWidth
    })
    .map(card => {
      const frame = card.getBoundingClientRect()
      const isIn = [...card.querySelectorAll('.name, .price b')].every(part => {
        const { top, bottom, left, right } = part.getBoundingClientRect()
        return top >= frame.top && bottom <= frame.bottom && left >= frame.left && right <= frame.right
      })
      return isIn ? 'fits' : 'hidden'
    })
