import type { Entitlement } from './records'

type Priced = Pick<Entitlement, 'totalFee' | 'integral_number' | 'use_coupon_money'>

/** What the buyer of an order with points was charged, in cents. */
export const paidFor = ({ totalFee, integral_number, use_coupon_money }: Priced) =>
  (use_coupon_money || totalFee) - (integral_number ?? 0)
