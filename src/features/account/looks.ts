/*
 * Chooses the picture and the name under which a user appears. An owner's come from the shop
 * record first, anybody else's from their own record.
 */
import { buyer, guest, owner, staff, type User } from '@/common/session'
import { settings } from '@/store/settings'

const defaultAvatars = {
  [guest]: settings.defaultImgAvatarUrl,
  [buyer]: settings.defaultImgAvatarUrl,
  [owner]: settings.defaultShopImgAvatarUrl,
  [staff]: settings.defaultStaffAvatarUrl,
}

type Shown = Pick<User, 'userType' | 'userInfo' | 'shopInfo'>

/** Owners show themselves as their shop. */
export function avatarOf(user?: Shown) {
  const avatar = user?.userType === owner ? user.shopInfo?.avatar : user?.userInfo.avatar
  // `||` lets an empty avatar fall back too; without a user the guest's picture is used.
  return avatar || defaultAvatars[user?.userType ?? guest]
}

export const nameOf = ({ userType, userInfo, shopInfo }: Shown) =>
  userType === owner
    ? shopInfo?.name || shopInfo?.mobile || userInfo.userName
    : userInfo.nickname || userInfo.mobile || userInfo.username
