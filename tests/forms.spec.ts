import type { Page } from '@playwright/test'
import type { Mall } from '../mall/mall'
import { signInPage } from '../src/common/leadToSignIn'
import { buyer, owner } from '../src/common/session'
import { orderStatus } from '../src/features/order/records'
import { expect, test } from './mall'
import { delayAnswer, delayRequest, loseAnswer, loseRequest } from './network'
import { button, openOnTop } from './phone'
import {
  addPicture,
  beginApplication,
  describeAccount,
  describeItem,
  describeMember,
  fillIn,
  fillPapers,
  pick,
  signInToShop,
} from './shopkeeping'

const orderIn = ({ store }: Mall, state: keyof typeof orderStatus) =>
  store.orders
    .all()
    .find(({ userID, status, is_serve }) => userID === 5 && status === orderStatus[state] && !is_serve)!.ID

interface Form {
  by: string
  path: string | ((mall: Mall) => string)
  fill: (page: Page) => Promise<unknown>
  submit: string
  /** It asks before it sends. */
  asks?: true
  /** What there is one more of in the end. */
  made: (store: Mall['store']) => unknown[]
}

const forms: Record<string, Form> = {
  'an item': {
    by: 'owner01',
    path: '/pages/goods-management/add',
    fill: page => describeItem(page, '小院脆苹果'),
    submit: '提交',
    made: ({ goods }) => goods.all(),
  },
  'a member of the staff': {
    by: 'owner01',
    path: '/pages/shop/staffmanagement/addstaff',
    fill: async page => {
      await describeMember(page, 'staff09', '小新')
      await page.getByRole('checkbox', { name: '客服' }).check()
    },
    submit: '添加店员',
    made: ({ assistants }) => assistants.all(),
  },
  'a payment account': {
    by: 'owner01',
    path: ({ store }) => {
      store.wxShops.delete(store.wxShops.all().find(({ shop_id }) => shop_id === 301)!.ID)
      return '/pages/settled/settled'
    },
    fill: page => describeAccount(page, '62258800'),
    submit: '提交',
    made: ({ wxShops }) => wxShops.all(),
  },
  'a coupon': {
    by: 'owner01',
    path: '/pages/user/coupon/editcoupon',
    fill: async page => {
      await fillIn(page, { 优惠券名称: '开仓券', 消费门槛: '30', 优惠金额: '3', 有效截止日期: '2099-01-01' })
      await page.getByRole('button', { name: /指定商品/ }).click()
      await page.getByRole('dialog').getByRole('listitem').first().getByRole('button').click()
    },
    submit: '提 交',
    asks: true,
    made: ({ coupons }) => coupons.all(),
  },
  'a notice': {
    by: 'owner01',
    path: '/pages/sendnoti/sendnoti',
    fill: async page => {
      await fillIn(page, { 标题: '开仓', 正文: '明天开仓' })
      await page.getByRole('radio').first().check()
      await addPicture(page, '展示图 上传图片')
    },
    submit: '发布',
    made: ({ notices }) => notices.all(),
  },
  'an activity': {
    by: 'owner01',
    path: '/pages/find_activity/add',
    fill: page => fillIn(page, { 名称: '开仓节', 描述: '全场五折', 开始时间: '2027-01-01T08:00' }),
    submit: '提交',
    made: ({ activities }) => activities.all(),
  },
  'an invoice header': {
    by: 'buyer01',
    path: '/pages/invoicelist/invoiceedit?type=add',
    fill: async page => {
      await page.getByRole('radio', { name: '专用发票' }).check()
      await fillIn(page, { 发票抬头: '青禾设计', 单位税号: '91350100M000100Y43' })
    },
    submit: '添加',
    made: ({ invoiceHeaders }) => invoiceHeaders.all(),
  },
  'an address': {
    by: 'buyer01',
    path: '/pages/user/address/edit/edit',
    fill: async page => {
      await fillIn(page, { 收件人: '阿青', 电话号码: '13900000001', 详细地址: '人民路1号' })
      await page.getByText('请点击选择地址').click()
      await button(page, '确定').click()
    },
    submit: '保存地址',
    made: ({ addresses }) => addresses.all(),
  },
  'a review': {
    by: 'buyer01',
    path: mall => `/pages/user/comment/publish?orderid=${orderIn(mall, 'received')}`,
    fill: async page => {
      for (const name of ['描述相符', '物流服务', '服务态度'])
        await page
          .getByRole('radiogroup', { name })
          .getByRole('radio', { name: '4星' })
          .check({ force: true })
      await page.getByRole('radio', { name: '好评' }).check()
      await page.getByRole('textbox').fill('又脆又甜')
      await addPicture(page, '上传图片')
    },
    submit: '发布',
    made: ({ comments }) => comments.all(),
  },
  'a return': {
    by: 'buyer01',
    path: mall => `/pages/shop/order/returnorexchange?type=re&orderid=${orderIn(mall, 'received')}`,
    fill: async page => {
      await pick(page, '申请原因', '价格变化')
      await addPicture(page, '上传图片')
    },
    submit: '提交',
    asks: true,
    made: ({ orders }) => orders.all().filter(order => order.return_change_reason === '价格变化'),
  },
}

