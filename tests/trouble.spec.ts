import { expect, test } from './mall'
import { button, toSay } from './phone'

test('back closes what lies over a page, the uppermost first, and only then leaves it', async ({ page }) => {
  await page.goto('/#/pages/tabBar/home/homes')
  await page.evaluate(() => (location.hash = '/pages/tabBar/home/home'))
  await button(page, '分享').click()
  await page.getByText('生成图片').click()
  await button(page, '查看大图').click()

  const preview = page.locator('.van-image-preview')
  await expect(preview).toBeVisible()
  await page.goBack()
  await expect(preview).toBeHidden()
  await expect(button(page, '查看大图')).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(button(page, '查看大图')).toBeHidden()
  await expect(page).toHaveURL(/home\/home$/)
  await page.goBack()
  await expect(page).toHaveURL(/home\/homes$/)
})

test('on the very first page, back closes a sheet too; a page opened from a sheet has none left below it', async ({
  page,
}) => {
  await page.addInitScript(() => Reflect.deleteProperty(window, 'CloseWatcher'))
  await page.goto('/')
  await page.getByRole('tab', { name: '美食零食' }).click()
  const sheet = page.getByRole('dialog', { name: '美食零食' })
  for (let time = 0; time < 2; time++) {
    await button(page, '更多').click()
    await expect(sheet).toBeVisible()
    await page.goBack()
    await expect(sheet).toBeHidden()
  }
  await button(page, '更多').click()
  await sheet.getByRole('button').last().click()
  await expect(page).toHaveURL(/goods-list/)
  await page.goBack()
  await expect(page).toHaveURL(/home\/home$/)
  await expect(sheet).toBeHidden()
  expect(await page.evaluate(() => history.state.position)).toBe(0)

  await button(page, '更多').click()
  await button(page, '关闭').click()
  await expect(sheet).toBeHidden()
  await expect.poll(() => page.evaluate(() => history.state.isGuard)).toBeUndefined()
})

test('what a tap could not fetch without connection says so, and comes at the next tap', async ({
  page,
  context,
}) => {
  // On a busy machine the app would fetch it ahead before the tap.
  const ahead = '**/assets/QuestionBox-*'
  await page.route(ahead, route => route.abort())
  await page.goto('/')
  await expect(page.locator('.goods-card').first()).toBeVisible()
  for (const [name, part] of [
    ['扫一扫', page.getByRole('dialog', { name: /扫描/ })],
    ['分享', page.getByText('分享到:')],
  ] as const) {
    await context.setOffline(true)
    await Promise.all([toSay(page, '加载失败，请检查网络后重试'), button(page, name).click()])
    await context.setOffline(false)
    await page.unroute(ahead)
    await button(page, name).click()
    await expect(part).toBeVisible()
    await page.goBack()
    await expect(part).toBeHidden()
  }
})

test('a page opened without connection comes back whole, and left-out pictures by themselves', async ({
  page,
  context,
}) => {
  await page.goto('/#/pages/tabBar/home/homes')
  await expect(page.locator('.goods-card').first()).toBeVisible()
  await context.setOffline(true)
  await page.evaluate(() => (location.hash = '/pages/tabBar/home/home'))
  const tryAgain = button(page, '点此重试').last()
  await expect(tryAgain).toBeVisible()
  await expect(page.locator('[data-missing]')).not.toHaveCount(0)

  await context.setOffline(false)
  await expect(page.locator('[data-missing]')).toHaveCount(0)
  await tryAgain.click()
  await expect(page.locator('.goods-card').first()).toBeVisible()
  await expect(page.getByRole('tab', { name: '美食零食' })).toBeVisible()
  await expect(button(page, '五元小铺')).toBeVisible()
})

test('a first start without an answer has the tabs and one way to try again', async ({ page }) => {
  let isDown = true
  await page.route('**/{api,market,mq}/**', route => (isDown ? route.abort() : route.continue()))
  await page.goto('/')
  await expect(button(page, '点此重试')).toHaveCount(1)
  await expect(button(page, '加载失败，点此重试')).toHaveCount(0)
  await expect(button(page, '点此重试')).toBeInViewport()
  await button(page, '我的').click()
  await expect(page).toHaveURL(/user$/)
  await button(page, '首页').click()

  isDown = false
  const goods = page.locator('.goods-card').first()
  await expect(async () => {
    // Home has asked again by itself on coming back, and may have its answer.
    if (!(await goods.isVisible())) await button(page, '点此重试').click({ timeout: 1000 })
    await expect(goods).toBeVisible({ timeout: 5000 })
  }).toPass()
  await expect(page.locator('.marketing-box img')).not.toHaveCount(0)
  await expect(button(page, '五元小铺')).toBeVisible()
  await expect(page.getByRole('tab', { name: '美食零食' })).toBeVisible()
})

test('one message stands for all failed parts of home, and one tap brings them', async ({ page }) => {
  let isDown = true
  await page.route('**/{api,market,mq}/**', route =>
    isDown && !/\/api\/.*oods_categoriesList/.test(route.request().url()) ? route.abort() : route.continue(),
  )
  await page.goto('/')
  await expect(page.locator('.goods-card').first()).toBeVisible()
  await expect(button(page, '点此重试')).toHaveCount(1)
  const others = button(page, '加载失败，点此重试')
  await expect(others).toHaveCount(4)
  await expect(page.getByText('暂无')).toHaveCount(0)

  isDown = false
  await others.nth(2).click()
  await expect(others).toHaveCount(0)
  await expect(button(page, '点此重试')).toHaveCount(0)
  await expect(page.locator('.marketing-box img')).not.toHaveCount(0)
  await expect(button(page, '五元小铺')).toBeVisible()
  await expect(page.getByRole('tab', { name: '美食零食' })).toBeVisible()
})

test('a picture that got lost while its page was covered is there when the page is back', async ({
  page,
}) => {
  await page.goto('/')
  const picture = page.locator('.goods-card img').first()
  await expect(picture).toBeVisible()
  const handle = await picture.elementHandle()
  await page.evaluate(() => (location.hash = '/pages/login/login'))
  await expect(picture).toBeHidden()

  await page.route('**/pictures/**', route => route.abort())
  await handle!.evaluate((lost: HTMLImageElement) => {
    lost.loading = 'eager'
    lost.src += '?again'
    return new Promise(resolve => (lost.onerror = resolve))
  })
  await page.unroute('**/pictures/**')
  await page.goBack()
  await expect.poll(() => picture.evaluate((back: HTMLImageElement) => back.naturalWidth)).toBeGreaterThan(0)
})

test('a form for what is gone says so, also when the answer is merely empty', async ({ page, signIn }) => {
  await signIn('buyer01')
  await page.route(/findShop_Address|getInvoiceheader\?/, route =>
    route.fulfill({ json: { code: 0, data: {} } }),
  )
  for (const [path, text] of [
    ['user/address/edit/edit?type=edit&id=1', '该地址不存在'],
    ['invoicelist/invoiceedit?type=edit&invoiceid=1', '该发票抬头不存在'],
  ]) {
    await page.goto(`/#/pages/${path}`)
    await expect(page.getByText(text)).toBeVisible()
  }
})

test('iPhones preload no script: they never ask again for one whose preloading failed', async ({ page }) => {
  await page.addInitScript(() =>
    Object.defineProperty(navigator, 'vendor', { value: 'Apple Computer, Inc.' }),
  )
  await page.goto('/')
  await page.locator('.goods-card').first().click()
  await expect(page.locator('.price-box')).toBeVisible()
  await expect(page.locator('link[rel$=preload]')).toHaveCount(0)
})
