/*
 * Follows a web link from the browser to where each device should end: the app at the same page,
 * the app's package, the phone's own browser, or a notice that there is no app. The user agent
 * decides which, so each describe block sets one before a page opens. `watchWindows` has to run
 * before the first `goto`, since its script works only in documents loaded afterwards; the list
 * that it returns fills while the test clicks. The last tests look at the web site itself, also
 * when its content fails to load.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { loseRequest } from './network'

const android = 'Mozilla/5.0 (Linux; Android 14; V2324A) AppleWebKit/537.36 Chrome/126.0 Mobile Safari/537.36'
const iPhone = 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148'
const windows = 'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 Chrome/126.0 Safari/537.36'

const desktop = {
  userAgent: windows,
  viewport: { width: 1440, height: 900 },
  isMobile: false,
  hasTouch: false,
}
/**
 * All that follows `openordown?` is the target page with a query of its own. `%26` and `%3D` keep
 * `from` in one piece: its value is `a&b=1`, and decoding it too early would make a second
 * parameter `b` out of it.
 */
const link = '/#/pages/tabBar/home/openordown?pages/user/setting/about?from=a%26b%3D1&shopid=3'

/** The addresses that the page opens in new windows. */
async function watchWindows(page: Page) {
  // The same array is handed out at once and filled later, whenever the page calls the replaced
  // `window.open`. The call crosses from the browser to the test, so whoever expects an address
  // has to poll for it.
  const opened: string[] = []
  await page.exposeFunction('noteWindow', (address: string) => opened.push(address))
  await page.addInitScript('window.open = address => { noteWindow(address) }')
  return opened
}

test.describe('a web link on an Android phone', () => {
  test.use({ userAgent: android })

  test('goes on in the app at the same page, or gets the app', async ({ page }) => {
    const opened = await watchWindows(page)
    await page.goto(link)
    await page.getByRole('button', { name: '下载橙屿' }).click()
    // `pop` also takes the address out again, so the length of 1 awaited below counts the opening
    // button alone.
    await expect.poll(() => opened.pop()).toMatch(/^http.*\/ChengYu_Mall\.apk$/)
    await page.getByRole('button', { name: '打开橙屿' }).click()
    await expect.poll(() => opened).toHaveLength(1)

    // The address meant for the app goes back to the client as one parameter, encoded as a whole
    // because it has a `?` and `&` of its own. The `from` value must come out with its escapes
    // unchanged.
    await page.goto(`/?launch=${encodeURIComponent(opened[0])}`)
    await expect(page.getByRole('heading', { name: '关于橙屿' })).toBeVisible()
    await expect(page).toHaveURL(/\/about\?from=a%26b%3D1&shopid=3$/)
  })
})

test.describe("a web link in WeChat's browser", () => {
  test.use({ userAgent: `${android} MicroMessenger/8.0.49` })

  test('shows the way to the phone’s own browser', async ({ page }) => {
    const opened = await watchWindows(page)
    await page.goto(link)
    const hint = page.getByRole('button', { name: '请在手机浏览器中打开' })
    for (const name of ['打开橙屿', '下载橙屿']) {
      await page.getByRole('button', { name }).click()
      await hint.click()
      await expect(hint).toBeHidden()
    }
    expect(opened).toEqual([])
  })
})

for (const [device, options] of Object.entries({
  'an iPhone': { userAgent: iPhone },
  'a desktop': desktop,
})) {
  test.describe(`a web link on ${device}`, () => {
    test.use(options)

    test('says that there is no app for it', async ({ page }) => {
      await page.goto(link)
      await page.getByRole('button', { name: '打开橙屿' }).click()
      await expect(page.getByRole('alert')).toHaveText('暂无IOS客户端')
    })
  })
}

test.describe('the web site on a desktop', () => {
  test.use(desktop)

  for (const path of ['official', 'officieapp']) {
    test(`${path} fills the window and leads to the app`, async ({ page }) => {
      const opened = await watchWindows(page)
      await page.goto(`/#/pages/official/${path}`)
      // Waiting for a price such as ￥12.50 proves that the goods have arrived. The width below is
      // measured just once, so it must not be taken before.
      const goods = page.getByRole('button').filter({ hasText: /￥\d+\.\d\d/ })
      await expect(goods).not.toHaveCount(0)
      expect((await page.getByRole('main').boundingBox())?.width).toBe(1440)
      await goods.first().click()
      await expect.poll(() => opened).toEqual([expect.stringMatching(/\/ChengYu_Mall\.apk$/)])
    })
  }
})

test('the web site tells when its content can not be had, and tries again', async ({ page }) => {
  await loseRequest(page, '/office/findOffice')
  await page.goto('/#/pages/official/official')
  await expect(page.getByText('获取配置出错')).toBeVisible()
  await page.getByRole('button', { name: '点此重试' }).click()
  await expect(page.getByText(/￥\d/).first()).toBeVisible()
})
