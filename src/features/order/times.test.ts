/*
 * Checks the time a shop has left to ship and the limits on refunds, returns and paying back. All
 * cases are measured against one fixed `now`, so the results don't depend on the day of the run.
 */
import { expect, test } from 'vitest'
import { unsetTime } from '@/common/dates'
import { orderStatus } from './records'
import { afterSaleLimit, hoursLeft, hoursLeftText, shipDeadline } from './times'

const now = '2026-06-20T12:00:00Z'
/**
 * A negative number of hours gives a time after `now`, as from a clock that runs differently.
 */
const ago = (hours: number) => new Date(Date.parse(now) - hours * 3_600_000).toISOString()

// Started hours count as gone: 23.2 hours give 24 - 23 - 1 = 0, the last hour, and 24 give -1,
// which is late. A `latest_time` of 0 falls back to 24, and a payment in the future counts as 0
// hours passed.
test.each([
  [0.5, undefined, '剩余23小时'],
  [21, 0, '剩余2小时'],
  [23.2, undefined, '剩余不足1小时'],
  [24, undefined, '已超时未发货'],
  [1, 48, '剩余46小时'],
  [-1, undefined, '剩余23小时'],
])('paid %s hours ago, to be shipped within %s', (paid, latest_time, text) => {
  expect(hoursLeftText(hoursLeft({ paidTime: ago(paid), latest_time }, now))).toBe(text)
})

test('an order that is not paid has no time to ship', () => {
  expect(shipDeadline({ paidTime: unsetTime })).toBeUndefined()
  // Paid 4 hours ago with 6 to ship, the order is due 2 hours from `now`.
  expect(shipDeadline({ paidTime: ago(4), latest_time: 6 })?.toISOString()).toBe(
    new Date(ago(-2)).toISOString(),
  )
})

const day = 24
const { paid, received, returning, cancelled, refundRefused } = orderStatus

test.each([
  ['nothing is set', paid, unsetTime, unsetTime, 'refund', undefined],
  ['paid 364 days ago', paid, ago(364 * day), unsetTime, 'refund', undefined],
  ['paid a year ago', paid, ago(365 * day), unsetTime, 'refund', 'year'],
  ['paid just now, by a phone that is slow', paid, ago(-1), unsetTime, 'refund', undefined],
  ['a cancelled order has no limits', cancelled, ago(400 * day), ago(20 * day), 'refund', undefined],
  ['received less than a week ago', received, ago(9 * day), ago(7 * day - 1), 'return', undefined],
  ['received a week ago', received, ago(9 * day), ago(7 * day), 'return', 'week'],
  ['a refund counts the week too', refundRefused, ago(9 * day), ago(7 * day), 'refund', 'week'],
  ['a return only after receipt', paid, ago(9 * day), ago(7 * day), 'return', undefined],
  ['the shop may not pay back late', returning, ago(9 * day), ago(8 * day), 'payBack', 'week'],
] as const)('%s', (_name, status, paid_time, receive_time, step, limit) => {
  const order = { status, paid_time, receive_time, return_change_time: unsetTime }
  expect(afterSaleLimit(order, step, now)).toBe(limit)
})

// The week is measured up to the moment the return changed, not up to `now`: 12 - 6 = 6 days after
// receipt is in time, 12 - 4 = 8 is not.
test('goods that were sent back in time are paid back, however long they travel', () => {
  const order = { status: returning, paid_time: ago(20 * day), receive_time: ago(12 * day) }
  expect(afterSaleLimit({ ...order, return_change_time: ago(6 * day) }, 'payBack', now)).toBeUndefined()
  expect(afterSaleLimit({ ...order, return_change_time: ago(4 * day) }, 'payBack', now)).toBe('week')
})
