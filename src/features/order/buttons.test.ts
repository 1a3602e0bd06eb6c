// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest'
import { unsetTime } from '@/common/dates'
import { type SessionRecord, setStorage } from '@/common/session'
import { shown } from '@/runtime/feedback'
import { buttons, buttonsFor, buttonText, type Sight } from './buttons'
import { formsFor } from './details/forms'
import { type OrderRecord, type OrderState, orderStatus, type Side } from './records'

const parcel: Partial<OrderRecord> = {
  ID: 1,
  price: 1000,
  total: 1,
  freight: 0,
  GoodsService: '1',
  document_url: '',
  deliver_method: 2,
  deliver_express_numbers: '778',
  is_serve: 0,
  paid_time: unsetTime,
  receive_time: unsetTime,
}
const service = { is_serve: 1, deliver_method: 1, dispatch_status: 1, order_confirmation_status: 0 }

const signIn = (userType: 1 | 2 | 3, fields: Partial<SessionRecord> = {}) =>
  setStorage({ uid: 5, utoken: 'token', userType, shopID: 301, ...fields })
beforeEach(() => signIn(2))

function see(
  state: OrderState,
  side: Side,
  more: Partial<Sight> = {},
  fields: Partial<OrderRecord> = {},
): Sight {
  const order = { ...parcel, ...fields, status: orderStatus[state] } as OrderRecord
  return { order, side, place: 'list', ...more }
}
const texts = (sight: Sight) =>
  buttonsFor(sight)
    .map(button => buttonText(button, sight))
    .join(' ')

/** Of a parcel in each state: what the buyer is offered in the list, what the sellers; then the same in the details. */
const offers: Record<OrderState, [string, string, string, string]> = {
  unpaid: ['取消订单 付款', '取消订单', '付款 取消订单', '取消订单'],
  paid: ['申请退款', '发货', '申请退款', '发货'],
  shipped: ['确认收货 查看物流', '查看物流', '确认收货 查看物流', '查看物流'],
  received: ['查看物流 申请退货 评价', '查看物流', '评价 申请退货 查看物流', '查看物流'],
  returnAsked: ['查看物流 查看进度', '查看物流 售后进度', '查看物流', '查看物流'],
  returning: ['查看进度', '售后进度', '', '退货物品收货'],
  refunding: ['查看进度', '售后进度', '', ''],
  refunded: ['', '', '', ''],
  cancelled: ['', '', '', ''],
  done: ['查看物流 申请退货 追评', '查看物流 查看评价', '追评 申请退货 查看物流', '查看评价 查看物流'],
  exchangeAsked: ['查看物流 查看进度', '查看物流 售后进度', '查看物流', '查看物流'],
  exchanging: ['查看进度', '售后进度', '', ''],
  exchanged: ['', '', '', ''],
  returnRefused: ['查看物流', '查看物流', '查看物流', '查看物流'],
  exchangeRefused: ['查看物流', '查看物流', '查看物流', '查看物流'],
  refundAsked: ['', '退款审核', '', ''],
  refundRefused: ['申请退款', '发货', '申请退款', '发货'],
  refundFailed: ['', '', '', ''],
  refundClosed: ['', '', '', ''],
  paying: ['', '', '', ''],
  paymentFailed: ['', '', '', ''],
  paymentClosed: ['', '', '', ''],
  toPickUp: ['取货地址 申请退款', '自提出库', '申请退款', ''],
}

test.each(Object.entries(offers) as [OrderState, string[]][])(
  '%s: each side is offered its own',
  (state, all) => {
    const [buyerList, sellerList, buyerDetails, sellerDetails] = all
    const details = { place: 'details' } as const
    expect(texts(see(state, 'buyer'))).toBe(buyerList)
    expect(texts(see(state, 'shop'))).toBe(sellerList)
    expect(texts(see(state, 'supplier'))).toBe(state === 'toPickUp' ? '' : sellerList)
    expect(texts(see(state, 'buyer', details))).toBe(buyerDetails)
    expect(texts(see(state, 'shop', details))).toBe(sellerDetails)
    expect(texts(see(state, 'supplier', details))).toBe(sellerDetails)
  },
)

test.each<[OrderState, Partial<OrderRecord>, string]>([
  ['paid', { denomination: 1000 }, ''],
  ['paid', { document_url: 'https://a.example/b.pdf' }, ''],
  ['shipped', { document_url: 'https://a.example/b.pdf' }, '确认收货 查看物流 下载'],
  ['shipped', service, '确认服务完成'],
  ['shipped', { ...service, order_confirmation_status: 1 }, ''],
  ['received', { deliver_method: 3, GoodsService: '0' }, '评价'],
  ['received', { deliver_method: 3, is_money: 1, price: 0 }, ''],
  ['done', { deliver_method: 3, integral_number: 2, review: true }, ''],
  ['done', { deliver_method: 3, integral_id: 2, review: true }, '申请退货'],
  ['done', { deliver_method: 3, is_fast: true }, '追评'],
])('the buyer of a %s order with %o is offered "%s"', (state, fields, expected) =>
  expect(texts(see(state, 'buyer', {}, fields))).toBe(expected),
)

test('where parcels are followed, those without one have a grey button', () => {
  const delivery = { place: 'delivery' } as const
  expect(texts(see('paid', 'buyer', delivery))).toBe('')
  expect(texts(see('received', 'buyer', delivery))).toBe('评价 申请售后')
  expect(texts(see('done', 'shop', delivery))).toBe('')
  const sight = see('shipped', 'buyer', delivery, { deliver_method: 3 })
  expect(buttonsFor(sight).map(({ text, isOff }) => [text, isOff?.(sight.order)])).toEqual([
    ['查看物流', true],
    ['确认收货', undefined],
  ])
})

test('a service is dispatched by the shop, and confirmed by its staff after the buyer', () => {
  const open = { ...service, dispatch_status: 0 }
  const confirmed = see('shipped', 'shop', {}, { ...service, order_confirmation_status: 1 })
  expect(texts(see('paid', 'shop', {}, open))).toBe('发货')
  expect(texts(see('paid', 'shop', { place: 'details', mode: 'dispatch' }, open))).toBe('派单')
  expect(texts(see('paid', 'supplier', {}, open))).toBe('')
  signIn(3, { role: '4' })
  buttons.ship.press(see('paid', 'shop', {}, { ...open, ShopID: 301 }))
  expect(shown.toast?.text).toBe('员工权限不足')
  signIn(2)
  expect(texts(confirmed)).toBe('')
  signIn(3, { role: '4' })
  expect(texts(confirmed)).toBe('确认服务完成')
  signIn(3, { role: '2' })
  expect(texts(confirmed)).toBe('')
})

test('sellers answer a request wherever they see it; the buyer names one parcel', () => {
  const titles = (state: OrderState, side: Side, fields = {}) =>
    formsFor(see(state, side, { place: 'details' }, fields)).map(({ title }) => title)
  expect(titles('returnAsked', 'shop')).toEqual(['退货审核'])
  expect(titles('exchangeAsked', 'supplier')).toEqual(['换货审核'])
  expect(titles('refundAsked', 'shop')).toEqual(['退款审核'])
  expect(titles('returnAsked', 'buyer')).toEqual([])
  expect(titles('returning', 'buyer')).toEqual(['填写退货快递单号'])
  expect(titles('returning', 'buyer', { return_change_numbers: '1' })).toEqual([])
  signIn(3, { role: '2' })
  expect(titles('returnAsked', 'shop')).toEqual([])
  expect(titles('refundAsked', 'shop')).toEqual(['退款审核'])
})
