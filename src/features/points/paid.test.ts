/*
 * Checks what is left to pay: a coupon's remainder replaces the full price, except when it is 0.
 */
import { expect, test } from 'vitest'
import { paidFor } from './paid'

test.each([
  [{ totalFee: 10_000 }, 10_000],
  [{ totalFee: 10_000, integral_number: 500, use_coupon_money: 0 }, 9500],
  [{ totalFee: 10_000, integral_number: 500, use_coupon_money: 8000 }, 7500],
])('%o cost %i', (order, paid) => expect(paidFor(order)).toBe(paid))
