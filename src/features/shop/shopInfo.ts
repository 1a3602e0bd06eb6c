import { apiaxios, type RequestOptions } from '@/common/request'
import { owner, setStorage, type ShopRecord, type UserType } from '@/common/session'

/** `is_admin` goes along wherever the service expects it, whoever asks. */
export const findShop = (
  data: { ID?: number | string; is_admin?: boolean },
  texts: Partial<RequestOptions> = { hideToast: true },
) => apiaxios<{ reshop?: ShopRecord }>({ url: '/shop/findShop', data, ...texts })

/** Reads the shop a user belongs to and keeps it in the session. */
export async function getShopInfo(ID: number, userType: UserType) {
  const reply = await findShop({ ID, is_admin: userType === owner || undefined })
  if (reply.ok && reply.data.reshop) {
    setStorage({ shopInfo: { ...reply.data.reshop, avatar: reply.data.reshop.head_img } })
  }
  return reply
}
