/*
 * Walks through the pages of a shop as buyers, guests and staff do: its homes, categories, goods,
 * poster and chat. Three small helpers build the address of a home and find its navigation bar and
 * goods cards. The tests act on the page, and take from `mall.store` what they expect to see or
 * change it there to alter a shop while its pages are open. Where timing matters, an answer is
 * lost or held back before the step that asks for it.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { delayAnswer, loseRequest } from './network'
import { button, openOnTop, readCode, toEnd } from './phone'

/**
 * `home('sphome', 'shopid=307')` gives `/#/pages/shop/shophome/sphome?shopid=307`. The query comes
 * without its question mark.
 */
const home = (page: string, query: string) => `/#/pages/shop/shophome/${page}?${query}`
/**
 * Looks inside the shop's own navigation only, since a button elsewhere on the page may have the
 * same name.
 */
const bar = (page: Page, name: string) =>
  page.getByRole('navigation', { name: '店铺导航' }).getByRole('button', { name })
const cards = (page: Page) => page.getByRole('main').locator('.goods-card')

test('a buyer finds a shop, follows it, walks down its categories, buys there and asks it something', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  // The search is 墨香 in percent-encoding, the beginning of the shop's name.
  await page.goto('/#/pages/shop/shop-list/search-shop-list?search=%E5%A2%A8%E9%A6%99')
  await button(page, '墨香书局 进店逛逛').click()
  await expect(page).toHaveURL(/apphome\?id=313&shopcss=true$/)
  await bar(page, '全部商品').click()
  await expect(page.getByText('0人关注')).toBeVisible()
  await button(page, '+ 关注').click()
  await expect(page.getByText('1人关注')).toBeVisible()

  await page.getByRole('tab', { name: '文具用品' }).click()
  await page.getByRole('tab', { name: '按动中性笔' }).click()
  // Waits until goods of the sibling category have left the list. Without this the next check
  // could read a card from before the tap.
  await expect(cards(page).filter({ hasText: '原木铅笔' })).toHaveCount(0)
  await expect(cards(page).first()).toContainText('按动中性笔')
  await button(page, '返回').last().click()
  await expect(page.getByRole('tab', { name: '原木铅笔' })).toBeHidden()

  await cards(page).first().click()
  await page.getByRole('button', { name: /直接购买/ }).click()
  await page.getByRole('button', { name: /^立即支付/ }).click()
  await expect(page).toHaveURL(/payment\?orderid=\d+$/)
  expect(mall.store.orders.all().at(-1)).toMatchObject({ ShopID: 313 })
  await page.goBack()
  // The order's sheet still lies over the item.
  await button(page, '关闭').click()
  await page.goBack()
  await expect(bar(page, '首页')).toBeVisible()

  await button(page, '客服').click()
  // The shop's number has to turn up three times: in the room, in `ocuid` and in `shopid`. The
  // digits after `dc_` are left open.
  await expect(page).toHaveURL(/chat\?roomid=dc_\d+-1-0_313-2-0&roomtype=3&ocuid=313-2-0&shopid=313$/)

  await openOnTop(page, '/pages/user/follow/follow')
  await expect(page.getByText('墨香书局')).toBeVisible()
})

test('goods fit the marked category and order; a failed page is asked for again', async ({ page, mall }) => {
  await page.goto(home('shophome', 'shopid=301'))
  await loseRequest(page, '/getShopCategoriesGoods')
  await page.getByRole('tab', { name: '时令水果' }).click()
  await button(page, '点此重试').click()
  await page.getByRole('button', { name: '销量' }).click()
  await expect(cards(page).first()).toBeVisible()

  // The second-level categories expected under 时令水果. Goods refer to them by `second_id`, so the
  // names are turned into IDs first.
  const fruit = ['苹果/梨果', '柑橘橙柚', '莓果葡萄', '热带水果']
  const categories = mall.store.categories.all().filter(({ name }) => fruit.includes(name))
  // Works out the list from the store: goods of shop 301 with status 2, on sale and in stock, in
  // one of the four categories, those sold most first. The page has to arrive at the same first
  // card and the same number of cards.
  const best = mall.store.goods
    .all()
    .filter(item => item.ShopID === 301 && item.status === 2 && item.isOnSale && item.remainCount)
    .filter(item => categories.some(({ ID }) => ID === item.second_id))
    .sort((a, b) => b.totalSellCount! - a.totalSellCount!)
  await expect(cards(page).first()).toContainText(best[0].name.slice(0, 8))
  await toEnd(page)
  await expect(page.getByText('没有更多了')).toBeVisible()
  // Counted only after the end of the list was reached, so that a page of goods that is missing or
  // was added twice shows up here.
  await expect(cards(page)).toHaveCount(best.length)
})

