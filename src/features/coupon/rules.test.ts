/*
 * Checks the coupon rules one by one: how amounts read, when a coupon ends, what it is worth, how
 * many friends it lacks and which faults keep it from being published. Wherever time matters the
 * test passes its own `now`, so the results do not depend on the day they run.
 */
import { expect, test } from 'vitest'
import type { CouponTerms } from './records'
import { claimedShare, couponFaults, friendsMissing, isExpired, shopState, shortYuan, worthOf } from './rules'

const dead_line = '2024-05-01T15:59:59.000Z'
const lastSecond = Date.parse(dead_line)

test.each([
  [1250, '12.5'],
  [10_000, '100'],
  [1999, '19.99'],
])('%i cents read %s', (cents, text) => expect(shortYuan(cents)).toBe(text))

// The end itself still counts as valid; one millisecond later the coupon is expired, for buyers
// and in the shop's list alike.
test('a coupon is good to the end of its last day', () => {
  expect([isExpired({ dead_line }, lastSecond), isExpired({ dead_line }, lastSecond + 1)]).toEqual([
    false,
    true,
  ])
  expect(shopState({ dead_line, examine_status: 1 }, lastSecond).text).toBe('已上架')
  expect(shopState({ dead_line, examine_status: 1 }, lastSecond + 1).text).toBe('已过期')
})

// The share left is rounded, then taken from 100: 2 of 3 is 67 percent left, so 33 are claimed.
test.each([
  [3, 2, 33],
  [3, 0, 100],
  [500, 500, 0],
])('of %i coupons %i are left: %i percent are claimed', (number, remaining, share) =>
  expect(claimedShare({ number, remaining })).toBe(share),
)

test('an expanding coupon is worth its start, then what it has grown to', () => {
  const coupon = { use_type: 2, denomination: 1200, mix_denomination: 300 }
  expect([worthOf(coupon), worthOf({ ...coupon, expanded_amount: 700 })]).toEqual([300, 700])
})

test('no coupon waits for fewer than no friends', () => {
  const coupon = { use_type: 1, activation_number: 2 }
  // Three friends for a coupon that needs two would give -1, which is held at 0.
  expect([0, 1, 3].map(activate_number => friendsMissing({ ...coupon, activate_number }))).toEqual([2, 1, 0])
})

/**
 * These terms have no fault at `lastSecond`, so each fault below comes from the change alone.
 */
const terms: CouponTerms = {
  coupon_name: '满100减9',
  card_type: 1,
  use_type: 0,
  money_door: 10_000,
  denomination: 900,
  mix_denomination: 0,
  expansion_denomination: 0,
  activation_number: 0,
  number: 1,
  able_goods_id: 7,
  dead_line,
}
const growing = { use_type: 2, mix_denomination: 500, expansion_denomination: 100 }

// Faults come in the field order of `couponFaults`, not in that of the change. A `money_door` of 0
// needs a `denomination` of 0 beside it, since 900 would be above the threshold and bring another
// message.
test.each<[Partial<CouponTerms>, string[]]>([
  [{}, []],
  [growing, []],
  [{ coupon_name: ' ' }, ['请填写优惠券名称']],
  [{ denomination: 10_001 }, ['优惠面额不可大于消费门槛']],
  [{ money_door: 0, denomination: 0 }, ['请填写消费门槛', '请填写优惠金额']],
  [{ dead_line: '' }, ['请选择优惠券结束时间']],
  [{ dead_line: '2024-04-30T15:59:59.000Z' }, ['有效截止日期已过，请重新选择']],
  [{ dead_line: 'soon' }, ['有效截止日期已过，请重新选择']],
  [{ able_goods_id: 0 }, ['请选择指定商品使用']],
  [{ use_type: 1 }, ['激活次数不能小于1']],
  [{ ...growing, mix_denomination: 901 }, ['起始优惠金额不得大于最高优惠金额']],
  [{ use_type: 2 }, ['请填写起始优惠金额', '请填写单次膨胀金额']],
])('a coupon with %j: %j', (change, faults) =>
  expect(Object.values(couponFaults({ ...terms, ...change }, lastSecond))).toEqual(faults),
)
