import { sharedShopHome } from '@/features/shop/shopHome'
import type { Parameters } from '@/runtime/address'
import { isQuickPurchase, pick, type Share, type ShareKey } from '@/features/sharing/share'

/** A page to go on to. */
export interface Target {
  path: string
  query?: Parameters
}

export const chainPage = '/pages/aggregatedlink/myinfo'
export const homeTab: Target = { path: '/pages/tabBar/home/home' }

/** Which parameters the shared page gets besides its id, by the screen of the sign-in. */
export interface TargetRules {
  goods: readonly ShareKey[]
  chain: readonly ShareKey[]
  /** Goods shared with their chain have a page of their own. */
  chainGoods: boolean
}

/** What the sign-in page and the registration tell each other of a share. */
export const toldKeys: readonly ShareKey[] = [
  'userid',
  'shopid',
  'chainid',
  'goodsid',
  'sharephone',
  'cfu',
  'from',
  'diy',
  'couponid',
]

/** The page that a share asks for, else home. */
export function loginSkipTarget(share: Share, rules: TargetRules, home: Target): Target {
  const { from, diy, shopid, couponid, userid, goodsid, chainid, cfu, linkid } = share
  if (from) return sharedShopHome(shopid!, diy)
  if (couponid) {
    return { path: '/pages/user/coupon/coupondetails', query: { id: couponid, from: 'login', userid } }
  }
  if (goodsid) {
    const isfast = isQuickPurchase(share) ? 'true' : undefined
    return {
      path: '/pages/goods/goods',
      query: { id: goodsid, shareid: userid, ...pick({ ...share, isfast }, rules.goods) },
    }
  }
  if (chainid) {
    return { path: chainPage, query: { id: chainid, ...pick(share, rules.chain) } }
  }
  if (cfu) return { path: '/pages/aggregatedlink/mygoods', query: { cfu, from: 'login' } }
  if (linkid && rules.chainGoods) {
    return { path: '/pages/aggregatedlink/aggregatedgoods', query: { id: linkid } }
  }
  return home
}