test('the code on a poster leads a new buyer through registration to the goods of the shop', async ({
  page,
  mall,
  signIn,
  baseURL,
}) => {
  await signIn('buyer01')
  // A shop without any decoration of its own.
  await page.goto(home('samehome', 'shopid=315'))
  await button(page, '分享').click()
  await page.getByText('生成图片').click()
  const link = await readCode(page.getByRole('img', { name: '海报' }))
  // `uid=5` is the signed-in buyer who shares, and `shopid` is what the registration further down
  // has to keep.
  expect(link).toBe(`${baseURL}/#/pages/login/register?shopid=315&uid=5&from=shareShop&diy=true`)

  // The phone of somebody else, who has never been here.
  await page.evaluate(() => localStorage.clear())
  // Follows the link that was read from the picture, so the poster itself is put to use and not
  // just compared.
  await page.goto(link!)
  await page.getByPlaceholder('请输入账号').fill('newcomer1')
  await page.getByPlaceholder('请输入密码').fill('orange123')
  await page.getByPlaceholder('请再次输入密码').fill('orange123')
  await page.getByPlaceholder('请输入手机号').fill('13911112222')
  await button(page, '获取验证码').click()
  await expect(page.getByText('5分钟内有效').first()).toBeVisible()
  await page.getByPlaceholder('请输入验证码').fill('123456')
  await page.getByRole('checkbox', { name: '同意协议' }).check()
  await button(page, '立即注册').click()
  await button(page, '确定').click()
  await expect(page).toHaveURL(/sphome\?shopid=315$/)
  await expect(cards(page).first()).toBeVisible()
  // The new account must belong to the shop of the poster, not merely have been led to its home.
  expect(mall.people.byAccount(1, 'newcomer1')).toMatchObject({ shop_id: 315 })
})

test('homes hand over to the one that the shop chose, and back leads out of the shop', async ({ page }) => {
  await page.goto('/')
  // Each pair holds the home that is opened and the one that the shop has chosen, which also
  // differ in their parameter: 308 arrives as `shopid` and goes on as `id`.
  for (const [from, to] of [
    ['samehome?shopid=308', 'apphome?id=308&shopcss=true'],
    ['jingdongs?shopid=307', 'sphome?shopid=307'],
  ]) {
    await openOnTop(page, `/pages/shop/shophome/${from}`)
    await expect(page).toHaveURL(home(to.split('?')[0], to.split('?')[1]))
    await bar(page, '我的').click()
    // A single step back has to reach the mall's home. It would not if the hand-over or the tap on
    // 我的 had left an entry of its own in the history.
    await page.goBack()
    await expect(page).toHaveURL(/home\/home$/)
  }
})

test('the way back and the order of the goods stay within reach all the way down', async ({ page }) => {
  await page.goto('/')
  await openOnTop(page, '/pages/shop/shophome/samehome?shopid=307')
  await cards(page).nth(8).scrollIntoViewIfNeeded()
  await button(page, '销量').click()
  // Goes down once more, because sorting may have changed the list and brought the page back up.
  await cards(page).nth(8).scrollIntoViewIfNeeded()
  await button(page, '返回').click()
  await expect(page).toHaveURL(/home\/home$/)
})

test('who comes back to a home with parts of any height finds it where they left it', async ({ page }) => {
  await page.goto(home('sphome', 'shopid=301'))
  await expect(cards(page).first()).toBeVisible()
  await toEnd(page)
  const last = cards(page).last()
  await last.evaluate(card => card.scrollIntoView({ block: 'center' }))
  // The box is measured from the top of the window, so the same `y` after coming back means the
  // same scroll position. A card at 400 may return at 402, but not at 403.
  const place = await last.boundingBox()
  await openOnTop(page, '/pages/user/setting/about')
  await expect(page.getByRole('heading', { name: '关于橙屿' })).toBeVisible()
  await page.goBack()
  // Polled, since the page may need a moment to grow to its former height before it can scroll
  // there.
  await expect.poll(async () => Math.abs((await last.boundingBox())!.y - place!.y)).toBeLessThan(3)
})

test('an app that is bound to one shop stays so when the home hands over', async ({ page }) => {
  await page.goto(home('samehome', 'shopid=308&independence=1'))
  await expect(page).toHaveURL(/apphome/)
  await expect(page.getByRole('img', { name: '木棉服饰' })).toBeVisible()
  // An absent button proves something only once the home is drawn, which is why the shop's picture
  // is awaited first. 设置 does the same for the check on 所属店铺 below.
  await expect(button(page, '回到首页')).toHaveCount(0)
  await bar(page, '我的').click()
  await expect(page.getByText('设置')).toBeVisible()
  await expect(page.getByText('所属店铺')).toBeHidden()
})

