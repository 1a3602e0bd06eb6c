// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setStorage, signOut } from '@/common/session'
import { useOnce } from '@/common/useOnce'
import { dialog, toast } from '@/runtime/feedback'
import { afterSales } from './afterSale'
import { askInvoice, auditInvoice, type InvoiceHeader } from './invoices'
import { fileRefund } from './money/wechat'
import { operate } from './operate'
import { askRefund, auditRefund, cancel, confirmService, handOver, refused, sendBack } from './operations'
import type { OrderInvoice } from './orderInvoice'
import { ship } from './parcel/ship'
import { findPickUpCode } from './pickUp'
import { type OrderRecord, type OrderState, orderStatus } from './records'
import type { AnyOperation } from './useDesk'

// With `spy` the real functions stay in place but their calls are recorded, so tests can check
// toasts and replace the answer of `dialog`.
vi.mock('@/runtime/feedback', { spy: true })
// Replaced so that the pauses, such as the 1600 ms in `operate` and the 500 ms in
// `confirmChainQuit`, cost the tests no real time.
vi.mock('@/runtime/wait')

/** By the last word of its path: the body of each request that was sent. */
let sent: Record<string, string>
/** The order as the server has it. */
let stored: OrderRecord | undefined
/** The same in its lists. */
let listed: OrderRecord[] | undefined
/** What the server does not do now. */
let refuses: string | undefined
/** What it answers nothing to. */
let loses: string | undefined

// `stored` is not reset here; `orderIn` sets it, so a test that wants another order on the server
// must assign it after that call.
beforeEach(() => {
  sent = {}
  refuses = loses = listed = undefined
  // A server that does whatever else it is asked.
  const serve = async (url: string, { body }: { body: string }) => {
    // The last part of the path without its query: "/order/updateOrderStatus?x=1" becomes
    // "updateOrderStatus".
    const name = url.split('?')[0].split('/').at(-1)!
    // Recorded before the answer is chosen, so refused and lost requests appear too. Requests
    // without a body never do, which is why reading an order leaves `sent` empty.
    if (body) sent[name] = body
    if (name === loses) return Response.error()
    // One answer serves all requests, and each caller picks its own part of `data`. A refusal
    // carries no message, so callers must supply their own text.
    return Response.json({
      code: name === refuses ? 7 : 0,
      data: { reconfirm: true, reorder: stored, list: listed, code: '123456' },
    })
  }
  vi.stubGlobal('fetch', vi.fn(serve))
  // Every question is confirmed unless a test says otherwise.
  vi.mocked(dialog).mockResolvedValue(true)
  // A staff member of shop 301, the `ShopID` that `orderIn` gives. Tests that act as the buyer
  // sign in again as 5, its `userID`.
  setStorage({ uid: 9, utoken: 'token', userType: 3, shopID: 301, role: '2,4' })
})
// Call records are cleared so that counts such as `toHaveBeenCalledTimes` cover one test alone.
afterEach(() => {
  signOut()
  vi.unstubAllGlobals()
  vi.clearAllMocks()
})

/** An order as its page has read it. */
const orderIn = (state: OrderState, more: Partial<OrderRecord> = {}) =>
  (stored = {
    ID: 1,
    userID: 5,
    ShopID: 301,
    price: 1000,
    total: 1,
    status: orderStatus[state],
    ...more,
  } as OrderRecord)

test.each([
  ['its code', { code: '123456' }, true],
  ['its code, which is a number', { code: 123456 }, true],
  ['another code', { code: '654321' }, false],
  ['any code, where it has none', {}, false],
  ['a code that the server checks', { code: '', is_code_hidden: true }, true],
])('an order is picked up with %s: %j %s', async (_name, code, isHandedOver) => {
  expect(await operate(handOver, orderIn('toPickUp', code), { code: '123456' }, 'list')).toBe(isHandedOver)
  // A wrong code fails in `check`, before any request. With a right one the order of the keys
  // shows that the code is used up before the status changes.
  expect(Object.keys(sent)).toEqual(isHandedOver ? ['deleteOrderCode', 'updateOrderStatus'] : [])
})

