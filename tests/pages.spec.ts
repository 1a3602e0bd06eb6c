/*
 * Checks how the app moves between pages: the bar of main screens, back and forward, links,
 * reloads, focus, scroll positions, updates and failing servers. The tests steer by the browser's
 * history as a user would, and compare the address, the page shown and the position that the app
 * writes into history.state. Since moves are carried out with a delay, most checks wait or poll.
 * Where a response or a load is expected, waiting for it starts before the action that causes it.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { openOnTop } from './phone'

const tab = (page: Page, name: string) =>
  page.getByRole('navigation', { name: '主导航' }).getByRole('button', { name })

/**
 * The app numbers its history entries: 0 is the bottom, and each page opened on top adds one.
 * Undefined means that the app has not marked the entry yet.
 */
const depth = (page: Page) => page.evaluate(() => history.state?.position as number)

test('the bar from the server leads through the five main screens', async ({ page }) => {
  // With a city known, the services tab does not ask for the location.
  await page.addInitScript(() => (localStorage.orbmart = JSON.stringify({ Userposition: '杭州市' })))
  await page.goto('/')
  for (const [name, path] of [
    ['服务', 'category/category'],
    ['活动', 'cosmetic/activity'],
    ['消息', 'msg/msg'],
    ['我的', 'user/user'],
    ['首页', 'home/home'],
  ]) {
    await tab(page, name).click()
    await expect(page).toHaveURL(new RegExp(`#/pages/tabBar/${path}$`))
    await expect(tab(page, name)).toHaveAttribute('aria-current', 'page')
  }
  // Five screens were visited and the last tap was on home, so nothing may have piled up beneath
  // or above it.
  expect(await depth(page)).toBe(0)

  await tab(page, '活动').click()
  await expect(page).toHaveURL(/cosmetic\/activity$/)
  await page.goBack()
  await expect(page).toHaveURL(/home\/home$/)
})

test('a main screen is as the user left it, by the bar and by back', async ({ page, mall }) => {
  const eggs = mall.store.goods.all().find(({ name }) => name.startsWith('散养土鸡蛋'))!
  await page.goto('/')
  const main = page.getByRole('main')
  await expect(main.getByText(eggs.name)).toBeVisible()
  // Reads the position back instead of trusting 900, because the browser stops at the end of a
  // shorter page.
  const place = await main.evaluate(async element => {
    element.scrollTo(0, 900)
    return element.scrollTop
  })
  for (const [name, path] of [
    ['消息', 'msg/msg'],
    ['活动', 'cosmetic/activity'],
  ]) {
    await tab(page, name).click()
    await expect(page).toHaveURL(new RegExp(`${path}$`))
    // The name changes while home is covered, and differs in each round. Seeing it proves that
    // home has read its goods again, and the poll below that the new content did not move the
    // scroll position.
    mall.store.goods.update(eggs.ID, { name: `${name}之后的鸡蛋` })
    await tab(page, '首页').click()
    await expect(main.getByText(`${name}之后的鸡蛋`)).toBeVisible()
    await expect.poll(() => main.evaluate(element => element.scrollTop)).toBe(place)
    expect(await depth(page)).toBe(0)
  }
  // Home by the bar was a step back, so the activity screen of the last round still lies ahead in
  // the history.
  await page.goForward()
  await expect(page).toHaveURL(/cosmetic\/activity$/)
  await page.goBack()
  await expect(page).toHaveURL(/home\/home$/)
  await expect.poll(() => main.evaluate(element => element.scrollTop)).toBe(place)
})

test('a link opens its page, a reload keeps it, and back leads home', async ({ page }) => {
  await page.goto('/#/pages/user/setting/setting?from=link')
  await expect(page.getByRole('heading', { name: '我的设置' })).toBeVisible()
  await page.reload()
  await expect(page.getByRole('heading', { name: '我的设置' })).toBeVisible()
  await page.getByRole('button', { name: '回到首页' }).click()
  await expect(page).toHaveURL(/home\/home$/)
})