test('a shop that is slow to be found holds up nobody who does something else', async ({ page, signIn }) => {
  await signIn('buyer01')
  await page.goto('/')
  await openOnTop(page, '/pages/user/order_list/order_list?tbIndex=1')
  const shop = page.getByRole('button', { name: /果然鲜生/ }).first()
  const find = await delayAnswer(page, '/findHomePageX')
  await shop.click()
  await button(page, '取消订单').first().click()
  // Starts listening before the held answer is let go, since a response that came earlier would be
  // missed.
  const found = page.waitForResponse(/findShop/)
  find()
  await found
  // The page takes a moment to read the answer, and nothing shows that it has.
  await page.evaluate(() => new Promise(resolve => setTimeout(resolve, 500)))
  // The dialog for cancelling the order must still be there to be closed. Had the late answer
  // opened the shop, this tap would find nothing.
  await button(page, '取消').click()
  await expect(page).toHaveURL(/order_list/)

  // This answer is never let go: stepping back alone has to take the loading message away.
  await delayAnswer(page, '/findHomePageX')
  await shop.click()
  await expect(page.getByText('加载中')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('加载中')).toBeHidden()
})

test('a shop that is gone is told as such', async ({ page }) => {
  // An unknown number under either parameter, one that is not a number, and an empty one must all
  // end in the same message.
  for (const route of ['apphome?id=999', 'samehome?shopid=999', 'sphome?shopid=x', 'shophome?shopid=']) {
    await page.goto(`/#/pages/shop/shophome/${route}`)
    await expect(page.getByText('店铺不存在或已关闭').last()).toBeVisible()
  }
})

test('a look that its shop has put away leaves an open page too', async ({ page, mall }) => {
  const { decorations, shopEditions } = mall.store
  decorations.update(2, { navi_text: '本周焕新', navi_bgc: '#ffcc00' })
  // Hides the helper `bar` within this test: here it is the tag that colours the browser's own
  // bar.
  const bar = page.locator('meta[name=theme-color]')
  // With the shop's own answer held back, its goods must already show. Name, title and colour
  // follow when it arrives.
  const showName = await delayAnswer(page, '/shop/findShop')
  await page.goto(home('sphome', 'shopid=307'))
  await expect(page.getByRole('heading', { name: '本周主推' })).toBeVisible()
  showName()
  await expect(page.getByRole('heading', { name: '暖居电器' })).toBeVisible()
  await expect(page).toHaveTitle(/本周焕新/)
  await expect(bar).toHaveAttribute('content', '#ffcc00')

  await openOnTop(page, '/pages/shop/shophome/apphome?id=305')
  await button(page, '茶山故事').click()
  // Both shops are changed while their pages lie in the history. Each step back must therefore
  // show the new state and not what was drawn before.
  decorations.update(2, { is_use: 0 })
  const edition = shopEditions.all().find(({ shop_id }) => shop_id === 305)!
  shopEditions.update(edition.ID, { central_navigation_id: '' })
  await page.goBack()
  await expect(button(page, '茶山故事')).toHaveCount(0)
  await page.goBack()
  await expect(page).toHaveTitle(/暖居电器/)
  await expect(bar).not.toHaveAttribute('content', '#ffcc00')
})

test('a retry stays in the category, and asks for categories that failed', async ({ page }) => {
  // Set before the home is opened, because the categories are asked for on opening. The goods have
  // to appear even so.
  await loseRequest(page, '/getNextCategories')
  await page.goto(home('shophome', 'shopid=313'))
  await expect(cards(page).first()).toBeVisible()
  await button(page, '点此重试').click()
  await page.getByRole('tab', { name: '文具用品' }).click()
  const pens = page.getByRole('tab', { name: '按动中性笔' })
  await expect(pens).toBeVisible()
  await loseRequest(page, '/getShopCategoriesGoods')
  await pens.click()
  await button(page, '点此重试').click()
  await expect(cards(page).first()).toBeVisible()
  // The retry must load the category that failed and leave its tab selected, not fall back to the
  // whole list.
  await expect(pens).toHaveAttribute('aria-selected', 'true')

  await loseRequest(page, '/getShopNextCategories')
  await openOnTop(page, '/pages/shop/shophome/apphome?id=305')
  await button(page, '绿茶白茶').click()
  await button(page, '点此重试').click()
  await expect(page.getByRole('tab', { name: '明前龙井' })).toBeVisible()
})

test('all of the staff see the points of their shop', async ({ page, signIn }) => {
  await signIn('staff02')
  await page.goto(home('shopuser', 'shopid=301'))
  await button(page, '积分').click()
  await expect(page.getByText('积分名称：')).toBeVisible()
})
