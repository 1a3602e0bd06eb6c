import { apiaxios } from '@/common/request'
import { owner, setStorage, type ShopRecord, type UserType } from '@/common/session'

/** Reads the shop a user belongs to and keeps it in the session. */
export async function getShopInfo(ID: number, userType: UserType) {
  const reply = await apiaxios<{ reshop?: ShopRecord }>({
    url: '/shop/findShop',
    data: { ID, is_admin: userType === owner || undefined },
    hideToast: true,
  })
  if (reply.ok && reply.data.reshop) {
    setStorage({ shopInfo: { ...reply.data.reshop, avatar: reply.data.reshop.head_img } })
  }
  return reply
}