test('an order whose code is used up, but which could not be ended, is ended by the next tap', async () => {
  // The server has deleted the code, and names none any more.
  const handOut = (typed: string, code?: string) =>
    operate(handOver, orderIn('toPickUp', { code }), { code: typed }, 'list')
  // Only the second request is refused, so `handOver` remembers the code as used while the order
  // still waits.
  refuses = 'updateOrderStatus'
  expect(await handOut('123456', '123456')).toBe(false)
  refuses = undefined
  sent = {}
  // The order names no code now, so the typed one is compared with the remembered one: 654321
  // fails and 123456 passes.
  expect(await handOut('654321')).toBe(false)
  expect(await handOut('123456')).toBe(true)
  // `before` answers at once for a code known to be used, so it is not deleted a second time.
  expect(Object.keys(sent)).toEqual(['updateOrderStatus'])
})

test('goods go out once: to whom had the code when its answer was lost, not when a colleague gave them out', async () => {
  const seen = orderIn('toPickUp', { code: '123456' })
  const handOut = () => operate(handOver, seen, { code: '123456' }, 'list')
  // The order already is what the operation would make of it, so `operate` takes it as done.
  // `before` still stops it, because no code was tried from here.
  stored = { ...seen, status: orderStatus.done }
  expect(await handOut()).toBe(false)
  expect(sent).toEqual({})

  stored = seen
  // Without an answer the code is remembered but not marked as used, so the next tap sends the
  // deletion again.
  loses = 'deleteOrderCode'
  expect(await handOut()).toBe(false)
  loses = undefined
  stored = { ...seen, code: undefined }
  expect(await handOut()).toBe(true)
})

test('where only lists tell a code, its buyer keeps it, and the shop hands over for it', async () => {
  // `code` is added outside `orderIn`, so the list has it while the stored order has none.
  const seen = { ...orderIn('toPickUp', { way: 1, order_id: '20261' }), code: '306118' }
  listed = [seen]
  expect(await findPickUpCode(stored!)).toEqual({ ok: true, data: '306118' })
  // Finding the code must not create a new one, which would show up here as a sent body.
  expect(sent).toEqual({})
  expect(await operate(handOver, seen, { code: '123456' }, 'list')).toBe(false)
  expect(await operate(handOver, seen, { code: '306118' }, 'list')).toBe(true)
})

test.each([
  ['list', { dispatch_id: 8, dispatch_status: 1 }],
  ['details', { dispatch_id: 9 }],
] as const)("a colleague's service is confirmed from the %s", async (place, named) => {
  // From the list the order's own dispatch is repeated, 8 with status 1; the details send the
  // signed-in user, 9.
  await operate(confirmService, orderIn('shipped', { dispatch_id: 8, dispatch_status: 1 }), {}, place)
  expect(JSON.parse(sent.updateOrderConfirmationStatus)).toEqual({
    ID: 1,
    order_confirmation_status: 2,
    ...named,
  })
  // The notice goes to 8, who was sent to do the service, even where the request names 9.
  expect(new URLSearchParams(sent.updateConversationByUserAndType).get('userId')).toBe('8')
})

const byHand = { deliver_method: 1, deliver_company: '', deliver_express_numbers: '', deliver_extra: '' }
const [sentBack, sentOther] = [{ return_change_numbers: 'SF1' }, { return_change_numbers: 'SF2' }]
const application = { ID: 7 } as OrderInvoice
const granted = { audit_status: 1, reason: '' }
const [asked, isGranted, isRefused] = [0, 1, 2].map(invoice_audit_status => ({ invoice_audit_status }))
/**
 * Dispatched to 8 and already confirmed by the buyer (1), so the shop's confirmation would make it
 * 2.
 */
const served = { is_serve: 1, dispatch_id: 8, dispatch_status: 1, order_confirmation_status: 1 }

