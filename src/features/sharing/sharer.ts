import { buyer, getStorage, signedIn } from '@/common/session'
import { settings } from '@/store/settings'

declare module '@/common/session' {
  interface ShopRecord {
    mobile?: string
  }
}

export interface Sharer {
  name: string
  avatar: string
  mobile?: string
}

/** In whose name something is shared: the buyer, the shop of its owner or staff, or a guest. */
export function currentSharer(): Sharer {
  const user = signedIn()
  const { userInfo } = user ?? {}
  const shop = getStorage('shopInfo')
  const sharer =
    user?.userType === buyer
      ? { name: userInfo?.nickname, avatar: userInfo?.avatar, mobile: userInfo?.mobile }
      : user && { name: shop?.name, avatar: shop?.avatar, mobile: shop?.mobile }
  return {
    name: sharer?.name || '游客',
    avatar: sharer?.avatar || settings.defaultImgAvatarUrl,
    mobile: sharer?.mobile,
  }
}
