/*
 * Checks how a wished quantity is limited and how typed whole numbers are read.
 */
import { expect, test } from 'vitest'
import { fitQuantity, readWhole } from './quantity'

// For 2000 of 1500 the stock is compared first and gives the reason, yet the quantity is still
// capped at 999.
test.each([
  [3, 10, 3, undefined],
  [0, 10, 1, undefined],
  [-4, 10, 1, undefined],
  [NaN, 10, 1, undefined],
  [2.7, 10, 2, undefined],
  [11, 10, 10, '数量超过限制'],
  [1000, 1500, 999, '一次性最大购买999件'],
  [2000, 1500, 999, '数量超过限制'],
  [1000, undefined, 999, '一次性最大购买999件'],
])('%d pieces of %d', (wished, stock, quantity, why) => {
  expect(fitQuantity(wished, stock)).toEqual({ quantity, why })
})

// A comma is dropped only before a group of exactly three digits, so '1,5' keeps its own.
test.each([
  ['50,000', 50_000],
  ['1，234，567', 1_234_567],
  [' 12.7 ', 12],
  ['-5', -5],
  ['1,5', undefined],
  ['50 000', undefined],
  ['', undefined],
])('"%s" is read as %s', (typed, value) => expect(readWhole(typed)).toBe(value))
