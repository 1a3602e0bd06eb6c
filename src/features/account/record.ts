import { getStorage, owner, setStorage, signOut, type UserRecord, type UserType } from '@/common/session'
import { initFrontNoticeCache } from '@/common/unreadMap'
import { settings } from '@/store/settings'

export const shopOf = (user: UserRecord, userType: UserType) =>
  (userType === owner ? user.ShopID : user.shop_id) ?? 0

/** Whether the session, which may have run out, is this very user's: ids repeat between the kinds of user. */
export const isLastUser = (user: UserRecord, userType: UserType) =>
  getStorage('uid') === user.ID && getStorage('userType') === userType

/**
 * Signs the user in on this phone. What somebody else left here, such as their address and cart, goes; a guest
 * keeps what is theirs. Answers whether it took the place of somebody else.
 */
export function writeRecord(user: UserRecord, userType: UserType, utoken: string) {
  const shopShow = getStorage('shopShow') ?? settings.appId === settings.ownAppId
  const isSwitch = getStorage('isSwitch') ?? true
  const isOther = Boolean(getStorage('uid')) && !isLastUser(user, userType)
  if (isOther) signOut()
  setStorage({
    uid: user.ID,
    utoken,
    userInfo: user,
    userType,
    shopID: shopOf(user, userType),
    shopShow,
    isSwitch,
    ...(user.role !== undefined && { role: user.role }),
    ...(user.role_status !== undefined && { role_status: user.role_status }),
    lastLogin: Math.floor(Date.now() / 1000),
    noticeTempTimeRecord: initFrontNoticeCache(),
  })
  return isOther
}
