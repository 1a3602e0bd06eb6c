/*
 * Checks which words each side reads for a state, and where the fallbacks lead.
 */
import { expect, test } from 'vitest'
import { confirmationListText, orderStatus, statusText } from './records'

test('each side has its own words for a state', () => {
  const words = (status: number) => [
    statusText(status, 'buyer'),
    statusText(status, 'shop'),
    statusText(status, 'supplier'),
    statusText(status, 'buyer', 'details'),
    statusText(status, 'shop', 'details'),
  ]
  expect(words(orderStatus.unpaid)).toEqual([
    '等待付款',
    '等待用户付款',
    '等待用户付款',
    '等待付款',
    '等待用户付款',
  ])
  expect(words(15)).toEqual(Array(5).fill('退款审核中'))
  // `details` wins for both sides; the lists fall back to the buyer's word.
  expect(words(18)).toEqual(['退款关闭', '退款关闭', '退款关闭', '付款异常', '付款异常'])
  // An empty text counts as a word: `??` keeps the supplier's '' and doesn't go on to the shop's.
  expect(words(22)).toEqual(['待自提', '待取货', '', '', ''])
  // One past the last state.
  expect(words(23)).toEqual(Array(5).fill(''))
})

test('a service that nobody has confirmed reads so to its buyer', () => {
  expect(confirmationListText(0, 'buyer')).toBe('未确认')
  expect(confirmationListText(0, 'shop')).toBe('默认')
})