test('back leads home from a main screen that a link opened', async ({ page }) => {
  await page.goto('/#/pages/tabBar/cosmetic/activity')
  // Tapping the screen that is already shown, then reloading, must not disturb the home screen
  // that back is expected to find beneath the linked one.
  await tab(page, '活动').click()
  await page.reload()
  await expect(tab(page, '活动')).toHaveAttribute('aria-current', 'page')
  await page.goBack()
  await expect(tab(page, '首页')).toHaveAttribute('aria-current', 'page')
  expect(await depth(page)).toBe(0)
})

test('when the browser gives up a step back, the address still follows the page that is shown', async ({
  page,
}) => {
  await page.goto('/')
  await openOnTop(page, '/pages/protocol/privacy/privacy')
  await expect(page).toHaveTitle('隐私协议')
  // Replaces the browser's jump by one that fails like an aborted traversal. It restores the real
  // method on its first call, so just the click below meets it. Replacement and click share one
  // evaluate, leaving no gap for another call.
  await page.evaluate(() => {
    const { traverseTo } = Navigation.prototype
    Navigation.prototype.traverseTo = function () {
      Navigation.prototype.traverseTo = traverseTo
      return { committed: Promise.reject(), finished: Promise.reject() } as never
    }
    document.querySelector<HTMLElement>('[aria-label=返回]')!.click()
  })
  // Title and address are checked together: a page that closed while the address stayed behind
  // would fail here, and so would the next page opened on top.
  await expect(page).toHaveTitle('橙屿')
  await expect(page).toHaveURL(/home$/)
  await openOnTop(page, '/pages/user/setting/about')
  await expect(page).toHaveTitle('关于橙屿')
  await expect(page).toHaveURL(/about$/)
})

test('an unknown page says so and shows the way home', async ({ page }) => {
  await page.goto('/#/pages/nowhere')
  await expect(page.getByText('页面不存在').last()).toBeVisible()
  await page.getByRole('main').getByRole('button', { name: '回到首页' }).click()
  await expect(page).toHaveURL(/home\/home$/)
})

test('ten pages deep, each returns with its scroll position and its typed text', async ({ page }) => {
  await page.goto('/')
  // The same page is opened ten times with different queries, so state kept by path alone would
  // mix up the typed names.
  const route = (index: number) => `/pages/login/login?shopid=${index}`
  for (let index = 1; index <= 10; index++) {
    await openOnTop(page, route(index))
    // The next page may be opened only when this one has its place in the history.
    await expect.poll(() => depth(page)).toBe(index)
    await page.getByPlaceholder('请输入账号/手机号').fill(`buyer${index}`)
    // The login page is too short to scroll, so a tall block is added. Page 9, for instance, is
    // left at 900 with "buyer9" and must come back with both.
    await page.getByRole('main').evaluate((main, top) => {
      main.firstElementChild!.append(Object.assign(document.createElement('div'), { style: 'height:3000px' }))
      main.scrollTop = top
    }, index * 100)
  }
  for (let index = 9; index >= 1; index--) {
    await page.goBack()
    await expect(page).toHaveURL(new RegExp(`shopid=${index}$`))
    await expect(page.getByPlaceholder('请输入账号/手机号')).toHaveValue(`buyer${index}`)
    await expect.poll(() => page.getByRole('main').evaluate(main => main.scrollTop)).toBe(index * 100)
  }
  // The loop ended on page 1, so one step forward is page 2.
  await page.goForward()
  await expect(page).toHaveURL(/shopid=2$/)
})

test('the focus goes with the page and returns to what opened it', async ({ page, signIn }) => {
  await signIn('buyer01')
  await page.goto('/')
  const opener = page.getByRole('tab', { name: '美食零食' })
  await opener.focus()
  await openOnTop(page, '/pages/login/login')
  await expect(page.getByRole('heading', { name: '登录' })).toBeVisible()
  // The page itself takes the focus, so that a screen reader starts at its top and not at the
  // opener beneath.
  await expect.poll(() => page.evaluate(() => document.activeElement?.matches('.page'))).toBe(true)
  await page.goBack()
  await expect(opener).toBeFocused()

  await opener.click()
  const more = page.getByRole('button', { name: '更多' })
  await more.click()
  const sheet = page.getByRole('dialog', { name: '美食零食' })
  await expect(sheet).toBeFocused()
  await sheet.getByRole('button', { name: '关闭' }).click()
  await expect(more).toBeFocused()

  await openOnTop(page, '/pages/user/order_list/order_list')
  const search = page.getByRole('button', { name: /^搜索订单/ })
  await search.click()
  await expect(page.getByRole('textbox', { name: '搜索内容' })).toBeFocused()
  await page.goBack()
  await expect(search).toBeFocused()
})