/** All that a form holds, as its user sees it. */
const content = (page: Page) =>
  page
    .locator('form:not([role])')
    .evaluate((form: HTMLFormElement) => [
      form.innerText,
      form.querySelectorAll('img').length,
      ...Array.from(form.elements, field =>
        field instanceof HTMLInputElement
          ? [field.value, field.checked]
          : (field as HTMLTextAreaElement).value,
      ),
    ])

async function signInAgain(page: Page, account: string) {
  await expect(page).toHaveURL(new RegExp(`${signInPage}$`))
  if (account.startsWith('owner')) await button(page, '商家登录').click()
  await page.getByPlaceholder(/^请输入(店铺)?账号/).fill(account)
  await page.getByPlaceholder('请输入密码').fill('orange123')
  await page.getByRole('checkbox', { name: '同意协议' }).check()
  await button(page, '登 录').click()
}

for (const [name, { by, path, fill, submit, asks, made }] of Object.entries(forms)) {
  test(`${name}: who has to sign in again finds the form as it was, and sends it`, async ({
    page,
    mall,
    signIn,
  }) => {
    const type = by === 'owner01' ? owner : buyer
    await signIn(by)
    await page.goto(`/#${typeof path === 'string' ? path : path(mall)}`)
    await fill(page)
    const filled = await content(page)
    const rows = made(mall.store).length

    const send = async () => {
      await button(page, submit).click()
      if (asks)
        await page
          .getByRole('dialog')
          .getByRole('button', { name: /确[定认]/ })
          .click()
    }
    mall.sessions.end(type, 5)
    await send()
    await signInAgain(page, by)
    await expect.poll(() => content(page)).toEqual(filled)
    await send()
    await expect.poll(() => made(mall.store).length).toBe(rows + 1)
  })
}

test('who leaves a form while it is being sent finds on the page below what it made', async ({
  page,
  signIn,
}) => {
  const { by, path, fill, submit } = forms['an address']
  await signIn(by)
  await page.goto('/#/pages/user/address/address')
  const rows = page.getByRole('main').getByRole('listitem')
  await expect(rows).toHaveCount(2)
  await openOnTop(page, path as string)
  await fill(page)
  const send = await delayRequest(page, '/createShop_Address')
  await button(page, submit).click()
  const read = page.waitForResponse(/getShop_AddressList/)
  await page.goBack()
  await read
  await expect(rows).toHaveCount(2)
  send()
  await expect(rows).toHaveCount(3)
})

