/*
 * Reads the mall's agreements and its download page as a guest does. The tests compare the title
 * in the page's bar and a passage of the text, then go back and look whether input and position
 * have been kept. Those on downloads replace the answers of the network and judge by the address
 * that the browser asks for, so no package is really fetched.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './mall'

const bar = (page: Page) => page.locator('.page-bar h1')

// Each row has a path, the title in the bar and words from the text itself, so that a page with
// the right title but no text fails.
for (const [path, title, words] of [
  ['protocol/servicesprotocol', '橙屿商城服务协议', '七、法律适用与管辖'],
  ['protocol/privacy/privacy', '隐私协议', '九、联系我们'],
  ['protocol/SDK/SDK', '橙屿第三方SDK目录', '支付宝SDK'],
  ['login/services/privacy', '橙屿商城隐私政策', '七、未成年人的个人信息保护'],
  ['login/services/servicesprotocol', '橙屿商城平台服务协议', '十、法律适用、管辖与其他'],
  ['login/services/services', '先行赔付协议', '九、其他：'],
  ['login/services/settled', '用户协议', '七、隐私'],
  ['login/services/safeguard', '消费者保障措施', '四、消费者保障计划'],
  ['login/services/thirdsdk', '第三方SDK说明协议', 'SDK名称：Vue.js'],
  ['trade-rules/trade-rules', '交易说明', '5. 特别说明'],
]) {
  test(`${title} is there for guests`, async ({ page }) => {
    await page.goto(`/#/pages/${path}?from=link`)
    await expect(bar(page)).toHaveText(title)
    // Headings may stand in the table of contents as well, hence the last match.
    await expect(page.getByText(words, { exact: true }).last()).toBeVisible()
  })
}

test('who signs in reads each agreement and comes back to what was typed', async ({ page }) => {
  await page.goto('/#/pages/login/login')
  const account = page.getByPlaceholder('请输入账号/手机号')
  await account.fill('buyer01')
  // The title is not always the name on the link: 平台服务协议 opens the page that is headed 橙屿商城服务协议.
  for (const [link, title] of [
    ['《橙屿商城平台服务协议》', '橙屿商城服务协议'],
    ['《橙屿商城隐私政策》', '隐私协议'],
    ['《第三方SDK说明协议》', '第三方SDK说明协议'],
  ]) {
    await page.getByRole('button', { name: link }).click()
    await expect(bar(page)).toHaveText(title)
    await expect(page.getByRole('article')).toBeVisible()
    await page.goBack()
    await expect(account).toHaveValue('buyer01')
    // Having read an agreement must not count as having agreed to it.
    await expect(page.getByRole('checkbox', { name: '同意协议' })).not.toBeChecked()
  }
})

test('the landing page leads to a long text, whose contents and links lead on', async ({ page }) => {
  await page.goto('/#/pages/tabBar/home/openordown')
  await page.getByRole('button', { name: '服务协议' }).click()
  await page.getByRole('navigation', { name: '目录' }).getByRole('button', { name: '九、协议的终止' }).click()
  const section = page.getByRole('heading', { name: '九、协议的终止' })
  await expect(section).toBeInViewport()
  // The route itself lives behind the `#`, so a jump to a section must not write its own anchor
  // there.
  await expect(page).toHaveURL(/servicesprotocol$/)

  const policy = page.getByRole('link', { name: '隐私政策' })
  await policy.click()
  await expect(bar(page)).toHaveText('橙屿商城隐私政策')
  await expect(page.getByRole('link', { name: '400-000-0000' })).toHaveAttribute('href', 'tel:400-000-0000')
  await page.goBack()
  await expect(policy).toBeInViewport()
})

test('a text that was lost on its way comes with the next try', async ({ page, context }) => {
  await page.goto('/#/pages/login/login')
  const link = page.getByRole('button', { name: '《橙屿商城隐私政策》' })
  // The sign-in page has to be complete before the network goes away. Only the text is then left
  // to fail.
  await expect(link).toBeVisible()
  await context.setOffline(true)
  await link.click()
  const again = page.getByRole('button', { name: '重试' })
  await expect(again).toBeVisible()
  await context.setOffline(false)
  await again.click()
  await expect(page.getByRole('heading', { name: '隐私权政策' })).toBeVisible()
})

test('a browser gets the package that the operator names, else the one of the build', async ({ page }) => {
  await page.goto('/#/pages/tabBar/user/download')
  const official = page.getByRole('button', { name: '橙屿商城官网下载' })
  // An address that carries quotation marks inside the string, an empty one, and a refusal without
  // any `data`. The last two must both lead to the package of the build.
  for (const answer of [
    { code: 0, data: { reoff: { naving_href: '"http://files.example/new.apk"' } } },
    { code: 0, data: { reoff: { naving_href: '' } } },
    { code: 7, msg: '忙' },
  ]) {
    // Of several routes that match, Playwright takes the one added last, so each round's answer
    // replaces the one before.
    await page.route('**/office/findOffice*', route => route.fulfill({ json: answer }))
    const asked = page.waitForRequest(/\.apk$/)
    // An answer of 204 leaves the browser on the page where it is, so the next round can tap the
    // same button.
    await page.route(/\.apk$/, route => route.fulfill({ status: 204 }))
    await official.click()
    expect((await asked).url()).toMatch(
      answer.data?.reoff.naving_href ? 'http://files.example/new.apk' : /\/outside\/ChengYu_Mall\.apk$/,
    )
  }
})

test.describe("in WeChat's browser", () => {
  // `MicroMessenger` in the user agent is how a page can tell that it runs inside WeChat.
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 14) Chrome/126.0 Mobile MicroMessenger/8.0.49' })

  test('the download page shows the way to the phone’s own browser, or opens the store’s web page', async ({
    page,
  }) => {
    await page.goto('/#/pages/tabBar/user/download')
    await page.getByRole('button', { name: '华为手机：华为应用商店下载' }).click()
    const hint = page.getByRole('dialog', { name: '提示' })
    await expect(hint).toContainText('在浏览器打开')
    await page.keyboard.press('Escape')
    await expect(hint).toBeHidden()

    const asked = page.waitForRequest(/\/o\/simple\.jsp\?pkgname=com\.velnor\.chengyu$/)
    // Answers in place of the store, so the test depends on no outside site. Only the address
    // asked for counts.
    await page.route(/simple\.jsp/, route => route.fulfill({ body: '' }))
    await page.getByRole('button', { name: '应用宝下载' }).click()
    await asked
  })
})
