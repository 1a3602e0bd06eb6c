/*
 * Gathers the handlers of the coupon area by the service they belong to, with the drawing of
 * greeting pictures and the operator's desks.
 */
import type { AreaRoutes } from '../../../area'
import { drawn } from '../../../pictures'
import { greetingPicture } from '../pictures'
import { couponDesks, greetings, holdings, invitations, issues, shops } from './coupons'
import { redPackets } from './redPackets'

export const couponRoutes: AreaRoutes = {
  api: [shops],
  market: [holdings, issues, greetings, redPackets],
  mq: [invitations],
  pictures: [app => drawn(app, { greeting: greetingPicture })],
  desks: couponDesks,
}
