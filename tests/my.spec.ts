/*
 * Opens the user page as a guest, a buyer, an owner and a clerk, and checks where its entries lead
 * each of them. The account is signed in before the page opens, as the entries depend on it. An
 * entry that is not allowed has to say so in an alert, while the others are judged by the address
 * that they open.
 */
import { expect, test } from './mall'
import { button } from './phone'

const my = '/#/pages/tabBar/user/user'

test('a guest finds the settings; everything else leads to the sign-in', async ({ page }) => {
  await page.goto(my)
  await button(page, '设置').click()
  await expect(page).toHaveURL(/setting\/setting$/)
  await page.goBack()
  await button(page, '待付款').click()
  await expect(page.getByRole('alert')).toHaveText('请先登录')
  await expect(page).toHaveURL(/login\/login$/)
})

test('a buyer sees what they own, and their orders by state', async ({ page, signIn, mall }) => {
  await signIn('buyer01')
  await page.goto(my)
  await expect(page.getByRole('heading', { name: '昵称:小满' })).toBeVisible()
  await expect(button(page, '邀请列表 1')).toBeVisible()

  // In the sum of assets a point counts as a cent, and each person brought as 200 yuan.
  for (const entry of mall.store.ledger.all()) entry.points = 3890
  // Leaves the buyer and one person brought by them, and no purchases, so that the sum can be
  // foreseen: 200 for that person and 155.6 for 15560 points, which is four times 3890, make
  // 355.6.
  const { chainKeys, chainPurchases } = mall.store
  const own = chainKeys.all().find(({ user_id }) => user_id === 5)!
  const brought = chainKeys.all().find(({ father }) => father === own.ID)!
  for (const { ID } of chainKeys.all()) if (ID !== own.ID && ID !== brought.ID) chainKeys.delete(ID)
  for (const { ID } of chainPurchases.all()) chainPurchases.delete(ID)
  // The store was changed while the page was open; the tap on the tab makes it fetch the figures
  // again.
  await button(page, '我的').click()
  await expect(page.getByRole('button', { name: /资产总和/ })).toContainText('￥355.6元')

  await button(page, '税务中心').click()
  await expect(page.getByRole('alert')).toHaveText('规划设计中')
  await page.getByRole('button', { name: /^退款\/售后/ }).click()
  await expect(page).toHaveURL(/order_list\?tbIndex=6$/)
})

test('an owner opens the shop and its work', async ({ page, signIn }) => {
  await signIn('owner01')
  await page.goto(my)
  await expect(page.getByRole('heading', { name: '果然鲜生' })).toBeVisible()
  await page.getByRole('button', { name: /^待发货 \d+$/ }).click()
  await expect(page).toHaveURL(/ordermanagement\?tbIndex=2$/)
  await page.goBack()
  await button(page, '店员管理').click()
  await expect(page).toHaveURL(/staffmanagement$/)
  await page.goBack()
  await button(page, '进入店铺>>').click()
  await expect(page).toHaveURL(/shophome\/samehome\?shopid=301$/)
})

test('staff open what their roles cover', async ({ page, signIn }) => {
  await signIn('staff02')
  await page.goto(my)
  // Two refusals with different words: managing staff is answered with 无权限, while work outside the
  // clerk's roles gets 员工无权限.
  await button(page, '店员管理').click()
  await expect(page.getByRole('alert')).toHaveText('无权限')
  await button(page, '会员管理').click()
  await expect(page.getByRole('alert')).toHaveText('员工无权限')
  await button(page, '订单管理').click()
  await expect(page).toHaveURL(/ordermanagement$/)
})
