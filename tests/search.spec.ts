/*
 * Searches goods and shops, and opens lists by category, chain and shop. What should be found is
 * worked out from the store with the same conditions the page is given, then compared with the
 * cards on the screen. Lists grow by ten when scrolled to the end, which many of the expected
 * counts build on.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { refuse } from './network'
import { button, toEnd } from './phone'

const cards = (page: Page) => page.locator('.goods-card:visible')
const field = (page: Page) => page.getByRole('textbox', { name: '搜索内容' }).and(page.locator(':visible'))

async function searchFor(page: Page, word: string) {
  await field(page).fill(word)
  await field(page).press('Enter')
}

test('a search is sorted and narrowed, keeps its place while a goods page is open, and each filter can be undone', async ({
  page,
  mall,
}) => {
  await page.goto('/#/pages/search/search')
  // If the & weren't encoded in the address, the search would be for the first character alone and
  // would find goods. The spaces around the word are dropped, as the history at the end shows.
  await searchFor(page, '  装&')
  await expect(page.getByText('暂无商品')).toBeVisible()
  await searchFor(page, '装')
  await button(page, '价格').click()
  // After the first tap the button is named for its order, low to high. The second tap reverses
  // that, so the dearest goods come first.
  await button(page, '价格，从低到高').click()
  await button(page, '筛选').click()
  const sheet = page.getByRole('dialog', { name: '筛选' })
  await sheet.getByRole('textbox', { name: '最高价' }).fill('0')
  await sheet.getByRole('textbox', { name: '最低价' }).fill('9.99')
  await expect(page.getByText('最高价应大于0')).toBeVisible()
  await sheet.getByRole('textbox', { name: '最高价' }).fill('60')
  await button(page, '包邮').click()
  await button(page, '确认').click()

  // Prices are stored in hundredths: 9.99 becomes 999 and 60 becomes 6000, both included.
  const found = mall.store.goods
    .all()
    .filter(goods => goods.name.includes('装') && goods.status === 2 && goods.isOnSale && goods.remainCount)
    .filter(({ marketPrice }) => marketPrice >= 999 && marketPrice <= 6000)
  const free = found.filter(({ freight }) => freight === 0)
  const dearest = Math.max(...free.map(({ marketPrice }) => marketPrice))
  await expect(cards(page).first()).toContainText(String(Math.floor(dearest / 100)))
  await toEnd(page)
  await expect(cards(page)).toHaveCount(20)

  // The eighteenth card belongs to the second portion, so coming back has to restore both portions
  // as well as the scroll position. Its box is measured against the window and must be the same as
  // before.
  const last = cards(page).nth(17)
  await last.scrollIntoViewIfNeeded()
  const place = await last.boundingBox()
  await last.click()
  await expect(page).toHaveURL(/goods\/goods\?id=\d+$/)
  await page.goBack()
  await expect(last).toBeInViewport()
  await expect.poll(() => last.boundingBox()).toEqual(place)

  await button(page, '取消包邮').click()
  await expect(button(page, '取消9.99-60元')).toBeVisible()
  await expect(button(page, '取消包邮')).toBeHidden()
  // With 25 goods this sees 10, then 20, and the line after the loop sees 25. With exactly 20 the
  // loop ends after 10.
  for (let count = 10; count < found.length; count += 10) {
    await expect(cards(page)).toHaveCount(count)
    await toEnd(page)
  }
  await expect(cards(page)).toHaveCount(found.length)

  await page.goBack()
  await expect(page.getByRole('listitem')).toHaveText(['装', '装&'])
})

test('a search that finds nothing says so; one that fails does not look like it', async ({ page }) => {
  await page.goto('/#/pages/goods/goods-list/searchgoods-list?search=%E6%81%90%E9%BE%99')
  await expect(page.getByText('暂无商品')).toBeVisible()
  await expect(cards(page)).toHaveCount(0)

  await refuse(page, '/getShop_goodsList', '稍后再试')
  await searchFor(page, '脐橙')
  await expect(button(page, '点此重试')).toBeVisible()
  // A failure must not be shown as an empty result.
  await expect(page.getByText('暂无商品')).toBeHidden()
  await button(page, '点此重试').click()
  await expect(cards(page).first()).toContainText('脐橙')

  // Sorted is what the field says, also when nobody has tapped "搜索".
  await field(page).fill('白茶')
  await button(page, '销量').click()
  await expect(cards(page).first()).toContainText('白茶')
})

test('a shop is found by its name and opened', async ({ page }) => {
  await page.goto('/#/pages/search/search')
  await page.getByRole('combobox', { name: '搜索类型' }).selectOption('店铺')
  await searchFor(page, '果然')
  await button(page, '果然鲜生 进店逛逛').click()
  await expect(page).toHaveURL(/shophome\/\w+\?(shop)?id=301/)
  await page.goBack()
  await searchFor(page, '没有这家')
  await expect(page.getByText('暂无店铺')).toBeVisible()
})

test('a category lists its goods under the tabs of its children, then others', async ({ page, mall }) => {
  const services = mall.store.categories.all().filter(({ parentId }) => parentId === 1207)
  const { ID, name } = services[0]
  const children = mall.store.categories.all().filter(({ parentId }) => parentId === ID)
  await page.goto(`/#/pages/goods/goods-list/shopgoods-list?shopid=314&fid=1207&sid=${ID}`)
  await expect(page.getByRole('tab')).toHaveText(['推荐', ...children.map(child => child.name)])

  const goods = mall.store.goods.all().filter(item => item.ShopID === 314 && item.third_id === children[1].ID)
  // With no goods here, the counts below would prove little; the name of the category is printed
  // if this fails.
  expect(goods.length, name).toBeGreaterThan(0)
  await button(page, '展开分类').click()
  await button(page, children[1].name).click()
  await expect(page.getByRole('tab', { selected: true })).toHaveText(children[1].name)
  const own = page.locator('.commodity-list').first().locator('.goods-card')
  await expect(own).toHaveCount(goods.length)
  await expect(page.getByText('该栏目下无更多商品，看看其他商品吧')).toBeVisible()
  // The category's own goods and one portion of others: 3 would make 13.
  await expect(cards(page)).toHaveCount(goods.length + 10)
})

test('the goods of a chain name who shares them; the services of a shop are searched there alone', async ({
  page,
  mall,
}) => {
  const results = '/#/pages/goods/goods-list/searchgoods-list'
  await page.goto(`${results}?search=&UserID=5&ChainID=2`)
  // The user in the address of the list is passed on in the link to the goods.
  await expect(cards(page).first()).toHaveAttribute('href', /goods\?id=\d+&userid=5$/)
  await expect(button(page, '筛选')).toBeHidden()

  await page.goto(`${results}?search=${encodeURIComponent('保洁')}&service=316`)
  await expect(button(page, '筛选')).toBeVisible()
  await expect(cards(page).first()).toContainText('保洁')
  // `all` doesn't wait for cards to appear, so the expectation before it has to.
  for (const link of await cards(page).all()) {
    const id = Number(/id=(\d+)/.exec((await link.getAttribute('href'))!)![1])
    expect(mall.store.goods.find(id)!.ShopID).toBe(316)
  }
})
