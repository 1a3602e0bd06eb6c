/*
 * Posts an invitation that ties a signed-in user to the sharer named in the query.
 */
import { apiaxios2 } from '@/common/request'
import { signedIn } from '@/common/session'
import { jumpAddress } from '@/features/account/share'
import type { Query } from '@/runtime/address'
import { settings } from '@/store/settings'

/** Tells the market who has brought this buyer. Nothing waits for the answer. */
export function bindShare({ id, shopid, userid, shareid, chainid, chainkeyid }: Query) {
  const sharer = userid || shareid
  const uid = signedIn()?.uid
  // A sharer "7" becomes 7 and so matches uid 7: one's own link binds nobody. A missing sharer
  // gives NaN, which equals no uid, so the request still goes out, with share_id 0.
  if (!shopid || !uid || uid === Number(sharer)) return
  apiaxios2({
    url: `${settings.bindshareaddress}/user/createinvite`,
    method: 'POST',
    data: {
      shop_id: shopid,
      user_id: uid,
      share_id: sharer || 0,
      chain_id: chainid || 0,
      goods_id: id || 0,
      chain_key_id: chainkeyid || 0,
      jump_address: jumpAddress({ goodsid: id, userid: sharer, shopid, chainkeyid }),
    },
    hideToast: true,
  })
}
