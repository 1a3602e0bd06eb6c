/*
 * Hands over the starting rows of the coupon area, each list under the name of its store table.
 */
import type { Seed } from '../../../mall'
import { couponApplications, couponHoldings, coupons, greetingClasses, greetings } from './coupons'
import { redHoldings, redPackets, redQuotas } from './redPackets'

export const couponSeed: Seed = {
  coupons,
  couponHoldings,
  couponApplications,
  greetingClasses,
  greetings,
  redPackets,
  redQuotas,
  redHoldings,
}
