import { askChains } from '@/common/market'
import { apiaxios2 } from '@/common/request'
import type { UserRecord } from '@/common/session'
import { shareLink } from '@/features/sharing/links'
import { buildAddress, type Query } from '@/runtime/address'
import { toast } from '@/runtime/feedback'
import { settings } from '@/store/settings'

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

/** The web link of what was shared. */
export function jumpAddress(share: Share) {
  const { couponid, goodsid, chainid, cfu, shopid, userid, chainkeyid } = share
  if (couponid) {
    return shareLink('/pages/user/coupon/coupondetails', { id: couponid, shopid, userid, from: 'login' })
  }
  if (goodsid) return shareLink('/pages/goods/goods', { id: goodsid, share_id: userid, shopid, chainkeyid })
  if (chainid) return shareLink('/pages/aggregatedlink/myinfo', { id: chainid, chainkeyid })
  if (cfu) return shareLink('/pages/aggregatedlink/mygoods', { cfu })
  return shareLink('/')
}

interface SignedInBuyer {
  user: UserRecord
  token: string
}

/** These requests go out before the session is stored, so they bring their own proof of who asks. */
const headersOf = ({ user, token }: SignedInBuyer) => ({
  'Content-Type': 'application/x-www-form-urlencoded;charset=UTF-8',
  'x-token': token,
  'x-user-id': String(user.ID),
})

/** Tells the market who brought this buyer; the sign-in goes on whatever it answers. */
export async function createinvite(buyer: SignedInBuyer, share: Share, ownShareToo = false) {
  const { user } = buyer
  if (!share.shopid || (!ownShareToo && user.ID === Number(share.userid))) return
  const reply = await apiaxios2({
    url: `${settings.bindshareaddress}/user/createinvite`,
    method: 'POST',
    data: {
      shop_id: share.shopid,
      user_id: user.ID,
      share_id: share.userid ?? '',
      chain_id: share.chainid ?? '',
      goods_id: share.goodsid ?? '',
      chain_key_id: share.chainkeyid ?? '',
      jump_address: jumpAddress(share),
    },
    header: headersOf(buyer),
    hideToast: true,
  })
  toast(reply.ok ? '绑定分享信息成功' : `绑定出错(${JSON.stringify(reply.msg)})`)
}

/** Credits a new buyer to the coupon that brought them. Nothing waits for the answer. */
export function activationcoupon(buyer: SignedInBuyer, { couponid, userid }: Share) {
  if (!couponid) return
  apiaxios2({
    url: buildAddress(`${settings.couponAddress}/user/updateNewUserHelp`, {
      coupon_id: couponid,
      user_id: Number(userid) || 0,
    }),
    method: 'PUT',
    header: headersOf(buyer),
    hideToast: true,
  })
}

export async function findChainName(chainid: string) {
  const reply = await askChains<{ list?: { name?: string } }>('getfindchains', { ID: chainid }, 'POST')
  return (reply.ok && reply.data.list?.name) || ''
}
