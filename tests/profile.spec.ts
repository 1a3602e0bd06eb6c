import { expect, test } from './mall'
import { button, sessionRecord } from './phone'

const profile = '/#/pages/tabBar/user/userinfo'

test('a buyer changes name, number and password, and closes the account', async ({ page, signIn, mall }) => {
  await signIn('buyer01')
  await page.goto(profile)
  const editor = page.getByRole('dialog')

  await page.getByRole('button', { name: /^昵称/ }).click()
  await editor.getByPlaceholder('请输入').fill('橙')
  await editor.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('alert')).toContainText('昵称只允许')
  await editor.getByPlaceholder('请输入').fill('橙子12_')
  await editor.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('button', { name: '昵称 橙子12_' })).toBeVisible()

  const { mobile } = mall.people.byAccount(1, 'buyer01')!
  await page.getByRole('button', { name: /^手机号/ }).click()
  await editor.getByPlaceholder('请输入手机号').fill(mobile!)
  await editor.getByRole('button', { name: '获取验证码' }).click()
  await expect(page.getByRole('alert')).toHaveText('不能和当前号码相同')
  await editor.getByPlaceholder('请输入手机号').fill('13911118888')
  await editor.getByRole('button', { name: '获取验证码' }).click()
  await expect(editor.getByText('【远帆网】')).toBeVisible()
  await editor.getByPlaceholder('请输入验证码').fill('123456')
  await editor.getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('button', { name: '手机号 13911118888' })).toBeVisible()

  await button(page, '修改密码').click()
  await editor.getByPlaceholder('请输入旧密码').fill('orange123')
  await editor.getByPlaceholder('请输入新密码').fill('orange456')
  await editor.getByPlaceholder('请确认新密码').fill('orange456')
  await editor.getByRole('button', { name: '确定' }).click()
  await expect(editor).toHaveCount(0)

  await button(page, '注销账号').click()
  await editor.getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/login\/login$/)
  expect(await sessionRecord(page)).not.toHaveProperty('utoken')
  await page.getByPlaceholder('请输入账号/手机号').fill('13911118888')
  await page.getByPlaceholder('请输入密码').fill('orange456')
  await page.getByRole('checkbox', { name: '同意协议' }).check()
  await button(page, '登 录').click()
  await expect(page.getByRole('alert')).toHaveText('该账号已注销，无法登录')
})

test('an owner renames the shop and signs out', async ({ page, signIn, mall }) => {
  await signIn('owner01')
  await page.goto(profile)
  await page.getByRole('button', { name: /^店铺名称/ }).click()
  await page.getByRole('dialog').getByPlaceholder('请输入').fill('橙屿（杭州）')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(page.getByRole('button', { name: '店铺名称 橙屿（杭州）' })).toBeVisible()
  expect(mall.store.shops.find(301)!.name).toBe('橙屿（杭州）')

  await button(page, '退出登录').click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(page).toHaveURL(/login\/login$/)
  expect(await sessionRecord(page)).not.toHaveProperty('utoken')
})
