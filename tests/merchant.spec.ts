import type { Page } from '@playwright/test'
import { expect, test } from './mall'
import { loseAnswer } from './network'
import { button, sessionRecord } from './phone'

const alert = (page: Page) => page.getByRole('alert')
const account = 'yuanzi01'

async function addPicture(page: Page, field: string) {
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: `${field} 上传图片` }).click()
  await (await chooser).setFiles('public/static/idcard/front.svg')
}

async function fillPapers(page: Page) {
  for (const name of ['身份证头像面照片', '身份证国徽面照片', '营业执照']) await addPicture(page, name)
  await page.getByLabel('统一社会信用代码').fill('91350100M000100Y43')
  await page.getByLabel('经营范围').fill('水果零售')
}

async function decide(page: Page, title: string, answer: string, reason = '') {
  await page.goto('/operator')
  const form = page.locator('form', { hasText: title })
  await form.getByLabel('不通过的原因').fill(reason)
  await form.getByRole('button', { name: answer, exact: true }).click()
}

async function signIn(page: Page) {
  await page.goto('/#/pages/login/login')
  await button(page, '商家登录').click()
  await page.getByPlaceholder(/^请输入店铺账号/).fill(account)
  await page.getByPlaceholder('请输入密码').fill('orange123')
  await page.getByRole('checkbox', { name: '同意协议' }).check()
  await button(page, '登 录').click()
}

test('somebody applies for a shop, is refused, mends the application and opens', async ({
  page,
  mall,
  context,
}) => {
  await page.goto('/#/pages/login/merchant')
  await page.getByRole('button', { name: /^个体工商户/ }).click()
  await expect(alert(page)).toHaveText('请阅读并同意协议')
  await page.getByRole('checkbox', { name: '同意协议' }).check()
  await page.getByRole('button', { name: /^个体工商户/ }).click()
  await page.getByLabel('店铺名称').fill('果然鲜生')
  await page.getByLabel('店铺账号').fill(account)
  await page.getByLabel('手机号', { exact: true }).fill('13912340001')
  await button(page, '获取验证码').click()
  await expect(page.getByText('5分钟内有效').first()).toBeVisible()
  await page.getByLabel('手机验证码').fill('000000')
  await page.getByLabel('登录密码').fill('orange123')
  await button(page, '下一步').click()
  await button(page, '提交').click()
  await expect(page.getByText('请选择营业执照').first()).toBeVisible()
  await fillPapers(page)

  // What is wrong in the first step leads back there, and nothing is typed twice.
  await button(page, '提交').click()
  await expect(alert(page)).toHaveText('店铺名字已被使用')
  await page.getByLabel('店铺名称').fill('小院果园')
  await button(page, '下一步').click()
  await button(page, '提交').click()
  await expect(alert(page)).toHaveText('验证码错误')
  await page.getByLabel('手机验证码').fill('123456')
  await button(page, '下一步').click()

  let uploads = 0
  page.on('request', request => void (uploads += Number(request.url().endsWith('/uploads'))))
  await loseAnswer(page, '/updateShop')
  await button(page, '提交').click()
  await expect(alert(page)).toHaveText('更新店铺信息失败')
  await button(page, '提交').click()
  await expect(alert(page)).toHaveText('提交成功')
  await expect(page).toHaveURL(/login\/login$/)
  expect(uploads).toBe(3)
  const shop = mall.store.shops.all().at(-1)!
  expect(shop).toMatchObject({ name: '小院果园', usernames: account, audit_status: 1, store_type: 2 })

  const operator = await context.newPage()
  await decide(operator, '小院果园（个体工商户）', '不通过', '营业执照看不清')
  await signIn(page)
  await expect(page.getByRole('dialog')).toContainText('营业执照看不清')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await page.getByRole('checkbox', { name: '同意协议' }).check()
  await page.getByRole('button', { name: /^个体工商户/ }).click()
  await expect(page.getByLabel('店铺账号')).toHaveValue(account)
  await expect(page.getByLabel('店铺账号')).not.toBeEditable()
  await expect(page.getByLabel('登录密码')).toHaveCount(0)
  await page.getByLabel('店铺名称').fill('小院果园')
  await button(page, '下一步').click()
  await expect(page.getByLabel('上次审核拒绝原因')).toHaveValue('营业执照看不清')
  await fillPapers(page)
  await button(page, '提交').click()
  await expect(page).toHaveURL(/login\/login$/)
  expect(await sessionRecord(page)).not.toHaveProperty('merchant_register_resubmit_temp')

  await decide(operator, '小院果园（个体工商户）', '通过')
  await signIn(page)
  await expect(page).toHaveURL(/home\/home$/)
  expect(await sessionRecord(page)).toMatchObject({ userType: 2, shopID: shop.ID })
})
