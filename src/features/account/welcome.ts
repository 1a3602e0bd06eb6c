import { owner, type UserRecord, type UserType } from '@/common/session'
import { settings } from '@/store/settings'

export type SignInMethod = 'password' | 'smsCode' | 'ownNumber' | 'weChat' | 'registration'

export interface Greeted {
  method: SignInMethod
  userType: UserType
  user: UserRecord
  /** This sign-in made the account. */
  isNew: boolean
  hasGift: boolean
}

const firstPasswordFromServer: SignInMethod[] = ['smsCode', 'ownNumber', 'weChat']

/** Tells a new buyer where their gift is. */
export const giftText = (method: SignInMethod) =>
  `已成功领取新人积分签到福利，${method === 'registration' ? '可到' : '可在'}【我的】-【积分签到】-【可签到积分】中进行领取。`

/** What a user reads after signing in, and whether something in it asks to be done. */
export function welcome({ method, userType, user, isNew, hasGift }: Greeted) {
  let text = isNew ? '注册成功！' : '登录成功！'
  const hasFirstPassword = isNew && firstPasswordFromServer.includes(method)
  const hasNumber = userType === owner ? user.phone : user.mobile
  const isUrgent = hasFirstPassword || !hasNumber

  if (hasFirstPassword) text += `您的初始密码为${settings.initialPassword}，`
  if (!hasNumber) text += '暂未绑定手机号，'
  if (isUrgent) text += '请尽快前往【我的】-【个人信息】进行修改！'
  if (hasGift) text += giftText(method)
  return { text, isUrgent }
}
