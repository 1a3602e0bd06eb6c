/*
 * Walks through the home page as guest, buyer and staff, mostly to see how its feed loads, fails,
 * ends and is restored after a visit elsewhere. Many tests put routes between page and server:
 * some answer in its place, some drop a request, some hold an answer until the test releases it.
 * Such routes and waits are set up before the step that causes the request. `cards` counts the
 * links in the main area, and `asked` reads the query of a caught request, such as its page or
 * category.
 */
import type { Page, Route } from '@playwright/test'
import { expect, test } from './mall'
import { openOnTop, toEnd } from './phone'

const cards = (page: Page) => page.getByRole('main').getByRole('link')
const feed = '**/goods_categories/NoLogIngetGoods_categoriesList?*'
const asked = (route: Route) => new URL(route.request().url()).searchParams

test('a guest looks through a category and the feed, and comes back to the same place', async ({ page }) => {
  await page.goto('/')
  await expect(cards(page).first()).toBeVisible()
  await page.getByRole('tab', { name: '美食零食' }).click()
  await page.getByRole('button', { name: '更多' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '坚果炒货' }).click()
  await expect(page).toHaveURL(/goods-list\?fid=\d+&sid=\d+$/)
  await page.goBack()

  await page.getByRole('tab', { name: '推荐' }).click()
  for (let more = 1; more <= 3; more++) {
    const before = await cards(page).count()
    await toEnd(page)
    await expect(cards(page)).toHaveCount(before + 10)
  }
  // The index starts at 0, so this is the 31st card, which the three loads of ten have brought
  // into the list.
  const chosen = cards(page).nth(30)
  await chosen.scrollIntoViewIfNeeded()
  const place = await page.getByRole('main').evaluate(main => main.scrollTop)
  await chosen.click()
  await expect(page).toHaveURL(/\/pages\/goods\/goods\?id=\d+$/)
  await page.goBack()
  await expect(chosen).toBeInViewport()
  // Being in view is not enough: the scroll position has to return to the very same number, though
  // it may take a moment.
  await expect.poll(() => page.getByRole('main').evaluate(main => main.scrollTop)).toBe(place)

  await page.getByRole('button', { name: '顶部' }).click()
  await expect(page.getByRole('button', { name: '积分商城' }).first()).toBeInViewport()
})

test('who comes back to a long feed finds it whole, without a request', async ({
  page,
  mall,
  asked: requests,
}) => {
  // With 67 goods the feed has six full pages and a seventh with 7. Page 8 would start at 70,
  // where the slice is empty, and that is how the end looks to the app.
  const sold = mall.store.goods.all().slice(0, 67)
  await page.route(feed, async route => {
    const first = (Number(asked(route).get('page')) - 1) * 10
    await route.fulfill({ json: { code: 0, data: { list: sold.slice(first, first + 10) }, msg: '' } })
  })
  await page.goto('/')
  // Counting scrolls to the end first, so polling this function is what pulls in one page after
  // another.
  const length = async () => {
    await toEnd(page)
    return cards(page).count()
  }
  await expect.poll(length).toBeGreaterThanOrEqual(67)
  // Beyond the end there is nothing, however often its reader looks.
  const whole = await length()
  // Each look goes up and down again. The request is awaited together with the scrolling that
  // causes it, since it could be over before a later wait began.
  for (let look = 0; look < 3; look++) {
    await page.getByRole('main').evaluate(main => main.scrollBy(0, -2000))
    await expect(page.getByRole('button', { name: '顶部' })).toBeVisible()
    await Promise.all([page.waitForRequest(feed), toEnd(page)])
    await expect(page.getByText('正在加载…')).toHaveCount(0)
  }
  // Centred, the card has list above and below it, and its box, measured from the window's edge,
  // can be compared after the return.
  const card = cards(page).nth(38)
  await card.evaluate(element => element.scrollIntoView({ block: 'center' }))
  const place = await card.boundingBox()
  await card.click()
  await expect(page).toHaveURL(/\/pages\/goods\/goods\?id=\d+$/)

  // Requests still under way must settle before the count is taken, or a late one would be blamed
  // on going back.
  await page.waitForLoadState('networkidle')
  const before = requests.length
  await page.goBack()
  await expect(card).toBeInViewport()
  await page.waitForLoadState('networkidle')
  // A precision of -1 lets the two positions differ by less than 5 px.
  expect((await card.boundingBox())!.y).toBeCloseTo(place!.y, -1)
  expect(await cards(page).count()).toBe(whole)
  expect(requests.slice(before).filter(path => path.endsWith('/NoLogIngetGoods_categoriesList'))).toEqual([])
})

