import type { TargetRules } from './signInTarget'

/** What happens after a sign-in, by the screen on which it was made. */
export interface SignInHost {
  /** A buyer who came by their own share is bound to it too. */
  bindsOwnShare?: boolean
  /** A coupon counts its new buyer even when a shop was shared. */
  activatesCouponFromShop?: boolean
  target: TargetRules
  /** Home may be a shop that runs as an app of its own, or the page on which the session ran out. */
  knowsOtherHomes?: boolean
  /** Shows a short "登录成功" first. */
  cheers?: boolean
  /** The goods page learns that this buyer is new and may claim a red packet. */
  marksNewBuyer?: boolean
  /** `choice` offers the way to the user's own page, `notice` tells of a gift, `toast` never interrupts. */
  ending: 'choice' | 'notice' | 'toast'
  /** The signing page stays below the target. */
  staysBelow?: boolean
}

export const signInPage: SignInHost = {
  activatesCouponFromShop: true,
  target: { goods: ['shopid', 'isfast'], chain: ['chainkeyid'], chainGoods: true },
  knowsOtherHomes: true,
  ending: 'choice',
}

export const quickSignIn: SignInHost = {
  activatesCouponFromShop: true,
  target: { goods: ['shopid', 'chainid', 'isfast', 'chainkeyid'], chain: [], chainGoods: false },
  marksNewBuyer: true,
  ending: 'toast',
}

export const registration: SignInHost = {
  target: { goods: ['shopid'], chain: ['chainkeyid'], chainGoods: true },
  ending: 'notice',
  staysBelow: true,
}

export const weChatReturn: SignInHost = {
  bindsOwnShare: true,
  target: signInPage.target,
  cheers: true,
  ending: 'choice',
}
