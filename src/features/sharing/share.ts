import type { Query } from '@/runtime/address'
import { shareLink } from './links'

/** What a share says about itself in the address that it opens. */
const keys = [
  'shopid',
  'userid',
  'chainid',
  'chainkeyid',
  'goodsid',
  'couponid',
  'sharephone',
  'cfu',
  'from',
  'diy',
  'isfast',
  'fromaggregatedgoods',
  'linkid',
] as const

export type ShareKey = (typeof keys)[number]
export type Share = Partial<Record<ShareKey, string>>

/** The given parts of a share that are there, in the given order. */
export function pick(share: Share, wanted: readonly ShareKey[]): Share {
  return Object.fromEntries(wanted.filter(key => share[key]).map(key => [key, share[key]]))
}

/** Posters name the sharer `uid`, links `userid`. */
export const readShare = (query: Query): Share => pick({ ...query, userid: query.userid || query.uid }, keys)

/** Whether an address leads into a quick purchase. */
export const isQuickPurchase = ({ isfast = '' }: Share | Query) => ['true', '1'].includes(isfast)

/** The web link of what was shared. */
export function jumpAddress(share: Share) {
  const { couponid, goodsid, chainid, cfu, shopid, userid, chainkeyid, from = 'login' } = share
  if (couponid) {
    return shareLink('/pages/user/coupon/coupondetails', { id: couponid, shopid, userid, from })
  }
  if (goodsid) return shareLink('/pages/goods/goods', { id: goodsid, share_id: userid, shopid, chainkeyid })
  if (chainid) return shareLink('/pages/aggregatedlink/myinfo', { id: chainid, chainkeyid })
  if (cfu) return shareLink('/pages/aggregatedlink/mygoods', { cfu })
  return shareLink('/')
}
