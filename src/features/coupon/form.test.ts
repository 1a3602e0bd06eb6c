/*
 * Checks the path of a coupon between its form and the mall: `toTerms` turns typed yuan into
 * cents, `toTyped` turns them back, and `lowered` caps amounts at the threshold.
 */
import { expect, test } from 'vitest'
import { lowered, toTerms, toTyped, type TypedCoupon } from './form'
import type { CouponRecord } from './records'

const typed: TypedCoupon = {
  coupon_name: ' 满100减9 ',
  card_type: 1,
  use_type: 0,
  money_door: '100',
  denomination: '0.29',
  mix_denomination: '',
  expansion_denomination: '',
  activation_number: '',
  number: '12',
  able_goods_id: 7,
  dead_line: '2024-05-01',
}

test('a typed coupon is sent in cents and to the end of its last day, and comes back as it was typed', () => {
  const terms = toTerms(typed)
  expect(terms).toMatchObject({
    coupon_name: '满100减9',
    money_door: 10_000,
    denomination: 29,
    mix_denomination: 0,
    number: 12,
    dead_line: '2024-05-01T15:59:59.000Z',
  })
  // The amounts left empty went out as 0 and come back empty, because `use_type` 0 is not
  // expanding.
  expect(toTyped(terms as CouponRecord)).toEqual({ ...typed, coupon_name: '满100减9', money_door: '100.00' })
})

test('a lowered threshold takes the amounts above it along', () => {
  expect(lowered({ ...typed, denomination: '120', mix_denomination: '99' })).toEqual({
    denomination: '100.00',
  })
  // An empty threshold counts as Infinity, so nothing is above it.
  expect(lowered({ ...typed, money_door: '', denomination: '120' })).toEqual({})
})
