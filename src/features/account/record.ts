import {
  getStorage,
  owner,
  replaceStorage,
  setStorage,
  type UserRecord,
  type UserType,
} from '@/common/session'
import { initFrontNoticeCache } from '@/common/unreadMap'
import { settings } from '@/store/settings'

export const shopOf = (user: UserRecord, userType: UserType) =>
  (userType === owner ? user.ShopID : user.shop_id) ?? 0

/** Whether the session, which may have run out, is this very user's: ids repeat between the kinds of user. */
export const isLastUser = (user: UserRecord, userType: UserType) =>
  getStorage('uid') === user.ID && getStorage('userType') === userType

/** Signs the user in on this phone. What somebody else left here, such as their address and cart, goes. */
export function writeRecord(user: UserRecord, userType: UserType, utoken: string) {
  const write = isLastUser(user, userType) ? setStorage : replaceStorage
  write({
    uid: user.ID,
    utoken,
    userInfo: user,
    userType,
    shopID: shopOf(user, userType),
    shopShow: getStorage('shopShow') ?? settings.appId === settings.ownAppId,
    isSwitch: getStorage('isSwitch') ?? true,
    ...(user.role !== undefined && { role: user.role }),
    ...(user.role_status !== undefined && { role_status: user.role_status }),
    lastLogin: Math.floor(Date.now() / 1000),
    noticeTempTimeRecord: initFrontNoticeCache(),
  })
}
