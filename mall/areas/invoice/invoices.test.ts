// @vitest-environment node
import type { MultipartFile } from '@fastify/multipart'
import { Readable } from 'node:stream'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { owner as ownerType } from '../../../src/common/session'
import { orderStatus } from '../../../src/features/order/records'
import { type Person, testMall } from '../../asking'

let mall: ReturnType<typeof testMall>
let buyer: Person
// Each test gets a mall of its own, since an order takes only one application and one left over
// would block the next test.
beforeEach(async () => {
  mall = testMall()
  buyer = await mall.as('buyer01')
})
afterEach(() => mall.close())

const at = (name: string) => `/api/invoiceheader/${name}`
/**
 * The first order in that state; the "!" counts on the seed having one.
 */
const inState = (state: keyof typeof orderStatus) =>
  mall.store.orders.all().find(({ status }) => status === orderStatus[state])!

/** As if the owner had uploaded it. */
const store = (key: string, { id }: Person) =>
  mall.files.save(key, { file: Readable.from('%PDF') } as unknown as MultipartFile, {
    userType: ownerType,
    id,
  })

// Takes one application through asking, audit and issue. The order of the steps matters, as each
// refusal is tested in the state that the steps before it left.
test("only an order's buyer asks, and only its shop answers", async () => {
  const order = inState('received')
  // amount, user_id and head are wrong on purpose: the application must take them from the order
  // and the stored header.
  const asked = { order_id: order.ID, invoice_id: 2, amount: 1, user_id: 6, head: '别人' }
  const ask = (by: Person, change = {}) =>
    by('POST', at('createInvoiceheaderProcess'), { ...asked, ...change })
  const stranger = await mall.as('buyer02')
  const owner = await mall.as('owner01')
  for (const by of [stranger, owner]) expect((await ask(by)).code).toBe(7)
  expect((await ask(buyer, { order_id: inState('shipped').ID })).msg).toBe('当前订单不能申请发票')

  const { data } = await ask(buyer)
  expect(data).toMatchObject({ user_id: buyer.id, head: '杭州青禾设计有限公司', amount: order.totalFee })
  // The same header again gives the same application, another header a refusal.
  expect((await ask(buyer)).data.ID).toBe(data.ID)
  expect((await ask(buyer, { invoice_id: 1 })).msg).toBe('该订单已申请发票')

  const audit = (by: Person, audit_status = 1) =>
    by('PUT', at('updateInvoiceheaderProcessForAuditStatus'), { ID: data.ID, audit_status })
  await store('invoice/1.pdf', owner)
  const issue = (by: Person, invoice = 'http://localhost:80/uploads/invoice/1.pdf') =>
    by('PUT', at('updateInvoiceheaderProcessForStatus'), { ID: data.ID, status: 2, invoice })
  // The file is there already, so only the missing approval can stop this.
  expect((await issue(owner)).msg).toBe('该发票申请未通过审核')
  for (const by of [buyer, stranger, await mall.as('owner03'), await mall.as('supplier01')])
    expect((await audit(by)).code).toBe(7)
  // 3 is no valid answer and leaves the application waiting, so the next line can still approve
  // it.
  expect((await audit(owner, 3)).code).toBe(7)
  expect((await audit(owner)).code).toBe(0)
  expect((await audit(owner, 2)).msg).toBe('该发票申请已审核')
  expect((await issue(buyer)).code).toBe(7)
  for (const elsewhere of ['javascript:alert(1)', 'https://elsewhere.example/1.pdf'])
    expect((await issue(owner, elsewhere)).msg).toBe('发票地址不正确')
  expect((await issue(owner)).data).toMatchObject({ status: 2 })

  // The list leaves out what the asker may not see, so the stranger gets a total of 0; asking for
  // the single application gives code 7.
  for (const [by, total] of [
    [buyer, 1],
    [owner, 1],
    [stranger, 0],
  ] as const)
    expect((await by('GET', at('getInvoiceheaderProcessList'), {})).data.total).toBe(total)
  expect((await stranger('GET', at('getInvoiceheaderProcess'), { ID: data.ID })).code).toBe(7)
})

test('a header is for its buyer alone', async () => {
  const stranger = await mall.as('buyer02')
  for (const [method, name] of [
    ['GET', 'getInvoiceheader'],
    ['PUT', 'updateinvoiceheader'],
    ['DELETE', 'deleteInvoiceheader'],
  ] as const)
    expect((await stranger(method, at(name), { ID: 1, head: '我的' })).code).toBe(7)
  // Naming the buyer's user_id doesn't widen the list beyond the asker's own headers.
  expect((await stranger('GET', at('getInvoiceheaderList'), { user_id: buyer.id })).data.total).toBe(0)
  // A refusal code alone would not show that the row was left as it was.
  expect(mall.store.invoiceHeaders.find(1)?.head).toBe('林小满')
})
