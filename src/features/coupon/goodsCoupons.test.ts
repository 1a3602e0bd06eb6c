/*
 * Checks how a coupon and what a buyer holds of it are joined by `withHolding`, and what follows
 * from the result: the state on its button, the note beside it and the coupon that a purchase
 * uses. All amounts are in cents. The cases vary three shared fixtures, so a change to `plain` or
 * `held` moves many of them at once.
 */
import { expect, test } from 'vitest'
import {
  couponNote,
  couponState,
  fittingCoupon,
  type Holding,
  type OfferedCoupon,
  withHolding,
} from './goodsCoupons'

const plain: OfferedCoupon = {
  ID: 1,
  use_type: 0,
  denomination: 500,
  money_door: 3000,
  remaining: 9,
  activation_number: 0,
  dead_line: '2030-01-01T15:59:59.000Z',
}
const invited = { ...plain, use_type: 1, activation_number: 2 }
const growing = { ...plain, use_type: 2, denomination: 1200, mix_denomination: 300 }
/**
 * `withHolding` prefers this `activation_number` to the coupon's own. The invitation cases must
 * therefore set it to 2 again: with the 0 from here the coupon would count as activated.
 */
const held: Holding = {
  coupon_id: 1,
  coupon_process_id: 7,
  activate_number: 0,
  activation_number: 0,
  expanded_amount: 0,
  status: 0,
}

test.each<[string, OfferedCoupon, Holding | undefined, number | undefined, string, string]>([
  ['on offer', plain, undefined, 9000, '立即领取', ''],
  ['all claimed', { ...plain, remaining: 0 }, undefined, 9000, '领光了', ''],
  ['held at its threshold', plain, held, 3000, '使用', ''],
  ['below its threshold', plain, held, 2999, '未达门槛', ''],
  ['only to claim', plain, held, undefined, '已领取', ''],
  ['used', plain, { ...held, status: 1 }, 9000, '已使用', ''],
  ['to be activated', invited, undefined, 9000, '立即领取', '需邀请2名新用户激活'],
  [
    'half activated',
    invited,
    { ...held, activation_number: 2, activate_number: 1 },
    9000,
    '待激活',
    '还需邀请1名新用户激活',
  ],
  ['activated', invited, { ...held, activation_number: 2, activate_number: 2 }, 9000, '使用', ''],
  ['expanding', growing, { ...held, expanded_amount: 500 }, 9000, '使用', '最高可膨胀至12元'],
])('a coupon that is %s', (_name, coupon, holding, amount, state, note) => {
  // A holding is found by its `coupon_id`, which is 1 here like the `ID` of every coupon in the
  // table.
  const own = withHolding(coupon, holding ? [holding] : [])
  expect([couponState(own, amount), couponNote(own)]).toEqual([state, note])
})

test('an expanding coupon is worth what it has grown to', () => {
  // Unclaimed, it is worth its start of 300, not the 1200 that it can reach.
  expect(withHolding(growing, []).denomination).toBe(300)
  expect(withHolding(growing, [{ ...held, expanded_amount: 500 }]).denomination).toBe(500)
})

/**
 * For goods of 4000 only 1 and 2 are usable: 3 needs 5000, and 4 is worth most but is not claimed.
 * The worth rises with the ID, so the fallback finds 2 only if it sorts by worth instead of taking
 * the first.
 */
const several = [
  withHolding({ ...plain, ID: 1 }, [held]),
  withHolding({ ...plain, ID: 2, denomination: 800 }, [{ ...held, coupon_id: 2 }]),
  withHolding({ ...plain, ID: 3, denomination: 900, money_door: 5000 }, [{ ...held, coupon_id: 3 }]),
  withHolding({ ...plain, ID: 4, denomination: 1000 }, []),
]
test.each<[string, number, number | undefined, number | undefined, number | undefined]>([
  ['none, as long as none was meant', 4000, undefined, undefined, undefined],
  ['the chosen one', 4000, 1, 2, 1],
  ['the best claimed one in place of one that does not fit', 4000, 3, undefined, 2],
  ['none below all thresholds', 100, 1, 2, undefined],
  ['the one that the buyer has come with', 4000, undefined, 1, 1],
  ['not yet the one that they have come with', 4000, undefined, 3, undefined],
])('goods are bought with %s', (_name, amount, chosen, meant, ID) =>
  expect(fittingCoupon(several, amount, chosen, meant)?.ID).toBe(ID),
)
