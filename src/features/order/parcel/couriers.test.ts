/*
 * Checks that one parcel gets the fault and the `CustomerName` that its courier calls for, and
 * that an unknown code gives an empty name.
 */
import { expect, test } from 'vitest'
import { courierName, courierRequest, parcelFault } from './couriers'

const parcel = { order_id: '2026', mobile: '13800000001', deliver_express_numbers: '778' }

test.each([
  ['ZTO', {}, undefined, undefined],
  ['SF', {}, undefined, '0001'],
  ['SF', { mobile: '' }, '顺丰必填收件人手机号后4位', ''],
  ['CNCY', {}, '菜鸟橙运必填货主编号', ''],
  ['CNCY', { deliver_extra: ' 77 ' }, undefined, '77'],
])('%s with %o asks for what it needs', (deliver_company, more, fault, customer) => {
  // `more` is spread last, so an empty `mobile` in a row replaces the good one of `parcel`.
  const sent = { ...parcel, deliver_company, ...more }
  expect(parcelFault(sent)).toBe(fault)
  expect(courierRequest(sent, 'trace').CustomerName).toBe(customer)
})

test('a code that no courier has gives no name', () => {
  expect(['YZPY', 'XX', undefined].map(courierName)).toEqual(['邮政快递包裹', '', ''])
})