// Columns: name, operation, input, state and fields as the page saw them, state and fields on the
// server now, and the expected answer. It is true only where the server already holds what the
// operation would set, as with a cancelled order that is cancelled again. A changed refund reason
// differs in `about`, and `pay_status` '6' means that money may be arriving.
test.each<[string, AnyOperation, object, OrderState, object, OrderState, object, boolean]>([
  ['paid', cancel, {}, 'unpaid', {}, 'paid', {}, false],
  ['paid, which only its payment tells', cancel, {}, 'unpaid', {}, 'unpaid', { pay_status: '1' }, false],
  ['being paid', cancel, {}, 'unpaid', {}, 'unpaid', { pay_status: '6' }, false],
  ['cancelled', cancel, {}, 'unpaid', {}, 'cancelled', {}, true],
  ['wanted back', ship, byHand, 'paid', {}, 'refundAsked', {}, false],
  ['shipped so', ship, byHand, 'paid', {}, 'shipped', { ...byHand, deliver_user_id: 9 }, true],
  ['shipped otherwise', ship, byHand, 'paid', {}, 'shipped', { deliver_method: 3 }, false],
  ['confirmed', confirmService, {}, 'shipped', served, 'received', { order_confirmation_status: 2 }, true],
  ['granted its invoice', auditInvoice(application), granted, 'received', asked, 'received', isGranted, true],
  [
    'refused its invoice',
    auditInvoice(application),
    granted,
    'received',
    asked,
    'received',
    isRefused,
    false,
  ],
  [
    'wanted back for another reason',
    auditRefund,
    { audit_status: refused, reason: '' },
    'refundAsked',
    { refundDesc: '拍错了' },
    'refundAsked',
    { refundDesc: '破损' },
    false,
  ],
  ['sent to somebody else', confirmService, {}, 'shipped', served, 'shipped', { dispatch_status: 3 }, false],
])('an order that is %s by now stays so', async (_name, operation, input, state, seen, now, more, isDone) => {
  const order = orderIn(state, seen)
  // Must follow `orderIn`, which stores the order as seen. The deliverer's type 3, and id 9 in one
  // row, match the session, so that shipment counts as the user's own.
  stored = { ...order, deliver_user_type: 3, ...more, status: orderStatus[now] }
  const refused = vi.fn()
  expect(await operate(operation, order, input, 'list', refused)).toBe(isDone)
  // Neither outcome may send the change: it has been made already, or it is forbidden.
  expect(Object.keys(sent).filter(name => name.startsWith('updateOrder'))).toEqual([])
  // The page is read again only after a refusal, not when the change turns out to be made.
  expect(refused).toHaveBeenCalledTimes(isDone ? 0 : 1)
  expect(toast).toHaveBeenCalled()
})

test('an order whose buyer wants the money back is not set to be picked up', async () => {
  setStorage({ uid: 5, userType: 1 })
  const order = orderIn('paid', { way: 1 })
  stored = { ...order, status: orderStatus.refundAsked }
  await findPickUpCode(order)
  // The code is requested, but no status update follows, since that would overwrite the buyer's
  // request for a refund.
  expect(Object.keys(sent)).toEqual(['createOrderCode'])
})

test('goods are on their way back under one number', async () => {
  setStorage({ uid: 5, userType: 1 })
  const order = orderIn('returning')
  stored = { ...order, ...sentBack }
  // SF2 differs from the stored SF1, so the first number stands. The same SF1 counts as made and
  // succeeds without a request.
  expect(await operate(sendBack, order, sentOther)).toBe(false)
  expect(await operate(sendBack, order, sentBack)).toBe(true)
  expect(sent).not.toHaveProperty('updateOrderStatus')
})

test('a request that is made again after its refusal is a new one, though the first got no answer', async () => {
  setStorage({ uid: 5, userType: 1 })
  const { once } = useOnce()
  const isAsked = async (state: OrderState, more: object) => {
    const order = orderIn(state, more)
    let isDone
    // Both taps go through the same `once`, which must not take the second for a repeat of the
    // first.
    await once(async () => (isDone = await operate(askRefund, order, { refundDesc: '拍错了' })))
    return isDone
  }
  loses = 'updateOrderStatus'
  expect(await isAsked('refundRefused', { UpdatedAt: 'Monday' })).toBe(false)
  loses = undefined
  expect(await isAsked('refundRefused', { UpdatedAt: 'Tuesday' })).toBe(true)
  const urls = vi.mocked(fetch).mock.calls.map(([url]) => String(url))
  const [lost, made] = urls.filter(url => url.includes('/updateOrderStatus?'))
  // Both requests send the same fields for the same order. Only `UpdatedAt` in the fingerprint
  // differs, Monday against Tuesday, and that has to keep them apart.
  expect(made).not.toBe(lost)
})

