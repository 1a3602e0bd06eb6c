// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setStorage, signOut } from '@/common/session'
import { dialog, toast } from '@/runtime/feedback'
import { afterSales } from './afterSale'
import { operate } from './operate'
import { auditRefund, confirmService, handOver, refused } from './operations'
import { ship } from './parcel/ship'
import { type OrderRecord, type OrderState, orderStatus } from './records'

vi.mock('@/runtime/feedback', { spy: true })
vi.mock('@/runtime/wait')

/** By the last word of its path: the body of each request that was sent. */
let sent: Record<string, string>
/** What the server does not do now. */
let refuses: string | undefined

beforeEach(() => {
  sent = {}
  // A server that does whatever else it is asked.
  vi.stubGlobal('fetch', async (url: string, { body }: { body: string }) => {
    const name = url.split('?')[0].split('/').at(-1)!
    sent[name] = body
    return Response.json({ code: name === refuses ? 7 : 0, data: { reconfirm: true } })
  })
  vi.mocked(dialog).mockResolvedValue(true)
  setStorage({ uid: 9, utoken: 'token', userType: 3, shopID: 301, role: '2,4' })
})
afterEach(() => {
  signOut()
  vi.unstubAllGlobals()
  vi.clearAllMocks()
})

const orderIn = (state: OrderState, more: Partial<OrderRecord> = {}) =>
  ({
    ID: 1,
    userID: 5,
    ShopID: 301,
    price: 1000,
    total: 1,
    status: orderStatus[state],
    ...more,
  }) as OrderRecord

test.each([
  ['its code', { code: '123456' }, true],
  ['its code, which is a number', { code: 123456 }, true],
  ['another code', { code: '654321' }, false],
  ['any code, where it has none', {}, false],
  ['a code that the server checks', { code: '', is_code_hidden: true }, true],
])('an order is picked up with %s: %j %s', async (_name, code, isHandedOver) => {
  expect(await operate(handOver, orderIn('toPickUp', code), { code: '123456' }, 'list')).toBe(isHandedOver)
  expect(Object.keys(sent)).toEqual(isHandedOver ? ['deleteOrderCode', 'updateOrderStatus'] : [])
})

test('an order whose code is used up, but which could not be ended, is ended by the next tap', async () => {
  // The server has deleted the code, and names none any more.
  const handOut = (typed: string, code?: string) =>
    operate(handOver, orderIn('toPickUp', { code }), { code: typed }, 'list')
  refuses = 'updateOrderStatus'
  expect(await handOut('123456', '123456')).toBe(false)
  refuses = undefined
  sent = {}
  expect(await handOut('654321')).toBe(false)
  expect(await handOut('123456')).toBe(true)
  expect(Object.keys(sent)).toEqual(['updateOrderStatus'])
})

test.each([
  ['list', { dispatch_id: 8, dispatch_status: 1 }],
  ['details', { dispatch_id: 9 }],
] as const)("a colleague's service is confirmed from the %s", async (place, named) => {
  await operate(confirmService, orderIn('shipped', { dispatch_id: 8, dispatch_status: 1 }), {}, place)
  expect(JSON.parse(sent.updateOrderConfirmationStatus)).toEqual({
    ID: 1,
    order_confirmation_status: 2,
    ...named,
  })
  expect(new URLSearchParams(sent.updateConversationByUserAndType).get('userId')).toBe('8')
})

test('all who hear of a parcel get its number without the blanks around it', async () => {
  await operate(ship, orderIn('paid', { is_x: true, mobile: '13800000001' }), {
    deliver_method: 2,
    deliver_company: 'ZTO',
    deliver_express_numbers: ' 7780 ',
    deliver_extra: '',
  })
  await vi.waitFor(() => expect(sent).toHaveProperty('uploadShippingInfo'))
  expect(JSON.parse(sent.updateOrderStatus)).toMatchObject({ deliver_express_numbers: '7780' })
  expect(JSON.parse(sent.kdnHandler)).toMatchObject({ LogisticCode: '7780' })
  expect(JSON.parse(sent.uploadShippingInfo).shipping_list[0]).toMatchObject({ tracking_no: '7780' })
})

test('a refund without a reason can be refused, but not granted', async () => {
  const audit = (audit_status: number) =>
    operate(auditRefund, orderIn('refundAsked'), { audit_status, reason: '' })
  expect(await audit(1)).toBe(false)
  expect(toast).toHaveBeenCalledWith('退款原因不能为空')
  expect(sent).toEqual({})
  expect(await audit(refused)).toBe(true)
})

test.each(['re', 'ch'])(
  'who leaves a chain by an after-sale request (%s) is warned, and asked once',
  async type => {
    setStorage({ uid: 5, userType: 1 })
    const input = { return_change_reason: '价格变化', return_change_describe: '', describe_imgs: [] }
    await operate(afterSales[type], orderIn('received', { chain_id: 3 }), input)
    expect(dialog).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ message: expect.stringContaining('退链') }),
    )
    expect(JSON.parse(sent.updateOrderStatus)).toMatchObject({ reConfirmQuitChain: true, describe_imgs: '' })
  },
)
