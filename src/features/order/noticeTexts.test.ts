/*
 * Checks how a stored message, a kind number plus a JSON payload, is read into tags, goods and
 * text. A table covers the tags of each listed kind; the later tests feed payloads that are bare,
 * unreadable or wrongly typed, where reading must go on without throwing.
 */
import { expect, test } from 'vitest'
import { readNotice } from './noticeTexts'

const order = { orderId: 8, GoodsName: '苹果', SkuName: '红,', total: 2 }

test.each<[string, number, object, string]>([
  ['an order that is on its way', 1, { orderStatus: 2 }, '商家已发货'],
  ['a cancelled order', 1, { orderStatus: 8 }, '订单已取消 error'],
  ['a state that nobody knows', 1, { orderStatus: 99 }, ''],
  ['a parcel in transit', 2, { orderStatus: 2, LogisticCode: 'SF1', State: 2 }, '商家已发货 在途中 warning'],
  ['an application', 3, { invoice_audit_status: 0, audit_status: 0 }, '发票申请待审核'],
  ['a refused invoice', 3, { audit_status: 2, invoice_status: 1 }, '发票申请拒绝 error'],
  [
    'an approved invoice',
    3,
    { invoice_audit_status: 1, invoice_status: 1 },
    '发票申请通过 success 未开 default',
  ],
  [
    'an issued invoice',
    3,
    { invoice_audit_status: 1, invoice_status: 2 },
    '发票申请通过 success 已开 success',
  ],
  [
    'a service',
    5,
    { dispatch_id: 4, dispatch_status: 1, order_confirmation_status: 0 },
    '已派单 未确认 default',
  ],
])('the tags of %s', (_, m_sub_type, more, expected) => {
  const { tags } = readNotice({ m_sub_type, payload: JSON.stringify({ ...order, ...more }) })
  // A primary tag prints its text alone and a tag without a kind counts as default, so '已派单 未确认
  // default' means a primary tag followed by a default one.
  const words = tags.map(({ text, kind = 'default' }) => (kind === 'primary' ? text : `${text} ${kind}`))
  expect(words.join(' ')).toBe(expected)
})

test('a notice names its goods, or those of its order; one that cannot be read says nothing', () => {
  const told = { m_sub_type: 1, payload: JSON.stringify({ ...order, message: '已发货' }) }
  expect(readNotice(told)).toMatchObject({ orderId: 8, goods: '苹果 （红） *2', message: '[已发货]' })
  const bare = { m_sub_type: 1, payload: '{"orderId":8,"orderStatus":0}' }
  // The payload lacks goods, so the order's are used; arrays must match in length, so exactly one
  // tag may appear.
  expect(readNotice(bare, { ID: 8, status: 3, GoodsName: '梨', total: 1 })).toMatchObject({
    goods: '梨 *1',
    tags: [{ text: '等待付款' }],
  })
  for (const payload of ['', 'x', '[]', 'null'])
    expect(readNotice({ m_sub_type: 3, payload })).toMatchObject({ orderId: 0, goods: '' })
})

test('a notice with odd values tells the rest, whatever its kind', () => {
  const names = [
    'GoodsName',
    'SkuName',
    'total',
    'message',
    'shopName',
    'orderStatus',
    'LogisticCode',
    'State',
  ]
  for (const name of [...names, 'dispatch_id', 'invoice_audit_status'])
    for (const value of [5, -1, true, null, [], ['a'], {}, { toString: 1, valueOf: 1 }])
      for (const m_sub_type of [1, 2, 3, 5]) {
        // The odd value comes last to override the good one: 10 names, 8 values and 4 kinds make
        // 320 readings. The object whose `toString` is 1 throws when put into a text.
        const payload = JSON.stringify({ ...order, LogisticCode: 'SF1', dispatch_id: 4, [name]: value })
        const read = readNotice({ m_sub_type, payload })
        expect(read.orderId).toBe(8)
        // Catches values that were forced into a text, such as '[object Object]'.
        expect(JSON.stringify(read)).not.toMatch(/\[object|NaN|undefined/)
      }
})
