/*
 * Checks how a buyer keeps delivery addresses: adding, choosing one for an order, changing and
 * deleting. Connections are broken on purpose, in two ways: a lost request does not reach the
 * store, while a lost answer leaves the work done there. After each failure the same button is
 * pressed again, and the list, the store or the order page must show the change once and not
 * twice.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { loseAnswer, loseRequest, refuse } from './network'
import { button, sessionRecord } from './phone'

const list = '/pages/user/address/address'
const rows = (page: Page) => page.getByRole('listitem')
const toast = (page: Page) => page.getByRole('alert')

// Buyers are the ones with addresses, so the tests start as one; a test about somebody else signs
// in over this.
test.beforeEach(({ signIn }) => signIn('buyer01'))

test('a new address is checked, survives a lost connection, and becomes the only default', async ({
  page,
  mall,
}) => {
  await page.goto(`/#${list}`)
  await expect(rows(page)).toHaveCount(2)
  await button(page, '新增地址').click()
  await page.getByLabel('收件人').fill('阿青')
  await button(page, '保存地址').click()
  await expect(toast(page)).toHaveText('请输入收件人电话号码')
  await expect(page.getByLabel('电话号码')).toBeFocused()

  await page.getByLabel('电话号码').fill('13900000001')
  await page.getByLabel('详细地址').fill('人民路1号')
  await page.getByLabel('设置默认地址').check()
  await page.getByText('请点击选择地址').click()
  const regions = page.getByRole('dialog', { name: '所在地区' })
  // A wheel reaches beyond what the test driver takes for visible.
  const turnTo = (name: string) => regions.getByRole('button', { name }).dispatchEvent('click')
  await turnTo('青海省')
  await button(page, '确定').click()
  await button(page, '保存地址').click()
  await expect(toast(page)).toHaveText('当前地区暂时不支持')

  await page.getByText('青海省 西宁市').click()
  // With the wheel open, a step back closes it and leaves the half-filled form in place.
  await page.goBack()
  await expect(regions).toBeHidden()
  await page.getByText('青海省 西宁市').click()
  await turnTo('浙江省')
  // Turned after the province, on which the choice of cities depends. The district is left alone;
  // the saved address has 海曙区, where the wheel came to rest.
  await turnTo('宁波市')
  await button(page, '确定').click()

  await loseRequest(page, '/createShop_Address', 2)
  await button(page, '保存地址').click()
  await expect(toast(page)).toHaveText('网络异常，请稍后重试')
  await loseAnswer(page, '/createShop_Address', 2)
  await button(page, '保存地址').click()
  // The first save was lost on its way and the second was stored without the page hearing of it,
  // so exactly one row must exist now.
  await expect.poll(() => mall.store.addresses.all().filter(({ name }) => name === '阿青')).toHaveLength(1)
  await expect(button(page, '保存地址')).toBeEnabled()
  await button(page, '保存地址').click()
  // The third save reports an update, not a new address, and the list has 2 + 1 = 3 rows.
  await expect(toast(page)).toHaveText('更新成功')
  await expect(rows(page)).toHaveCount(3)
  // The locator has to match a single row, so this also fails if the earlier default had kept its
  // mark.
  await expect(rows(page).filter({ hasText: '默认' })).toContainText('浙江省 宁波市 海曙区 人民路1号')
  expect(mall.store.addresses.all().at(-1)).toMatchObject({ formattedCode: '10,1,0', uid: 5 })
  expect(await sessionRecord(page)).toMatchObject({ selectAddress: { name: '阿青' } })
})

test('the address chosen for an order follows its changes, and is forgotten when deleted', async ({
  page,
}) => {
  const goesTo = (street: string) => page.getByRole('button', { name: new RegExp(`${street}.*修改`) })
  await page.goto('/#/pages/goods/goods?id=1024')
  await page.getByRole('button', { name: /直接购买/ }).click()
  await goesTo('文三路').click()
  await page.getByRole('button', { name: /南山路18号/ }).click()
  await goesTo('南山路18号').click()

  // Filters by the street without its number, so the same locator finds the row after 18 has
  // become 20.
  const edit = rows(page).filter({ hasText: '南山路' }).getByRole('button', { name: /^编辑/ })
  await edit.click()
  // Waits until the stored address has filled the form, so that loading cannot overwrite what is
  // typed next.
  await expect(page.getByLabel('收件人')).toHaveValue('小满')
  await page.getByLabel('详细地址').fill('南山路20号')
  await refuse(page, '/updateShop_Address', 'no')
  await button(page, '保存地址').click()
  await expect(toast(page)).toHaveText('更新失败(no)')
  await button(page, '保存地址').click()
  await expect(rows(page).last()).toContainText('浙江省 杭州市 西湖区 南山路20号')
  await page.goBack()
  await goesTo('南山路20号').click()

  const remove = async () => {
    await button(page, '删除收货地址').click()
    await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  }
  await edit.click()
  await loseRequest(page, '/deleteShop_Address', 2)
  await remove()
  await expect(toast(page)).toHaveText('网络异常，请稍后重试')
  await remove()
  await expect(rows(page)).toHaveCount(1)
  await page.goBack()
  // With the chosen address deleted, the order falls back to the one that remains.
  await expect(goesTo('文三路')).toBeVisible()
})

test('only buyers have addresses', async ({ page, signIn }) => {
  await signIn('owner01')
  for (const path of [list, '/pages/user/address/edit/edit?type=add']) {
    await page.goto(`/#${path}`)
    await expect(page.getByText('当前用户不是买家')).toBeVisible()
  }
})

test('without a connection the pages say so and load at a tap', async ({ page }) => {
  await loseRequest(page, '/getShop_AddressList')
  await page.goto(`/#${list}`)
  await expect(toast(page)).toHaveText('获取收货地址失败')
  await button(page, '点此重试').click()
  await loseRequest(page, '/findShop_Address')
  await rows(page).first().getByRole('button').click()
  // As long as the address has not loaded, there must be no way to save, or empty fields could
  // replace it.
  await expect(button(page, '保存地址')).toBeHidden()
  await button(page, '点此重试').click()
  await expect(page.getByLabel('收件人')).toHaveValue('小满')
})
