import { apiaxios2, formHeaders } from '@/common/request'
import { headersOf, type SignedInBuyer } from '@/features/sharing/bindShare'
import type { Share } from '@/features/sharing/share'
import { buildAddress } from '@/runtime/address'
import { settings } from '@/store/settings'

/** Credits a new buyer to the coupon that brought them. Nothing waits for the answer. */
export function activationcoupon(buyer: SignedInBuyer, { couponid, userid }: Share) {
  if (!couponid) return
  apiaxios2({
    url: buildAddress(`${settings.couponAddress}/user/updateNewUserHelp`, {
      coupon_id: couponid,
      user_id: Number(userid) || 0,
    }),
    method: 'PUT',
    header: { ...formHeaders, ...headersOf(buyer) },
    followUp: true,
    hideToast: true,
  })
}
