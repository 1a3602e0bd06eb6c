/*
 * Follows invoices from the buyer's application through the shop's decision to the uploaded file,
 * and the keeping of the headers they are made out to. The tests act in the browser but also read
 * and change the records in `mall.store`, to prepare orders or to see what was really saved. Much
 * of it is about bad connections: answers that get lost, arrive late or arrive in the wrong order
 * must neither double an application nor attach it to another order. Orders have two numbers: rows
 * are found by `order_id`, while an invoice refers to the order's `ID`.
 */
import type { Locator, Page } from '@playwright/test'
import type { Mall } from '../mall/mall'
import { orderStatus } from '../src/features/order/records'
import { expect, test } from './mall'
import { delayAnswer, loseAnswer, loseRequest } from './network'
import { button, openOnTop } from './phone'

const service = '/pages/invoicelist/invoicelist'
const toast = (page: Page) => page.getByRole('alert')
/**
 * Presses a button of the open dialog; the name is given where the dialog words it differently or
 * is to be cancelled.
 */
const sure = (page: Page, name = '确认') => page.getByRole('dialog').getByRole('button', { name }).click()
/**
 * Takes the first received order of user 5, the one `buyer01` signs in as. The tests need such an
 * order to exist.
 */
const received = ({ store }: Mall) =>
  store.orders.all().find(({ status, userID }) => status === orderStatus.received && userID === 5)!

async function choosePdf(page: Page, size: number) {
  // The wait has to be running before the tap that opens the chooser.
  const chooser = page.waitForEvent('filechooser')
  await page
    .getByText(/请选择PDF文件|发票\.pdf/)
    .first()
    .click()
  // The text is repeated until the buffer is full, which gives a file of exactly `size` bytes that
  // begins like a PDF.
  const file = { name: '发票.pdf', mimeType: 'application/pdf', buffer: Buffer.alloc(size, '%PDF-1.4') }
  await (await chooser).setFiles(file)
}

test('a buyer asks for an invoice, the shop issues it, and the buyer opens the file', async ({
  page,
  mall,
  signIn,
}) => {
  const order = received(mall)
  const row = page.locator('.invoice-row').filter({ hasText: order.order_id })
  await signIn('buyer01')
  await page.goto(`/#${service}?tbIndex=1`)
  await row.getByRole('button', { name: '申请发票' }).click()
  const choose = page.getByRole('button', { name: /^选择杭州青禾/ })
  await choose.click()
  // Cancelling must leave nothing behind; the single record expected further down covers this as
  // well.
  await sure(page, '取消')
  await loseAnswer(page, '/createInvoiceheaderProcess', 2)
  await choose.click()
  await sure(page)
  await expect(toast(page)).toHaveText('申请出错')
  await choose.click()
  await sure(page)
  await expect(toast(page)).toHaveText('申请成功')
  await expect(row).toHaveCount(0)
  await page.getByRole('tab', { name: '处理中' }).click()
  await expect(row).toContainText('增值税专用发票 发票金额')
  // The array has to match in length too: after one cancelled, one failed and one successful
  // attempt there is exactly one application.
  expect(mall.store.invoices.all()).toMatchObject([{ order_id: order.ID, amount: order.totalFee }])
  await expect
    .poll(() => mall.store.serviceNotices.all().at(-1))
    .toMatchObject({ m_sub_type: 3, userType: 2, userId: order.ShopID })

  await signIn('staff02')
  await page.goto(`/#${service}`)
  // Going to an address that differs in its hash keeps the running app, so the reload starts it
  // anew for the account just signed in.
  await page.reload()
  await row.getByRole('button', { name: '发票审核' }).click()
  await button(page, '发票审核提交').click()
  await expect(toast(page)).toHaveText('请选择审核意见')
  await page.getByLabel('审核通过').check()
  await button(page, '发票审核提交').click()
  await sure(page)
  await page.getByRole('tab', { name: '通过' }).click()
  await expect(row).toContainText('申请通过 · 未开')

  await row.getByRole('button', { name: '上传发票' }).click()
  await expect(page.getByText('文件限制大小为5MB')).toBeVisible()
  // One byte over the limit of 5,242,880 is refused; a file of exactly that size is accepted
  // further down.
  await choosePdf(page, 5 * 1024 * 1024 + 1)
  await button(page, '上传').click()
  await expect(toast(page)).toHaveText('文件大小不能超过5MB')
  // A wrong file, which is stored unheard of.
  await choosePdf(page, 1024)
  await loseAnswer(page, '/updateInvoiceheaderProcessForStatus', 2)
  await button(page, '上传').click()
  await expect(toast(page)).toHaveText('发票更新出错')
  // The right file is larger than the wrong one, so the length of the download at the end tells
  // which of the two was kept.
  await choosePdf(page, 5 * 1024 * 1024)
  await loseRequest(page, '/updateInvoiceheaderProcessForStatus', 2)
  await button(page, '上传').click()
  await expect(toast(page)).toHaveText('发票更新出错')
  await button(page, '上传').click()
  await expect(row).toContainText('申请通过 · 已开')
  await expect(row.getByRole('button', { name: '上传发票' })).toHaveCount(0)

  await signIn('buyer01')
  await page.goto(`/#/pages/shop/order/orderdetails?orderid=${order.ID}`)
  await page.reload()
  // Once the invoice is issued, the order can no longer be returned from here.
  await expect(button(page, '申请退货')).toHaveCount(0)
  // Listening on the context catches the file in whichever window it opens.
  const file = page.context().waitForEvent('response', answer => answer.url().endsWith('.pdf'))
  await button(page, '下载发票').click()
  expect((await file).headers()['content-length']).toBe(String(5 * 1024 * 1024))
})

