/*
 * Checks the limit for a pair of commissions, how a pair is fitted into it, and how typed amounts
 * are read.
 */
import { expect, test } from 'vitest'
import { balanced, commissionLimit, readShare } from './commissions'

// For 10000 the fee is 60, and 26 % of the other 9940 is 2584.4, cut to 2584. For 100 the fee
// would be 0.6, so it is raised to 1, and 99 × 0.26 = 25.74 gives 25.
test.each([
  ['a payment costs 0.6 %', 10000, 301, true, 2584],
  ['the operator gives more', 10000, 224, true, 2982],
  ['a payment costs a cent at least', 100, 301, true, 25],
  ['fractions last until the end', 9990, 301, true, 2581],
  ['tenths of a cent are rounded before they are cut', 101, 301, true, 26],
  ['sent again, without the fee', 10000, 301, false, 2600],
  ['nothing is left of a cent', 1, 301, true, 0],
])('%s', (_, price, shop, hasFee, limit) => {
  expect(commissionLimit(price, shop, hasFee)).toBe(limit)
})

test.each([
  ['alone above the limit', [3000, 0], 2584, [2584, 0]],
  ['the other gives way', [2000, 1000], 2584, [2000, 584]],
  ['both fit', [1000, 500], 2584, [1000, 500]],
  ['nothing is left for the other', [60, 30], 50, [50, 0]],
  ['what is left', [30, 30], 50, [30, 20]],
])('%s', (_, [set, other], limit, pair) => {
  expect(balanced(set, other, limit)).toEqual(pair)
})

// `Number('')` is 0 and `Number('Infinity')` is a number too, so each needs its own check to count
// as no amount.
test.each([
  ['30', 'yuan', 3000],
  ['12.345', 'yuan', 1235],
  ['1.15', 'yuan', 115],
  ['0', 'yuan', 0],
  ['', 'yuan', undefined],
  ['-2', 'yuan', undefined],
  ['1.2.3', 'yuan', undefined],
  ['2.7', 'points', 2],
  ['Infinity', 'points', undefined],
] as const)('%j in %s is %s', (text, unit, value) => {
  expect(readShare(text, unit)).toBe(value)
})
