import { expect, type Page } from '@playwright/test'
import { button } from './phone'

/** What people do on the way to a shop of their own, and in it. */

export async function fillIn(page: Page, texts: Record<string, string>) {
  for (const [label, text] of Object.entries(texts)) await page.getByLabel(label, { exact: true }).fill(text)
}

export async function pick(page: Page, field: string, option: string) {
  await page.getByRole('button', { name: field }).click()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('button', { name: option, exact: true }).click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toHaveCount(0)
}

/** `name` is that of the button: the field's label and its text while it is empty. */
export async function addPicture(page: Page, name: string) {
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name }).click()
  await (await chooser).setFiles('public/static/video/act.jpg')
}

/** The operator decides on what waits under this title. */
export async function judge(operator: Page, title: string, answer: '通过' | '不通过' | '作废', reason = '') {
  await operator.goto('/operator')
  const form = operator.locator('form', { hasText: title })
  if (reason) await form.getByLabel('不通过的原因').fill(reason)
  const decided = operator.waitForEvent('load')
  await form.getByRole('button', { name: answer, exact: true }).click()
  await decided
}

export async function signInToShop(page: Page, account: string, isStaff = false) {
  await page.goto('/#/pages/login/login')
  await button(page, '商家登录').click()
  if (isStaff) await page.getByRole('checkbox', { name: '是否为店员' }).check()
  await page.getByPlaceholder(/^请输入店铺账号/).fill(account)
  await page.getByPlaceholder('请输入密码').fill('orange123')
  await page.getByRole('checkbox', { name: '同意协议' }).check()
  await button(page, '登 录').click()
}

/** Agrees to the terms and opens the form of a shop with a licence. */
export async function beginApplication(page: Page) {
  await page.getByRole('checkbox', { name: '同意协议' }).check()
  await page.getByRole('button', { name: /^个体工商户/ }).click()
}

/** Somebody without an account says who they are, with a code for their number. */
export async function introduce(page: Page, shop: { name: string; account: string; mobile: string }) {
  await fillIn(page, { 店铺名称: shop.name, 店铺账号: shop.account, 手机号: shop.mobile })
  await button(page, '获取验证码').click()
  await expect(page.getByText('5分钟内有效').first()).toBeVisible()
  await fillIn(page, { 手机验证码: '123456', 登录密码: 'orange123' })
  await button(page, '下一步').click()
}

export async function fillPapers(page: Page) {
  for (const name of ['身份证头像面照片', '身份证国徽面照片', '营业执照']) {
    await addPicture(page, `${name} 上传图片`)
  }
  await fillIn(page, { 统一社会信用代码: '91350100M000100Y43', 经营范围: '水果零售' })
}

/** What the payment provider wants to know for an account, to be paid by this number at the bank. */
export async function describeAccount(page: Page, number: string) {
  await pick(page, '主体类型', '企业')
  await pick(page, '开户银行', '招商银行')
  await addPicture(page, '营业执照扫描件 请上传')
  await expect(button(page, '营业执照扫描件 已上传')).toBeVisible()
  await fillIn(page, {
    营业执照注册号: '91350100M000100Y43',
    商户名称: '小院果园',
    银行账号: number,
    超级管理员姓名: '林果',
    超级管理员手机: '13700000001',
    商户简称: '小院果园',
  })
}

export async function askForAccount(page: Page, number: string) {
  await describeAccount(page, number)
  await button(page, '提交').click()
}

/** Signs what the provider has prepared, at the address that the shop's page shows. */
export async function signForAccount(page: Page, legalPerson: Page) {
  await legalPerson.goto(await page.getByText('/outside/signing/').innerText())
  await legalPerson.getByRole('button', { name: '确认签约' }).click()
}

/** Fills in somebody who is to work here; what they may do is still to be chosen. */
export async function describeMember(page: Page, account: string, nickname: string) {
  await page.goto('/#/pages/shop/staffmanagement/staffmanagement')
  await button(page, '添加店员').click()
  const texts = { 账号: account, 昵称: nickname, 姓名: '许新', 电话: '13600000009', 密码: 'orange123' }
  await fillIn(page, texts)
}

/** An item at 39.99 with 0.29 for its way, of which there are five. */
export async function describeItem(page: Page, name: string) {
  await page.getByLabel('商品名称').fill(name)
  await pick(page, '请选择一级分类', '水果生鲜')
  await pick(page, '请选择二级分类', '苹果/梨果')
  for (const field of ['商品轮播图', '商品详情图', '规格缩略图']) await addPicture(page, `${field} 上传图片`)
  await pick(page, '请选择规格类型', '包装')
  await fillIn(page, {
    规格名称: '一箱',
    商品价格: '39.99',
    市场价格: '59',
    详细描述: '脆甜多汁',
    库存数量: '5',
    商品编号: '1',
    规格编号: '1',
    运费: '0.29',
  })
  await pick(page, '请选择商品服务', '7天无理由退换货')
}

/** Puts an item into a chain: each of its specifications pays both levels above a buyer the same. */
export async function offerItem(page: Page, name: string, direct: string, management: string) {
  await page.getByRole('searchbox', { name: '商品名称' }).fill(name)
  await button(page, '搜索').click()
  await page.getByRole('dialog', { name: '选择商品' }).getByRole('button', { name }).click()
  const sheet = page.getByRole('dialog', { name: '设置商品佣金' })
  await expect(sheet).toBeVisible()
  for (const field of await sheet.getByLabel('带货佣金').all()) await field.fill(direct)
  for (const field of await sheet.getByLabel('管理佣金').all()) await field.fill(management)
  await button(page, '确定').click()
  return sheet
}
