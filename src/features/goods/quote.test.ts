/*
 * Checks quote, and through it settle, with a table of choices in cents. A row names only the
 * amounts it is about, since toMatchObject ignores the others; the sum is then checked for each
 * row.
 */
import { expect, test } from 'vitest'
import { type Choice, quote } from './quote'

const sku = { price: 1999 }
const coupon = { denomination: 500, money_door: 3000 }
/**
 * The rule allows 300 points a piece for at most 5 pieces: two pieces take up to 600, nine take
 * 1500. A row that names ownPoints after the spread overrides the 10,000 here.
 */
const points = { ownPoints: 10_000, pointsRule: { max_value: 300, remaining: 5 } }
/**
 * The smaller of quota and balance counts, here 300.
 */
const red = { redQuota: { available_denominations: 500 }, redPacket: { balance: 300 } }

/**
 * Coupon, points and red packet are taken off in that order, each from what is left of the goods.
 * In the last row 900 less 500 less 300 leaves 100 for a packet of 300, and the freight of 1 stays
 * due.
 */
const cases: [string, Choice, object][] = [
  ['goods and freight', { sku, quantity: 3, freight: 800 }, { goods: 5997, freight: 800, due: 6797 }],
  ['a coupon', { sku, quantity: 2, coupon }, { coupon: 500, due: 3498, couponFits: true }],
  [
    'a coupon out of reach, which freight does not help',
    { sku, quantity: 1, freight: 2000, coupon },
    { coupon: 0, due: 3999, couponFits: false },
  ],
  ['the threshold itself', { sku: { price: 3000 }, quantity: 1, coupon }, { couponFits: true, due: 2500 }],
  [
    'a coupon worth more than the goods: freight stays due',
    { sku, quantity: 1, freight: 800, coupon: { denomination: 5000, money_door: 0 } },
    { coupon: 1999, due: 800 },
  ],
  ['points', { sku, quantity: 2, points: 450, ...points }, { points: 450, maxPoints: 600, due: 3548 }],
  ['points for each piece', { sku, quantity: 2, points: 9999, ...points }, { points: 600, due: 3398 }],
  ['pieces beyond the rule', { sku, quantity: 9, points: 9999, ...points }, { points: 1500 }],
  ['the points one has', { sku, quantity: 2, points: 9999, ...points, ownPoints: 7 }, { points: 7 }],
  ['points without a rule', { sku, quantity: 2, points: 100, ownPoints: 100 }, { points: 0, maxPoints: 0 }],
  ['negative points', { sku, quantity: 1, points: -100, ...points }, { points: 0, due: 1999 }],
  ['points that are no number', { sku, quantity: 1, points: NaN, ...points }, { points: 0, due: 1999 }],
  [
    'points cover what the coupon leaves',
    {
      sku: { price: 3100 },
      quantity: 1,
      coupon: { denomination: 3000, money_door: 3100 },
      points: 300,
      ...points,
    },
    { coupon: 3000, points: 100, maxPoints: 100, due: 0 },
  ],
  ['a red packet', { sku, quantity: 1, ...red }, { redPacket: 300, due: 1699 }],
  ['a quota alone', { sku, quantity: 1, redQuota: red.redQuota }, { redPacket: 0, due: 1999 }],
  [
    'all at once, down to the freight',
    {
      sku: { price: 900 },
      quantity: 1,
      freight: 1,
      coupon: { ...coupon, money_door: 900 },
      points: 300,
      ...points,
      ...red,
    },
    { coupon: 500, points: 300, redPacket: 100, due: 1 },
  ],
]

test.each(cases)('%s', (_name, choice, expected) => {
  const result = quote(choice)
  expect(result).toMatchObject(expected)
  // Holds only if each reduction is reported as what it took off: a coupon of 5000 on goods of
  // 1999 must come back as 1999.
  expect(result.due).toBe(result.goods + result.freight - result.coupon - result.points - result.redPacket)
})
