/*
 * Plays out whole visits to the app in a browser: bank cards, the address book, the tax
 * declaration, the embedded web applications and the doctors' pages. Each test but the last signs
 * in first, then acts through labels and roles. What the screen says is often compared with a
 * second source: the records in `mall.store`, the raw API answer or the downloaded workbook.
 * Failures are arranged just before the step that has to meet them, and the same step is then
 * repeated to show that the user can recover.
 */
import { read, utils } from '@e965/xlsx'
import type { Page } from '@playwright/test'
import { readFileSync } from 'node:fs'
import { expect, test } from './mall'
import { loseRequest, refuse } from './network'
import { button, openOnTop, sessionRecord } from './phone'

const rows = (page: Page) => page.getByRole('listitem')
const toast = (page: Page) => page.getByRole('alert')
/**
 * Searches inside the dialog only, so the tap waits for the question to appear and cannot land on
 * a button of the page behind it.
 */
const sure = (page: Page) => page.getByRole('dialog').getByRole('button', { name: '确定' }).click()

test.describe('bank cards', () => {
  const cards = '/#/pages/user/bankcard/bankcard'

  // `place` is spread into the check on the stored card below, so a card must be filed under both
  // the id and the type of the account that bound it.
  for (const [account, place] of [
    ['buyer01', { userId: 5, userType: 1 }],
    ['owner01', { userId: 301, userType: 2 }],
  ] as const) {
    test(`${account} binds a card, finds it in the list and removes it`, async ({ page, signIn, mall }) => {
      await signIn(account)
      await page.goto(cards)
      await expect(rows(page)).toHaveCount(1)
      await button(page, '添加银行卡').click()
      const number = page.getByLabel('卡号')
      // These are 18 digits. The form has to refuse them on the spot and mark the field itself as
      // invalid, not just show a toast.
      await number.fill('622202020000001234')
      await button(page, '下一步').click()
      await expect(toast(page)).toHaveText('请填写正确银行卡卡号')
      await expect(number).toHaveAttribute('aria-invalid', 'true')

      // Nineteen digits, typed with spaces. The spaces stay in the field, even after the failed
      // attempt, but the stored number must be without them.
      await number.fill('6217 0000 0000 0001 234')
      await expect(page.getByRole('dialog')).toContainText('中国建设银行')
      // The first tap uses up these losses and ends in an error. The input has to survive that,
      // because the second tap sends it again without filling in anything.
      await loseRequest(page, '/createBindingBankCard', 2)
      await button(page, '下一步').click()
      await expect(toast(page)).toHaveText('添加出错')
      await expect(number).toHaveValue('6217 0000 0000 0001 234')
      await button(page, '下一步').click()
      await expect(toast(page)).toHaveText('添加成功')
      // A locator is looked up anew at each use, so `card` can serve for the check here and for
      // both attempts at removal.
      const card = rows(page).filter({ hasText: '中国建设银行' })
      // The mask keeps the length: 15 asterisks and the last 4 digits make up the 19 digits
      // entered.
      await expect(card).toContainText(`储蓄卡${'*'.repeat(15)}1234`)
      expect(mall.store.bankCards.all().at(-1)).toMatchObject({ ...place, bankCardNo: '6217000000000001234' })

      const remove = async () => {
        await card.getByRole('button').click()
        await button(page, '解除绑定').click()
        await sure(page)
      }
      // The refusal has to be in place before the first `remove()`. The card must still be listed
      // afterwards, since the second `remove()` starts from the same row.
      await refuse(page, '/deleteBindingBankCard', 'no')
      await remove()
      await expect(toast(page)).toHaveText('解除失败')
      await remove()
      await expect(toast(page)).toHaveText('解除成功')
      await expect(rows(page)).toHaveCount(1)
    })
  }

  test('staff see the cards of their shop, and can only look', async ({ page, signIn }) => {
    await signIn('staff01')
    await page.goto(cards)
    await expect(rows(page)).toContainText('招商银行')
    await expect(page.getByRole('main').getByRole('button')).toHaveCount(0)
    // Missing buttons prove nothing about the server, so the session's own token is used to ask
    // the API directly, once to read and once to delete.
    const { uid, utoken } = await sessionRecord(page)
    const headers = { 'x-token': utoken, 'x-user-id': String(uid) }
    const list = `/api/bindingBankCard/getBindingBankCardList?userId=301`
    const { bankCardNo } = (await (await page.request.get(list, { headers })).json()).data.list[0]
    // The number must already be masked in the answer itself: six leading digits, asterisks, four
    // final digits. Masking it on the page alone would fail here.
    expect(bankCardNo).toMatch(/^\d{6}\*+\d{4}$/)
    const answer = await page.request.delete('/api/bindingBankCard/deleteBindingBankCard', {
      headers,
      data: { id: 2 },
    })
    expect(await answer.json()).toMatchObject({ code: 7, msg: '没有权限' })
  })
})