test('who was refused an invoice sees why, and is offered no second application', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  await page.goto(`/#${service}?tbIndex=1`)
  const row = page.locator('.invoice-row')
  await row.first().getByRole('button', { name: '申请发票' }).click()
  await page.getByRole('button', { name: /^选择杭州青禾/ }).click()
  await sure(page)
  await expect(toast(page)).toHaveText('申请成功')
  const [application] = mall.store.invoices.all()
  // The refusal is written straight into the store, since this test is about what the buyer sees
  // of it.
  mall.store.invoices.update(application.ID, { audit_status: 2, reason: '税号有误' })

  await page.getByRole('tab', { name: '拒绝' }).click()
  await expect(row).toContainText('税号有误')
  // The list has one entry, so a second button, such as one to apply again, would fail here.
  await expect(row.getByRole('button')).toHaveText(['订单详情'])
})

test('an invoice is asked for the order that was tapped, with the header as just edited', async ({
  page,
  context,
  mall,
  signIn,
}) => {
  const { invoices, invoiceHeaders, orders } = mall.store
  const order = received(mall)
  orders.create({ ...order, order_id: '900900900' })
  const askFor = async (window: Page, number: string) => {
    await window.goto(`/#${service}?tbIndex=1`)
    const row = window.locator('.invoice-row').filter({ hasText: number })
    await row.getByRole('button', { name: '申请发票' }).click()
  }
  await signIn('buyer01')
  await askFor(page, order.order_id)
  // The second window belongs to the same context and shares its storage. Its later tap must not
  // replace the order that the first window has chosen.
  await askFor(await context.newPage(), '900900900')

  await page.getByRole('button', { name: /^编辑杭州青禾/ }).click()
  await page.getByLabel('单位税号').fill('91330106')
  // The release that this returns is not used, so the new tax number has to reach the invoice
  // without help from a reloaded list.
  await delayAnswer(page, '/getInvoiceheaderList')
  await button(page, '保存').click()
  await page.getByRole('button', { name: /^选择杭州青禾/ }).click()
  await sure(page)
  await expect(toast(page)).toHaveText('申请成功')
  expect(invoices.all()).toMatchObject([{ order_id: order.ID, taxi_d: '91330106' }])
  expect(invoiceHeaders.all()).toContainEqual(expect.objectContaining({ taxi_d: '91330106' }))
})

test('on a slow line, what was tapped last gets the invoice', async ({ page, mall, signIn }) => {
  const { invoices, orders } = mall.store
  const order = received(mall)
  /** Taps both before anything is answered, and says how to answer each. */
  const tapBoth = async (endpoint: string, taps: Locator[]) => {
    // The gates are made in reverse, as the one set up last catches the first request.
    const [second, first] = [await delayAnswer(page, endpoint), await delayAnswer(page, endpoint)]
    for (const tap of taps) await tap.click()
    return [first, second].map(arrive => async () => {
      // Comparing the end of the path keeps `/getInvoiceheader` apart from
      // `/getInvoiceheaderList`.
      const answered = page.waitForResponse(answer => new URL(answer.url()).pathname.endsWith(endpoint))
      arrive()
      await (await answered).finished()
    })
  }
  await signIn('buyer01')
  await page.goto(`/#/pages/invoicelist/chooseinvoicelist?type=apply&orderid=${order.ID}`)
  const headers = [/^选择林小满/, /^选择杭州青禾/].map(name => page.getByRole('button', { name }))
  // Both headers are tapped before either is answered, and the answers come in the order of the
  // taps. The second header has to win.
  for (const answer of await tapBoth('/getInvoiceheader', headers)) await answer()
  await sure(page)
  await expect(toast(page)).toHaveText('申请成功')
  const [asked] = invoices.all()
  expect(asked.head).toContain('杭州青禾')

  const other = orders.create({ ...order, order_id: '900900900' })
  // The application is approved before it is copied, so that both stand under the same tab.
  invoices.update(asked.ID, { audit_status: 1 })
  invoices.create({ ...asked, order_id: other.ID })
  await signIn('owner01')
  await page.goto(`/#${service}`)
  await page.reload()
  await page.getByRole('tab', { name: '通过' }).click()
  const rows = [order, other].map(({ order_id }) =>
    page.locator('.invoice-row').filter({ hasText: order_id }).getByRole('button', { name: '上传发票' }),
  )
  // Here the answers come in reverse: the one for the first row arrives late, when the file for
  // the second is already chosen. The upload must still go to the second, whose status becomes 2
  // while the first stays at 1.
  const [answerFirst, answerLast] = await tapBoth('/findOrder', rows)
  await answerLast()
  await choosePdf(page, 1024)
  await answerFirst()
  await button(page, '上传').click()
  await expect(toast(page)).toHaveText('发票更新成功')
  expect(invoices.all()).toMatchObject([
    { order_id: order.ID, status: 1 },
    { order_id: other.ID, status: 2 },
  ])
})

