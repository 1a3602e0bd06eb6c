import type { MenuRow } from '@/common/MenuRows.vue'
import { rolesText, userTypeNames } from '@/common/roles'
import { buyer, guest, owner, type ShopRecord, staff, type UserRecord, type UserType } from '@/common/session'
import { settings } from '@/store/settings'

export interface Profile {
  userType: UserType
  user: Partial<UserRecord>
  shop: Partial<ShopRecord>
}

/** What a tap on a row of the profile asks its page for. */
export type ProfileAction =
  | 'avatar'
  | 'account'
  | 'shopName'
  | 'nickname'
  | 'email'
  | 'mobile'
  | 'shopEmail'
  | 'person'
  | 'password'
  | 'gender'
  | 'payments'
  | 'realName'
  | 'close'

interface ProfileRow {
  text: string
  /** Who sees the row. */
  for: UserType[]
  note?: (profile: Profile) => string | undefined
  action?: ProfileAction
  /** Who may tap it, when not all who see it. */
  changedBy?: UserType[]
}

export const genders = ['未知', '男', '女']

const rows: ProfileRow[] = [
  {
    text: '账号',
    for: [buyer, owner, staff],
    note: ({ user }) => user.userName ?? user.username,
    action: 'account',
  },
  { text: '用户类型', for: [guest, buyer, owner, staff], note: ({ userType }) => userTypeNames[userType] },
  { text: '店铺名称', for: [owner], note: ({ shop }) => shop.name || '未设置', action: 'shopName' },
  {
    text: '昵称',
    for: [guest, buyer, staff],
    note: ({ user }) => user.nickname || '未设置',
    action: 'nickname',
    changedBy: [buyer],
  },
  { text: '电子邮箱', for: [buyer], note: ({ user }) => user.email || '未绑定', action: 'email' },
  {
    text: '手机号',
    for: [buyer, owner],
    note: ({ user, userType }) => (userType === owner ? user.phone : user.mobile) || '未绑定',
    action: 'mobile',
  },
  { text: '电子邮箱', for: [owner], note: ({ shop }) => shop.responsible_person_email, action: 'shopEmail' },
  { text: '负责人', for: [owner], note: ({ shop }) => shop.responsible_person_name, action: 'person' },
  { text: '员工权限', for: [staff], note: ({ user }) => rolesText(user) },
  { text: '修改密码', for: [buyer, owner], action: 'password' },
  { text: '性别', for: [buyer], note: ({ user }) => genders[user.gender ?? 0], action: 'gender' },
  { text: '进件', for: [owner], action: 'payments' },
  { text: '实名认证', for: [buyer], note: () => '未认证', action: 'realName' },
  { text: '注销账号', for: [buyer], action: 'close' },
]

const defaultAvatars = {
  [guest]: settings.defaultImgAvatarUrl,
  [buyer]: settings.defaultImgAvatarUrl,
  [owner]: settings.defaultShopImgAvatarUrl,
  [staff]: settings.defaultStaffAvatarUrl,
}

/** The profile as this kind of user sees it. */
export function profileRows(profile: Profile, act: (action: ProfileAction) => unknown): MenuRow[][] {
  const { userType, user, shop } = profile
  const avatar: MenuRow = {
    text: userType === owner ? '店铺头像' : '头像',
    picture: (userType === owner ? shop.avatar : user.avatar) || defaultAvatars[userType],
    run: userType === buyer || userType === owner ? () => act('avatar') : undefined,
  }
  const seen = rows.filter(row => row.for.includes(userType))
  const own = seen.map(({ text, note, action, changedBy }) => ({
    text,
    note: note?.(profile),
    run: action && (changedBy?.includes(userType) ?? true) ? () => act(action) : undefined,
  }))
  return [[avatar, ...own]]
}