test('an address book entry is added, keeps its region when changed, and is removed', async ({
  page,
  signIn,
  mall,
}) => {
  await signIn('buyer01')
  await page.goto('/#/pages/addressbook/list')
  await expect(rows(page)).toHaveCount(1)
  await button(page, '新增').click()
  // The spaces around the name are deliberate: the stored record is expected to hold the bare name
  // at the end.
  await page.getByLabel('收货人').fill(' 阿青 ')
  await page.getByLabel('手机号').fill('+86-139a')
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('手机号格式不正确')
  await page.getByLabel('手机号').fill('+8613900000001')
  await page.getByLabel('详细住址').fill('人民路1号')
  await page.getByRole('button', { name: /省市区/ }).click()
  // The region picker is confirmed as it opens, which gives 北京市, 北京市, 东城区. Province and city have
  // the same name here, and the full address must show it once, while the detail page lists all
  // three parts.
  await button(page, '确定').click()
  const whole = page.getByPlaceholder('完整地址信息')
  await expect(whole).toHaveValue('北京市东城区人民路1号')

  // A failed submit opens a dialog that has to be confirmed. The form behind it keeps its values,
  // so the second submit needs no new input.
  await loseRequest(page, '/cloud_address/add', 2)
  await button(page, '提交').click()
  await expect(page.getByRole('dialog')).toContainText('请求服务失败')
  await sure(page)
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('新增成功')
  await rows(page).filter({ hasText: '阿青' }).getByRole('button').click()
  await expect(page.getByRole('main')).toContainText('北京市 北京市 东城区')

  // The form for changes first has to read the entry, and that request is lost here. After the
  // retry only the street is filled in, so the region in the full address can come only from the
  // entry that was read.
  await loseRequest(page, '/cloud_address/find')
  await button(page, '修改').click()
  await button(page, '点此重试').click()
  await page.getByLabel('详细住址').fill('人民路2号')
  await expect(whole).toHaveValue('北京市东城区人民路2号')
  await button(page, '提交').click()
  await expect(toast(page)).toHaveText('修改成功')
  await expect(page.getByRole('main')).toContainText('北京市东城区人民路2号')
  expect(mall.store.cloudAddresses.all().at(-1)).toMatchObject({ name: '阿青', area_code: '110101' })

  await button(page, '删除').click()
  await sure(page)
  await expect(page).toHaveURL(/addressbook\/list$/)
  await expect(rows(page)).toHaveCount(1)
})

test("nobody reads another's address book", async ({ page, signIn }) => {
  // This owner has the same id as the buyer to whom the address belongs.
  await signIn('owner01')
  await page.goto('/#/pages/addressbook/list')
  await expect(page.getByText('还没有地址')).toBeVisible()
  await openOnTop(page, '/pages/addressbook/detail?id=1')
  await expect(toast(page)).toHaveText('地址不存在')
})

test('a shop owner takes the tax declaration home as a sheet', async ({ page, signIn }) => {
  await signIn('owner01')
  await page.goto('/#/pages/taxation/index')
  await button(page, '详情').click()
  await expect(page.getByText('共2件')).toContainText('合计￥125.80 (含运费￥6.00)')
  // Waiting for the download starts together with the tap. Awaiting the tap first could miss the
  // event.
  const [download] = await Promise.all([page.waitForEvent('download'), button(page, '导出').click()])
  expect(download.suggestedFilename()).toBe('报税单.xls')
  const { SheetNames, Sheets } = read(readFileSync(await download.path()))
  expect(SheetNames).toEqual(['Sheet1'])
  // `header: 1` returns each row as a plain array instead of an object keyed by column names, so
  // the first three rows can be compared by position.
  const [title, columns, template] = utils.sheet_to_json<string[]>(Sheets.Sheet1, { header: 1 })
  expect(title).toEqual(['报税单'])
  expect(columns).toHaveLength(48)
  expect([columns[1], columns[6], columns[33], columns[47]]).toEqual([
    '*姓名',
    '*出生日期',
    '户籍所在地(详细地址)',
    '职务',
  ])
  // The third row repeats the headings, except that the name loses its asterisk. `with` returns a
  // copy, so `columns` stays as it was read.
  expect(template).toEqual(columns.with(1, '姓名'))
})

test('the web applications open inside the app with what they need, and back leads out', async ({
  page,
  signIn,
}) => {
  await signIn('buyer01')
  await page.goto('/#/pages/user/setting/setting')
  // Set before the application is opened, so that its first load fails and the retry button has to
  // bring it up.
  await loseRequest(page, '/trade/')
  await openOnTop(page, '/pages/aggregatedlinkdeal/iframe')
  await button(page, '点此重试').click()
  const application = page.frameLocator('iframe')
  await expect(application.getByText('已登录')).toBeVisible()
  const { utoken } = await sessionRecord(page)
  // The last frame is the embedded one. Its address is read only after the application has shown
  // its signed-in text, when the frame has certainly loaded.
  expect(page.frames().at(-1)!.url()).toContain(`linkmall?token=${utoken}&isiframe=1`)

  // Back closes the application, also after the user has gone from page to page inside it.
  await application.getByText('下一页').click()
  await expect(application.getByText('/pages/next')).toBeVisible()
  await button(page, '返回').click()
  await expect(page.getByRole('heading', { name: '我的设置' })).toBeVisible()
  // The parameters choose the page inside the application: with `opt=3` and `chainid=7` it has to
  // start on its detail page.
  await openOnTop(page, '/pages/taxation/iframe?opt=3&chainid=7')
  await expect(application.getByText('/pages/index/detail')).toBeVisible()
  await button(page, '返回').click()
  await expect(page).toHaveURL(/setting\/setting$/)
  await button(page, '回到首页').click()
  await expect(page).toHaveURL(/home\/home$/)
})

// Nobody signs in here, so the pages have to work for a visitor too. Tapping 已关注 is also a check:
// that label has to follow from the tap on + 关注 before it.
test('the clinic leads to its doctors', async ({ page }) => {
  await page.goto('/#/pages/doctor/consultation')
  await expect(rows(page)).toHaveCount(6)
  await page.getByRole('tab', { name: '专家咨询' }).click()
  await button(page, '湿疹').click()
  await rows(page).last().getByRole('button').click()
  await button(page, '+ 关注').click()
  await button(page, '已关注').click()
  await page.getByRole('button', { name: '私人医生' }).click()
  await expect(button(page, '私人医生(￥500/周起)')).toBeVisible()
})
