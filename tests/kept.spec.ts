/*
 * Covers the lists a user keeps: favourite goods, followed shops and, for a shop, its fans. Each
 * test signs in, opens a list, removes an entry or is refused, and compares the rows and messages
 * with the records it prepared. `rows`, `toast` and `choice` find the list entries, the message
 * and the buttons of the open dialog. Since a list loads ten rows at a time, removing one shifts
 * the pages still to come, which is what the first test watches.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { delayAnswer, loseRequest, refuse } from './network'
import { button, toEnd } from './phone'

const rows = (page: Page) => page.getByRole('listitem')
const toast = (page: Page) => page.getByRole('alert')
const choice = (page: Page, name: string) => page.getByRole('dialog').getByRole('button', { name })

test('a removed favourite is gone at once, and no row after it is missing', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  const goods = mall.store.goods.all().slice(0, 13)
  for (const { ID, ShopID } of goods) mall.store.favourites.create({ uid: 5, goodId: ID, shopId: ShopID })
  // The favourite added last is listed first, so this one is the top row and shows as no longer
  // valid; the names are reversed for the same reason.
  goods[12].status = 1
  const names = goods.map(({ name }) => name).reverse()

  await loseRequest(page, '/getUser_collectList')
  await page.goto('/#/pages/user/keep/keep')
  await expect(toast(page)).toHaveText('获取出错')
  await button(page, '点此重试').click()
  await expect(rows(page)).toHaveCount(10)
  await expect(rows(page).first()).toContainText('已失效')

  const answer = await delayAnswer(page, '/deleteUser_collect')
  // The row has to go while the answer is still held back, and the second click of the pair must
  // not take the next row with it.
  await rows(page).first().getByRole('button', { name: '取消收藏' }).dblclick()
  await expect(rows(page).first()).toContainText(names[1])
  answer()
  await expect(toast(page)).toHaveText('取消收藏成功')
  await expect(rows(page)).toHaveCount(10)
  await toEnd(page)
  await expect(rows(page)).toHaveCount(12)
  const shown = await rows(page).locator('.name').allTextContents()
  // Of 13 rows, the first page shows 1 to 10. After a removal the server's second page would begin
  // with the former 12th, so a plain next request would skip the 11th. The full comparison of
  // names rules that out.
  expect(shown).toEqual(names.slice(1))

  await refuse(page, '/deleteUser_collect', '请稍后再试')
  await rows(page).last().getByRole('button', { name: '取消收藏' }).click()
  await expect(toast(page)).toHaveText('请稍后再试')
  // A refused removal leaves the row in the list.
  await expect(rows(page)).toHaveCount(12)
})

test('a followed shop is found among the others, visited and left', async ({ page, mall, signIn }) => {
  await signIn('buyer01')
  // A name of 36 characters must not push the button of another shop's row out of the window.
  mall.store.shops.all().find(({ name }) => name === '云栖茶舍')!.name = '云栖茶舍'.repeat(9)
  await page.goto('/#/pages/user/follow/follow')
  await expect(page.getByRole('heading', { name: '我的关注' })).toBeVisible()
  await expect(rows(page)).toHaveCount(3)
  await expect(button(page, '果然鲜生：更多')).toBeInViewport()
  await page.getByPlaceholder('搜索店铺名称').fill(' 果然 ')
  await page.keyboard.press('Enter')
  await expect(rows(page)).toHaveCount(1)

  const more = rows(page).getByRole('button', { name: '果然鲜生：更多' })
  await more.click()
  await choice(page, '进入店铺').click()
  await expect(page).toHaveURL(/shophome\/samehome\?shopid=301$/)
  await page.goBack()

  const leave = async () => {
    await more.click()
    await choice(page, '不再关注').click()
    await expect(page.getByText('确认不再关注该店铺？')).toBeVisible()
    await choice(page, '确定').click()
  }
  // The server's text is not shown here: a refusal leads to the page's own message, and the shop
  // stays followed.
  await refuse(page, '/updataCollect', 'no')
  await leave()
  await expect(toast(page)).toHaveText('取消关注失败')
  await leave()
  await expect(toast(page)).toHaveText('取消关注成功')
  // The search still applies, so the list is empty although two of the three follows remain.
  await expect(page.getByText('没有符合条件的结果')).toBeVisible()
  expect(mall.store.follows.all().filter(({ user_id }) => user_id === 5)).toHaveLength(2)
})

test('a shop sees who follows it, by time, and removes a fan', async ({ page, signIn }) => {
  await signIn('owner01')
  await page.goto('/#/pages/user/follow/follow')
  await expect(rows(page)).toHaveCount(3)
  await button(page, '筛选').click()
  // Twenty days back, cut to 16 characters: date, T, hours and minutes, the form in which a field
  // for local time takes its value.
  const start = new Date(Date.now() - 20 * 86_400_000).toISOString().slice(0, 16)
  await page.getByLabel('用户关注起始').fill(start)
  await page.getByLabel('用户关注结束').fill(start)
  await button(page, '查询').click()
  await expect(toast(page)).toHaveText('起始时间不能大于等于结束时间')
  // An empty end leaves the period open, and one fan has followed since the start.
  await page.getByLabel('用户关注结束').fill('')
  await button(page, '查询').click()
  await expect(rows(page)).toHaveCount(1)

  await button(page, '阿屿：更多').click()
  await choice(page, '移除粉丝').click()
  await choice(page, '确定').click()
  await expect(toast(page)).toHaveText('移除粉丝成功')
  await expect(rows(page)).toHaveCount(0)
})

test('staff without the role change no fans', async ({ page, signIn }) => {
  await signIn('staff02')
  await page.goto('/#/pages/user/follow/follow')
  await button(page, '阿屿：更多').click()
  await choice(page, '移除粉丝').click()
  // The refusal comes with the tap itself, before any question to confirm.
  await expect(toast(page)).toHaveText('员工权限不足')
})
