/*
 * Checks amounts typed as text, cents written as yuan, and prices split at their point.
 */
import { expect, test } from 'vitest'
import { cents, radixPointAfter, radixPointBefore, yuan } from './money'

// 19.99 * 100 is 1998.9999999999998 in floating point, so the row ' 19.99 ' passes only because
// `cents` rounds.
test.each([
  ['12.50', 1250],
  ['12', 1200],
  ['12.', 1200],
  ['.5', 50],
  [' 19.99 ', 1999],
  ['1.005', undefined],
  ['-1', undefined],
  ['1e3', undefined],
  ['', undefined],
  ['.', undefined],
])('typed "%s" is %s cents', (text, amount) => expect(cents(text)).toBe(amount))

test('cents are shown as yuan', () =>
  expect([0, 5, 1250, 1999].map(yuan)).toEqual(['0.00', '0.05', '12.50', '19.99']))

// A falsy price comes back unchanged as the first part, the number 0 included.
test.each([
  ['12.50', '12', '.50'],
  ['12', '12', '.00'],
  [0, 0, '.00'],
  ['', '', '.00'],
  [undefined, undefined, '.00'],
])('price %s splits into %s and %s', (price, before, after) =>
  expect([radixPointBefore(price), radixPointAfter(price)]).toEqual([before, after]),
)
