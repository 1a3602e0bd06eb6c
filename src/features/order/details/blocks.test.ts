/*
 * Checks which blocks and rows of an order's details show, and what they say. The local `read`
 * builds a view from one shared order, asks the block's `when` as a page would, and flattens the
 * rows that are left into an object of name and text. Tests that care for order or for rows
 * standing aside call `readBlock` themselves.
 */
import { expect, test } from 'vitest'
import { unsetTime } from '@/common/dates'
import { isAside } from '../facts'
import { refundRows } from '../money/rows'
import { type OrderRecord, type OrderState, orderStatus, type RefundRecord, type Side } from '../records'
import { blocks, readBlock } from './blocks'
import type { Beside } from './view'

const now = Date.parse('2026-05-02T08:00:00Z')
const order = { price: 1000, total: 2, freight: 500, denomination: 300, integral_number: 100, is_serve: 0 }

function read(
  block: keyof typeof blocks,
  state: OrderState,
  fields: Partial<OrderRecord> = {},
  side: Side = 'buyer',
  beside: Beside = {},
) {
  const view = {
    order: { ...order, status: orderStatus[state], ...fields } as OrderRecord,
    side,
    now,
    ...beside,
  }
  // A hidden block reads as undefined, which is what the tests for absence look for.
  if (!blocks[block].when(view)) return
  const { title, rows, empty } = readBlock(blocks[block], view)
  return { title, empty, ...Object.fromEntries(rows.map(({ name, text }) => [name, text])) }
}

test('amounts add up, and what is taken off says so', () => {
  // Goods are 2 × 1000 = 2000 cents; less 300 for the coupon and 100 for points, plus 500 freight,
  // 2100 is due.
  expect(read('order', 'unpaid')).toMatchObject({
    商品金额: '￥20.00',
    优惠券: '-￥3.00',
    积分抵扣: '-￥1.00',
    总金额: '￥21.00',
  })
  expect(read('order', 'toPickUp')).toMatchObject({ 订单状态: '待自提' })
})

test('amounts of nothing step back, but never the total', () => {
  // The coupon eats up the goods, 2 × 1000 - 2000, and freight is 0, so the total is 0 as well. It
  // stays in sight only because its row is marked `isMain`.
  const free = { ...order, freight: 0, denomination: 2000, integral_number: 0, status: 1 } as OrderRecord
  const { rows } = readBlock(blocks.order, { order: free, side: 'buyer', now })
  const amounts = rows.filter(row => row.text.includes('￥') && !isAside(row))
  expect(amounts.map(({ name, text }) => name + text)).toEqual([
    '商品金额￥20.00',
    '优惠券-￥20.00',
    '总金额￥0.00',
  ])
})

test('why an order can not go back, and what a refund comes to, are in sight', () => {
  const { rows } = readBlock(blocks.order, {
    order: { ...order, status: 9, chain_id: 3 } as OrderRecord,
    side: 'buyer',
    now,
  })
  const refund = refundRows({ amount_refund: 2100, amount_payer_refund: 2000 } as RefundRecord)
  const seen = [...rows, ...refund].filter(row => !isAside(row)).map(({ name, text }) => name + text)
  expect(seen).toEqual(expect.arrayContaining(['是否为链商品是', '退款金额￥21.00', '用户退款金额￥20.00']))
  // `join()` puts a comma after each entry but the last, so an order row that merely says 否 would
  // show up as "否,". A bare 否 would not do here, as it is part of labels such as 是否为链商品.
  expect(seen.join()).not.toContain('否,')
})

test('only sellers read how long they have to ship', () => {
  // Paid 23 and a half hours before `now`, which leaves less than an hour in the expected text.
  const paid = { paidTime: '2026-05-01T08:30:00Z' }
  expect(read('order', 'paid', paid, 'shop')).toMatchObject({ 距保证发货时间: '剩余不足1小时' })
  expect(read('order', 'paid', paid)).not.toHaveProperty('距保证发货时间')
})

test.each<[OrderState, string, object | undefined]>([
  ['refunding', unsetTime, undefined],
  ['refunding', '2026-05-01T08:00:00Z', { title: '退货信息', 退款金额: '￥21.00' }],
  ['returning', '2026-05-01T08:00:00Z', { title: '退货信息', 退货申请状态: '已通过' }],
  ['exchangeRefused', '2026-05-01T08:00:00Z', { title: '换货信息', 换货申请状态: '未通过' }],
])('%s, asked for at %s: %o', (state, return_change_time, expected) => {
  const block = read('afterSale', state, { return_change_time })
  // Where undefined is expected, `&&` passes it on and the block has to be hidden: a refund with
  // an unset return time had nothing sent back.
  expect(block).toEqual(expected && expect.objectContaining(expected))
})

test('what is not there is said, what could not be found out is not', () => {
  expect(read('served', 'shipped', { is_serve: 1 }, 'buyer', { served: null })).toMatchObject({ empty: '无' })
  // With `served` left out it is undefined, not null: nobody knows yet, so the block hides instead
  // of saying 无.
  expect(read('served', 'shipped', { is_serve: 1 })).toBeUndefined()
  expect(read('invoice', 'done', {}, 'buyer', { invoice: null })).toMatchObject({ empty: '暂无记录' })
  expect(read('invoice', 'done')).toBeUndefined()
})