test('a failed page is asked again, and the end of the feed only when the user comes back to it', async ({
  page,
}) => {
  // The clock must be replaced before the app loads, so that its timers run when the test says so.
  await page.clock.install()
  const pages: string[] = []
  await page.route(feed, async route => {
    const number = asked(route).get('page')!
    pages.push(number)
    // The second request fails whatever it asks for. Later ones beyond page 1 get an empty list,
    // which stands for the end of the feed.
    if (pages.length === 2) return route.abort()
    if (number === '1') return route.continue()
    return route.fulfill({ json: { code: 0, data: { list: [] }, msg: '' } })
  })
  await page.goto('/')
  await expect(cards(page).first()).toBeVisible()
  // A minute of timers passes without scrolling, and no further page may be asked for.
  await page.clock.runFor(60_000)
  expect(pages).toEqual(['1'])

  await toEnd(page)
  await page.getByRole('button', { name: '点此重试' }).click()
  await expect.poll(() => pages).toEqual(['1', '2', '2'])
  // After the empty page, time alone must not cause another request either.
  await page.clock.runFor(60_000)
  expect(pages).toEqual(['1', '2', '2'])

  await page.getByRole('main').evaluate(main => main.scrollTo(0, 0))
  // The button goes once the page has noticed the scrolling.
  await expect(page.getByRole('button', { name: '顶部' })).toBeHidden()
  await toEnd(page)
  // Coming back asks for page 2 once more: an empty answer doesn't move the page number on.
  await expect.poll(() => pages).toEqual(['1', '2', '2', '2'])
})

test('a part that gets no answer keeps nobody from refreshing again', async ({ page }) => {
  await page.goto('/')
  await expect(cards(page).first()).toBeVisible()
  // A handler that does nothing leaves the request open, so the refresh has to finish without this
  // part.
  await page.route('**/getUserNewCoupon?*', () => {})
  await page.getByRole('button', { name: '首页' }).click()
  await expect(page.getByText('正在刷新…')).toBeVisible()
  await expect(page.getByText('正在刷新…')).toBeHidden()
})

test('the goods of a tab that was left do not reach the next one', async ({ page }) => {
  // The executor runs at once, so `arrive` is the resolver from the next line on. Until it is
  // called, the answers for the fruit tab are held back.
  let arrive = () => {}
  const left = new Promise<void>(resolve => (arrive = resolve))
  let fruit = ''
  await page.route(feed, async route => {
    const category = asked(route).get('first_id')
    // The first category asked for is remembered as the fruit tab's. Requests without a category,
    // and those of the next tab, go straight through.
    if (category) fruit ||= category
    if (category && category === fruit) await left
    await route.continue()
  })
  await page.goto('/')
  await page.getByRole('tab', { name: '水果生鲜' }).click()
  await expect.poll(() => fruit).not.toBe('')
  await page.getByRole('tab', { name: '手机数码' }).click()
  await expect(cards(page).first()).toBeVisible()
  const phones = await cards(page).allTextContents()

  const late = page.waitForResponse(response => response.url().includes(`first_id=${fruit}`))
  arrive()
  // The late answer has to be complete before the list is judged. Loading a further page then
  // shows that the phones still come first and nothing was slipped in between.
  await (await late).finished()
  await toEnd(page)
  await expect.poll(() => cards(page).count()).toBeGreaterThan(phones.length)
  expect((await cards(page).allTextContents()).slice(0, phones.length)).toEqual(phones)
})

test('a buyer sees goods like the last opened first', async ({ page, signIn }) => {
  await signIn('buyer01')
  await page.goto('/')
  await cards(page).first().click()
  await expect(page).toHaveURL(/goods\?id=/)
  const id = page.url().split('id=')[1]

  const answer = page.waitForResponse('**/office/findLike?*')
  await page.goto('/')
  const similar = await answer
  // One visit fills all three places: for id 12 the query holds 12,12,12.
  expect(new URL(similar.url()).searchParams.get('id')).toBe([id, id, id].join())
  await expect(cards(page).first()).toContainText((await similar.json()).data.reoff[0].name)
})

test('staff count the chats that their role covers', async ({ page, signIn }) => {
  await signIn('staff02')
  const answer = page.waitForResponse('**/user/sumUnreadNewCount?*')
  await page.goto('/')
  const counted = await answer
  // The role decides what is counted, so both the flag in the request and the sum in the answer
  // are checked.
  expect(new URL(counted.url()).searchParams.get('isOrderEmp')).toBe('1')
  expect((await counted.json()).Data).toBe(2)
  await expect(page.getByRole('button', { name: '消息，有未读' })).toBeVisible()
})

