import { buyer, getStorage, signedIn } from '@/common/session'
import type { Query } from '@/runtime/address'
import { settings } from '@/store/settings'
import { shareLink, webHome } from './links'
import { currentSharer } from './sharer'

/** Who stands behind an invitation. */
export interface Inviter {
  /** Only buyers are credited for new users: the id of an owner or staff member would name some other buyer. */
  isBuyer: boolean
  uid?: number
  shop?: number
  mobile?: string
}

export function currentInviter(): Inviter {
  const user = signedIn()
  return {
    isBuyer: user?.userType === buyer,
    uid: user?.uid,
    shop: user && (getStorage('shopID') || user.userInfo?.shop_id),
    mobile: currentSharer().mobile,
  }
}

const has = (id?: string) => Boolean(id) && id !== '0'

/**
 * Where the QR code of an invitation leads. The query of its page names what is shared; without any of it the friend
 * signs in at the inviter's shop.
 */
export function invitationLink(query: Query, inviter: Inviter) {
  const { chainid, cfu, coupon, couponid, goodsid, linkid, fromhome, fromac, fromaggregatedgoods } = query
  const shopid = has(query.shopid) ? query.shopid : undefined
  const userid = inviter.isBuyer || !inviter.uid ? query.userid : undefined

  if (query.from === 'myinfo') return shareLink('/pages/aggregatedlink/myinfo', { id: chainid })
  if (cfu) return shareLink('/pages/aggregatedlink/mygoods', { cfu, userid, shopid, from: 'link' })
  if (coupon)
    return shareLink('/pages/user/coupon/coupondetails', { id: couponid, userid, shopid, from: 'link' })
  if (fromaggregatedgoods && shopid && linkid)
    return shareLink('/pages/login/register', { fromaggregatedgoods: true, shopid, linkid })
  if (fromhome) return webHome

  const credit = {
    userid,
    chainid,
    sharephone: fromaggregatedgoods ? undefined : query.sharephone,
    chainkeyid: query.chainkeyid,
  }
  if (goodsid) return shareLink('/pages/goods/goods', { id: goodsid, shopid, ...credit })
  if (fromac && !shopid) return shareLink('/pages/tabBar/cosmetic/activity', credit)
  return shareLink('/pages/login/login', {
    shopid: shopid ?? (inviter.shop || settings.fallbackShop),
    ...credit,
    userid: userid ?? (inviter.isBuyer && !shopid ? inviter.uid : undefined),
  })
}