// The last two columns are the fields as seen and as they are now; none of these differences may
// stop the operation. `pay_status` '4' is not among the values that mean a payment is under way,
// and a refund may still be asked for once the order can be picked up, because its moves decide
// that.
test.each<[string, AnyOperation, OrderState, object, object]>([
  ['told of in texts', cancel, 'unpaid', { dispatch_status: 0 }, { dispatch_status: '0' }],
  ['closed for payment', cancel, 'unpaid', {}, { pay_status: '4' }],
  ['ready to be picked up', askRefund, 'paid', {}, { status: orderStatus.toPickUp }],
  [
    'served',
    askInvoice({ ID: 7 } as InvoiceHeader),
    'received',
    { dispatch_status: 0 },
    { dispatch_status: 2 },
  ],
])('an order that is %s is no other than its list has shown', async (_name, operation, state, seen, more) => {
  setStorage({ uid: 5, userType: 1 })
  const order = orderIn(state, seen)
  stored = { ...order, ...more }
  expect(await operate(operation, order, {}, 'list')).toBe(true)
})

test('nothing is changed while the order can not be read', async () => {
  refuses = 'findOrder'
  expect(await operate(cancel, orderIn('unpaid'), {}, 'list')).toBe(false)
  expect(sent).toEqual({})
  // The refusal brings no message, so the text is built from the word that `cancel` has for the
  // list.
  expect(toast).toHaveBeenCalledWith('取消订单失败')
})

test.each([
  ['the provider refuses to tell of its payment', 'getPaymentOrderWeChatList', {}],
  ['its merchant is not told', 'findOrderX', { is_x: true }],
])('an unpaid order is cancelled while %s, but not while no answer comes', async (_name, name, more) => {
  // A lost answer leaves the payment unknown, so `before` stops the cancelling. A refusal is an
  // answer, and the order may go.
  loses = name
  expect(await operate(cancel, orderIn('unpaid', more), {}, 'list')).toBe(false)
  expect(toast).toHaveBeenCalledWith('查询订单支付信息出错，订单没有取消')
  expect(sent).toEqual({})
  loses = undefined
  refuses = name
  expect(await operate(cancel, orderIn('unpaid', more), {}, 'list')).toBe(true)
})

test('all who hear of a parcel get its number without the blanks around it', async () => {
  await operate(ship, orderIn('paid', { is_x: true, mobile: '13800000001' }), {
    deliver_method: 2,
    deliver_company: 'ZTO',
    deliver_express_numbers: ' 7780 ',
    deliver_extra: '',
  })
  // Polled for, so that the checks below don't run before the last of the three requests is
  // recorded.
  await vi.waitFor(() => expect(sent).toHaveProperty('uploadShippingInfo'))
  expect(JSON.parse(sent.updateOrderStatus)).toMatchObject({ deliver_express_numbers: '7780' })
  expect(JSON.parse(sent.kdnHandler)).toMatchObject({ LogisticCode: '7780' })
  expect(JSON.parse(sent.uploadShippingInfo).shipping_list[0]).toMatchObject({ tracking_no: '7780' })
})

test('a refund without a reason can be refused, but not granted', async () => {
  const audit = (audit_status: number) =>
    operate(auditRefund, orderIn('refundAsked'), { audit_status, reason: '' })
  // The order has no `refundDesc`, so granting (1) fails in `check` before anything is sent.
  // Refusing needs no reason.
  expect(await audit(1)).toBe(false)
  expect(toast).toHaveBeenCalledWith('退款原因不能为空')
  expect(sent).toEqual({})
  expect(await audit(refused)).toBe(true)
})

test.each(['findOrderX', 'getCallBack'])(
  'no refund goes out without its merchant, whom %s may refuse to name without a word',
  async name => {
    refuses = name
    // The answer is the fault to show. It must not be empty even though the server gives no
    // message, or the caller would take the refund as requested.
    expect(await fileRefund(orderIn('refunding', { is_x: true }), '拍错了')).toBeTruthy()
    expect(sent).toEqual({})
  },
)

test.each(['re', 'ch'])(
  'who leaves a chain by an after-sale request (%s) is warned, and asked once',
  async type => {
    setStorage({ uid: 5, userType: 1 })
    const input = { return_change_reason: '价格变化', return_change_describe: '', describe_imgs: [] }
    await operate(afterSales[type], orderIn('received', { chain_id: 3 }), input)
    // The warning about the chain takes the place of any other question; a second dialog would
    // fail this.
    expect(dialog).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ message: expect.stringContaining('退链') }),
    )
    // The confirmed warning travels with the request as `reConfirmQuitChain`, and an empty list of
    // pictures goes as an empty text.
    expect(JSON.parse(sent.updateOrderStatus)).toMatchObject({ reConfirmQuitChain: true, describe_imgs: '' })
  },
)