test('a form that is done while another page covers it closes when its user comes back', async ({
  page,
  mall,
  signIn,
}) => {
  const { by, path, fill, made } = forms['an activity']
  await signIn(by)
  await page.goto('/#/pages/user/setting/about')
  await openOnTop(page, path as string)
  await fill(page)
  const rows = made(mall.store).length
  const arrive = await delayAnswer(page, '/find_activity/add')
  await button(page, '提交').click()
  await expect.poll(() => made(mall.store).length).toBe(rows + 1)
  await openOnTop(page, '/pages/protocol/privacy/privacy')
  arrive()
  await expect(page.getByRole('alert')).toHaveText('新增成功')
  // The message outlasts the form's wait.
  await expect(page.getByRole('alert')).toHaveCount(0)
  await expect(page).toHaveURL(/privacy$/)
  await page.goBack()
  await expect(page).toHaveURL(/setting\/about$/)
})

test('a form stays as it was sent until it is done, and closes after a reload too', async ({
  page,
  signIn,
}) => {
  await signIn('buyer01')
  await page.goto('/#/pages/addressbook/list')
  await button(page, '新增').click()
  await page.reload()
  await fillIn(page, { 收货人: '阿青', 手机号: '+8613900000001', 详细住址: '人民路1号' })
  const region = page.getByRole('button', { name: /省市区/ })
  await region.click()
  await button(page, '确定').click()
  const arrive = await delayAnswer(page, '/cloud_address/add')
  await button(page, '提交').click()
  await expect(region.click({ timeout: 500 })).rejects.toThrow('inert')
  arrive()
  await expect(page).toHaveURL(/addressbook\/list$/)
  await expect(page.getByRole('listitem')).toHaveCount(2)
})

test('a member whose answer was lost gets the corrected texts, and is there once', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('owner01')
  await describeMember(page, 'staff09', '小心')
  await page.getByRole('checkbox', { name: '客服' }).check()
  await loseAnswer(page, '/createShop_assistant', 2)
  await button(page, '添加店员').click()
  await expect(page.getByRole('alert')).toHaveText('添加出错')
  await page.getByLabel('昵称').fill('小新')
  await button(page, '添加店员').click()
  await expect(page).toHaveURL(/staffmanagement$/)
  const made = mall.store.assistants.all().filter(({ username }) => username === 'staff09')
  expect(made).toMatchObject([{ nickname: '小新' }])
})

test('whoever else signs in on the way finds nothing of a form', async ({ page, mall, signIn }) => {
  await signIn('owner01')
  await describeMember(page, 'staff09', '小新')
  await page.getByRole('checkbox', { name: '客服' }).check()
  mall.sessions.end(owner, 5)
  await button(page, '添加店员').click()
  await signInAgain(page, 'owner05')
  await expect(page).toHaveURL(/home\/home$/)
  await openOnTop(page, '/pages/shop/staffmanagement/addstaff')
  await expect(page.getByLabel('账号')).toHaveValue('')
  await page.goBack()
  await expect(page).toHaveURL(/home\/home$/)
})

test('an applicant whose time has run out goes on with the half-filled application', async ({
  page,
  mall,
  passTime,
}) => {
  mall.store.shops.update(303, { audit_status: 0, store_type: 0, reason: '' })
  await signInToShop(page, 'owner03')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await beginApplication(page)
  await page.getByLabel('店铺名称').fill('旧时光杂货')
  await button(page, '下一步').click()
  await fillPapers(page)
  await page.getByLabel('有效期至').fill('2020-01-01')
  await button(page, '提交').click()
  await expect(page.getByRole('alert')).toContainText('有效期至不能早于')
  await page.getByLabel('有效期至').fill('2099-01-01')
  await loseRequest(page, '/shop/updateShop', 2)
  await button(page, '提交').click()
  await expect(page.getByRole('alert')).toHaveText('更新店铺信息失败')
  const filled = await content(page)

  passTime(25 * 3600 * 1000)
  await button(page, '提交').click()
  await signInAgain(page, 'owner03')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect.poll(() => content(page)).toEqual(filled)
  await button(page, '提交').click()
  await expect.poll(() => mall.store.shops.find(303)).toMatchObject({ audit_status: 1 })
})
