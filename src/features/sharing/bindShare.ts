import { apiaxios2, formHeaders } from '@/common/request'
import { signedIn, type UserRecord } from '@/common/session'
import { settings } from '@/store/settings'
import { jumpAddress, type Share } from './share'

/** Who has just signed in. Their session is not stored yet, so they bring their own proof of who asks. */
export interface SignedInBuyer {
  user: UserRecord
  token: string
}

export const headersOf = ({ user, token }: SignedInBuyer) => ({
  'x-token': token,
  'x-user-id': String(user.ID),
})

/** Tells the market who has brought this buyer, if a share did. Says nothing itself. */
export async function bindShare(share: Share, as?: SignedInBuyer, ownShareToo = false) {
  const uid = as?.user.ID ?? signedIn()?.uid
  if (!share.shopid || !uid || (!ownShareToo && uid === Number(share.userid))) return
  return apiaxios2({
    url: `${settings.bindshareaddress}/user/createinvite`,
    method: 'POST',
    data: {
      shop_id: share.shopid,
      user_id: uid,
      share_id: share.userid ?? '',
      chain_id: share.chainid ?? '',
      goods_id: share.goodsid ?? '',
      chain_key_id: share.chainkeyid ?? '',
      jump_address: jumpAddress(share),
    },
    header: as && { ...formHeaders, ...headersOf(as) },
    followUp: true,
    hideToast: true,
  })
}