test('home closes even more pages than the browser remembers', async ({ page }) => {
  await page.goto('/')
  await expect(tab(page, '首页')).toBeVisible()
  // Chromium keeps 50 entries of history, so after 55 pages the entry of home is gone and cannot
  // be jumped to. The loop waits for the app to number each entry before it sets the next address.
  await page.evaluate(async () => {
    for (let index = 1; index <= 55; index++) {
      location.hash = `/pages/nowhere?index=${index}`
      while (history.state?.position !== index) await new Promise(requestAnimationFrame)
    }
  })
  await page.getByRole('main').getByRole('button', { name: '回到首页' }).click()
  await expect(page).toHaveURL(/home\/home$/)
  await openOnTop(page, '/pages/user/setting/about')
  await expect(page.getByRole('heading', { name: '关于橙屿' })).toBeVisible()
  await page.goBack()
  await expect(tab(page, '首页')).toBeVisible()
})

test('a new version is offered once, and starts on the page below', async ({ page }) => {
  const edition = { edition_number: 101, edition_issue: 1, edition_name: '1.1.0' }
  await page.route('**/getEditionList?*', route =>
    route.fulfill({ json: { code: 0, data: { list: [edition] } } }),
  )
  await page.goto('/#/pages/user/setting/about')
  const offer = page.getByRole('dialog', { name: '版本更新' })
  await expect(offer).toBeVisible()

  const asked = page.waitForResponse('**/getEditionList?*')
  // Makes the app ask for editions again, as when the user returns to it. The offer already open
  // must not get a twin.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await asked
  await expect(offer).toHaveCount(1)

  // The server still serves the old build, which does not ask again.
  const restarted = page.waitForEvent('load')
  // The restart can be quick, so both waits are set up before the click.
  const askedAgain = page.waitForResponse('**/getEditionList?*')
  await offer.getByRole('button', { name: '立即更新' }).click()
  await restarted
  await askedAgain
  await expect(page.getByRole('heading', { name: '关于橙屿' })).toBeVisible()
  await expect(offer).toHaveCount(0)

  // An unreadable edition in the address counts as none: the page says that the version is the
  // latest and offers no update.
  await page.goto('/#/pages/update/update?obj=garbage')
  await expect(offer).toHaveText(/^\s*已是最新版本\s*确定\s*$/)
})

test('a silent update waits for the next start when the user is typing', async ({ page, mall }) => {
  let starts = 0
  // Counts loads of the document: isNavigationRequest is true for those and false for scripts,
  // pictures and data.
  page.on('request', request => void (starts += Number(request.isNavigationRequest())))
  await page.goto('/#/pages/login/login')
  const account = page.getByPlaceholder('请输入账号')
  await account.click()
  await account.pressSequentially('buyer')
  mall.store.editions.update(1, { edition_number: 101, package_type: 1, edition_silence: 1 })
  const asked = page.waitForResponse('**/getEditionList?*')
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await asked
  // The pause of 200 ms between the keys gives a silent update the time to strike while the user
  // types. A reload here would empty the field.
  await account.pressSequentially('01', { delay: 200 })
  await expect(account).toHaveValue('buyer01')

  await page.reload()
  // The three loads are the first visit, the reload by the test, and the one with which the app
  // then takes the update.
  await expect.poll(() => starts).toBe(3)
})