test('an application whose goods are on their way back is refused, not left waiting', async ({
  mall,
  phoneOf,
}) => {
  const order = received(mall)
  const customer = await phoneOf('buyer01')
  await customer.goto(`/#${service}?tbIndex=1`)
  const asked = customer.locator('.invoice-row').filter({ hasText: order.order_id })
  await asked.getByRole('button', { name: '申请发票' }).click()
  await customer.getByRole('button', { name: /^选择林小满/ }).click()
  await sure(customer)
  await expect(toast(customer)).toHaveText('申请成功')
  // The return is asked for between application and decision, which leaves the shop nothing but a
  // refusal.
  mall.store.orders.update(order.ID, { status: orderStatus.returnAsked })

  const shop = await phoneOf('owner01')
  await shop.goto(`/#${service}`)
  await button(shop, '发票审核').click()
  await shop.getByLabel('审核通过').check()
  await button(shop, '发票审核提交').click()
  await expect(toast(shop)).toContainText('只能拒绝发票申请')
  await shop.getByLabel('审核拒绝通过').check()
  await button(shop, '发票审核提交').click()
  await sure(shop)
  await expect.poll(() => mall.store.invoices.all()[0].audit_status).toBe(2)
})

test('a header is checked, kept without commas and spaces, and never overwritten unseen', async ({
  page,
  mall,
  signIn,
}) => {
  await signIn('buyer01')
  await page.goto(`/#${service}`)
  await button(page, '添加发票抬头').click()
  await page.getByLabel('增值税专用发票').check()
  await expect(page.getByLabel('个人')).toHaveCount(0)
  // Spaces and the plain comma are dropped, the full-width comma stays: the name is kept as
  // 橙屿商贸，行, and the tax number below without its gap.
  await page.getByLabel('发票抬头').fill(' 橙屿, 商贸，行 ')
  await button(page, '添加').click()
  await expect(toast(page)).toHaveText('请填写单位税号')
  await page.getByLabel('单位税号').fill('9133 0106')
  await button(page, '添加').click()
  await expect(toast(page)).toHaveText('创建成功')
  // The record is held on to and looked at again after the edit, which works because the store
  // changes it in place.
  const made = mall.store.invoiceHeaders.all().at(-1)!
  expect(made).toMatchObject({ head: '橙屿商贸，行', taxi_d: '91330106', head_index: 1, user_id: 5 })

  // As long as the header could not be loaded there must be no way to save, or empty fields would
  // replace what is stored.
  await loseRequest(page, '/getInvoiceheader')
  await button(page, '编辑橙屿商贸，行').click()
  await expect(button(page, '保存')).toHaveCount(0)
  await button(page, '点此重试').click()
  await page.getByLabel('普通发票').check()
  // A person has no tax number, so the switch has to clear the stored one and set the index back
  // to 0.
  await page.getByLabel('个人').check()
  await page.getByLabel('发票抬头').fill('阿橙')
  await button(page, '保存').click()
  await expect(toast(page)).toHaveText('修改成功')
  expect(made).toMatchObject({ head: '阿橙', taxi_d: '', head_index: 0 })
  await button(page, '编辑阿橙').click()
  await button(page, '删除').click()
  await sure(page, '确定')
  await expect(page.getByText('阿橙')).toHaveCount(0)
})

test('who may not ask or issue is told so', async ({ page, mall, signIn }) => {
  await page.goto(`/#${service}`)
  await expect(button(page, '去登录')).toBeVisible()
  // The role changes for all assistants before the sign-in, so the app never sees the old one.
  mall.store.assistants.all().forEach(member => (member.role = '3'))
  await signIn('staff02')
  // The guest may have been led to the sign-in page by now.
  await page.goto(`/?again#${service}`)
  await expect(page.getByText('员工无权限')).toBeVisible()
  await openOnTop(page, `${service}?type=apply`)
  await expect(page.getByText('当前不可使用该功能')).toBeVisible()
})