test('a guest is led to sign in for messages', async ({ page }) => {
  await page.goto('/')
  await page.getByRole('main').getByRole('button', { name: '消息' }).click()
  await expect(page.getByText('请先登录')).toBeVisible()
  await expect(page).toHaveURL(/pages\/login\/login$/)
})

test('a category without goods stays empty, and a page that there is not offers the way back', async ({
  page,
}) => {
  await page.goto('/')
  // The pattern needs `first_id`, so a feed asked without a category keeps its goods and the first
  // tab is still filled.
  await page.route(/getGoods_categoriesList\?.*first_id=/, route =>
    route.fulfill({ json: { code: 0, data: { list: [], total: 0 }, msg: '' } }),
  )
  await openOnTop(page, '/pages/tabBar/home/homes')
  await expect(cards(page).first()).toBeVisible()
  await page.getByRole('tab').nth(1).click()
  await expect(page.getByText('暂无商品')).toBeVisible()
  await expect(cards(page)).toHaveCount(0)

  await openOnTop(page, '/pages/shop/shophome/partner?shopid=305')
  await expect(page.getByText('暂无内容')).toBeVisible()
  // The way back leads to the home page that was opened beneath, not out of the app.
  await page.getByRole('main').getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/home\/homes$/)
})

test('a page that the operator composed shows its pictures and videos in order', async ({ page }) => {
  // A type of 1 is a picture, as text or as number, and a block without a type is a video. The
  // answer carries the blocks as a JSON string within the JSON.
  const blocks = [{ fileType: '1' }, {}, { fileType: 1 }].map(block => ({
    ...block,
    address: '/pictures/logo.svg',
  }))
  const data = { retestroom: { component: JSON.stringify(blocks) } }
  await page.route('**/findUniversalPage?ID=3', route => route.fulfill({ json: { code: 0, data, msg: '' } }))
  await page.goto('/#/pages/tabBar/introduce/index?id=3')
  const shown = page.getByRole('main').locator('img, video')
  await expect(shown).toHaveCount(3)
  expect(await shown.evaluateAll(all => all.map(({ tagName }) => tagName))).toEqual(['IMG', 'VIDEO', 'IMG'])
})

test('the first goods wait for no others, and a window too tall to scroll is filled', async ({ page }) => {
  // At this height no scrolling can ask for more, so the page has to go on loading by itself. The
  // route below never answers and must not hold up the goods.
  await page.setViewportSize({ width: 390, height: 3000 })
  await page.route('**/getGoodsListTypeList?*', () => {})
  await page.goto('/')
  await expect(cards(page)).toHaveCount(20)
})

test('the first goods are there before the app is, and what is tapped meanwhile opens', async ({ page }) => {
  /** Opens home without the app, which comes when the test calls what this returns. */
  async function openEarly() {
    let arrive = () => {}
    const released = new Promise<void>(resolve => (arrive = resolve))
    await page.goto('about:blank')
    // Playwright tries the newest route first, so each call holds the script behind its own
    // promise, even though those of earlier calls are released.
    await page.route('**/assets/index-*.js', async route => {
      await released
      await route.continue()
    })
    // The load event would wait for the held script, and the test could never get to release it.
    // Hence the navigation counts as done once the document begins to arrive.
    await page.goto('/', { waitUntil: 'commit' })
    return arrive
  }
  let arrive = await openEarly()
  const goods = page.locator('.goods-card')
  await expect(goods).toHaveCount(6)
  // The app may add further cards, so the first six are compared, by position, size and text:
  // nothing may jump when it takes over.
  const places = () =>
    goods.evaluateAll(cards =>
      cards.slice(0, 6).map(card => {
        const { x, y, width, height } = card.getBoundingClientRect()
        return [x, y, width, height, card.textContent]
      }),
    )
  const before = await places()
  const name = await goods.nth(1).locator('.name').textContent()
  arrive()
  await expect(page.locator('#app .goods-card').first()).toBeVisible()
  expect(await places()).toEqual(before)
  // The early markup has to be gone, or its cards would stand beside those of the app.
  await expect(page.locator('body > .first')).toHaveCount(0)

  arrive = await openEarly()
  // The tap comes before the app exists and has to be carried out once it has started.
  await goods.nth(1).click()
  arrive()
  await expect(page).toHaveURL(/goods\/goods\?id=/)
  await expect(page.getByRole('heading', { name: name! })).toBeVisible()

  arrive = await openEarly()
  await page.locator('.first .messages svg').click()
  arrive()
  await expect(page).toHaveURL(/login\/login/)
})