test('a launch argument opens its page once', async ({ page }) => {
  await page.goto(`/?launch=${encodeURIComponent('chengyu://pages/user/setting/about?from=app')}`)
  await expect(page.getByRole('heading', { name: '关于橙屿' })).toBeVisible()
  // A slash right before the "#" means that the launch query has left the address, so a reload
  // would not open the page by it again.
  await expect(page).toHaveURL(/\/#\/pages\/user\/setting\/about\?from=app$/)
  await page.goBack()
  await expect(page).toHaveURL(/home\/home$/)
})

test.describe('with movement', () => {
  test.use({ contextOptions: { reducedMotion: 'no-preference' } })

  test('a page slides in and out, and quick taps leave one page behind', async ({ page }) => {
    await page.goto('/')
    await expect(tab(page, '首页')).toBeVisible()
    // The left edge of each page that is in the document. [0] stands for a single page at rest;
    // during a slide there are two.
    const places = () =>
      page
        .locator('.page')
        .evaluateAll(pages => pages.map(one => Math.round(one.getBoundingClientRect().left)))
    // Watched from inside: it lasts a moment, which a busy machine would miss from outside.
    const isSliding = page.waitForFunction(() => document.querySelectorAll('.page').length === 2)
    await openOnTop(page, '/pages/login/login')
    await isSliding
    await expect.poll(places).toEqual([0])

    // The user goes back at every moment of the slide.
    await page.evaluate(async () => {
      // Goes back after 0, 40, 80 and so on up to 400 ms, and fills each round up to 400 ms in
      // all, so the slide is interrupted early, midway and late.
      for (let pause = 0; pause <= 400; pause += 40) {
        location.hash = `/pages/login/login?pause=${pause}`
        await new Promise(resolve => setTimeout(resolve, pause))
        history.back()
        await new Promise(resolve => setTimeout(resolve, 400 - pause))
        // While a busy browser is still on its way back, the next step would count from where it is going.
        while (location.hash.includes('pause')) await new Promise(resolve => setTimeout(resolve, 10))
      }
    })
    await expect.poll(places).toEqual([0])
    await expect(page).toHaveURL(/login\/login$/)

    // The second tap of a double tap hits the page that is already sliding out.
    await openOnTop(page, '/pages/user/setting/about')
    await expect(page.getByRole('heading', { name: '关于橙屿' })).toBeInViewport({ ratio: 1 })
    await expect.poll(places).toEqual([0])
    // Both clicks go to the same element from inside the page, 60 ms apart, so the second still
    // hits the button of the page that is leaving. Were it counted, login would close as well.
    await page.getByRole('button', { name: '返回' }).evaluate((button: HTMLElement) => {
      button.click()
      setTimeout(() => button.click(), 60)
    })
    await expect.poll(places).toEqual([0])
    await expect(page).toHaveURL(/login\/login$/)
  })
})

test.describe('when the server misbehaves', () => {
  for (const [what, answer] of [
    ['it is gone', undefined],
    ['it answers garbage', { body: '<html>502' }],
  ] as const) {
    test(`${what}, the app starts with the bar of the last run and says so`, async ({ page }) => {
      // The first start goes well, so that the phone has a bar to remember for the second.
      await page.goto('/')
      await expect(tab(page, '我的')).toBeVisible()
      // Just the data requests fail. The app's own scripts still load, so it can start and tell
      // the user.
      await page.route('**/api/**', route => (answer ? route.fulfill(answer) : route.abort()))
      await page.reload()
      await expect(page.getByRole('alert')).toHaveText('网络异常，请稍后重试')
      await tab(page, '我的').click()
      await expect(page).toHaveURL(/user\/user$/)
    })
  }

  test('a full storage is told once and the app goes on, without loading itself anew for an update', async ({
    page,
    mall,
  }) => {
    mall.store.editions.update(1, { edition_number: 101, package_type: 1, edition_silence: 1 })
    let starts = 0
    page.on('request', request => void (starts += Number(request.isNavigationRequest())))
    // Runs before the app's own scripts, so that even its first attempt to store something fails.
    await page.addInitScript(() => {
      Storage.prototype.setItem = () => {
        throw new DOMException('full', 'QuotaExceededError')
      }
    })
    await page.goto('/')
    await expect(page.getByText('手机存储空间不足')).toBeVisible()
    await tab(page, '我的').click()
    await expect(page).toHaveURL(/user\/user$/)
    // The silent edition is on offer here too, but the page was loaded once and must stay so. In
    // the test with typing, the same edition ends in a load by the app itself.
    expect(starts).toBe(1)
  })
})
