import type { MenuRow } from '@/common/MenuRows.vue'
import { genders, rolesText, userTypeNames } from '@/common/roles'
import {
  buyer,
  guest,
  owner,
  type ShopRecord,
  staff,
  type User,
  type UserRecord,
  type UserType,
} from '@/common/session'
import { emailFault, nicknameFault, shopNameFault } from './checks'
import { avatarOf } from './looks'
import { type Proof, type ProofKind, proofKinds, proofState } from './proofs'
import { supplierStates } from './supplierShop'

interface Profile {
  user?: User
  /** A buyer's, once they are known. */
  proofs?: Proof[]
  /** How the application of an owner's shop stands. */
  supplierState?: number
}

export interface ProfileRow {
  text: string
  /** Who sees the row. */
  who: UserType[]
  /** Who may tap it, when not all who see it. */
  changedBy?: UserType[]
  /** What a tap does; a row without it only tells. */
  control?:
    | 'picture'
    | 'text'
    | 'gender'
    | 'mobile'
    | 'password'
    | 'proof'
    | 'account'
    | 'payments'
    | 'realName'
    | 'supplier'
    | 'close'
  /** The field of the user's record, or of an owner's shop, that the row shows and changes. */
  field?: keyof UserRecord | keyof ShopRecord
  /** Names the field to the main server. */
  opt?: number
  /** Shown while the field holds nothing. */
  empty?: string
  /** What the row says, where that is not simply its field. */
  note?: (profile: Profile) => string | undefined
  /** The messaging service keeps a copy of the field. */
  isShared?: boolean
  proof?: ProofKind

  hint?: string
  maxlength?: number
  check?: (text: string) => string | undefined
  done?: string
}

export const accountOf = (user?: User) => user?.userInfo.userName ?? user?.userInfo.username

const groups: ProfileRow[][] = [
  [
    {
      text: '头像',
      who: [guest, buyer, staff],
      changedBy: [buyer],
      control: 'picture',
      field: 'avatar',
      opt: 6,
      isShared: true,
    },
    { text: '店铺头像', who: [owner], control: 'picture', field: 'head_img', opt: 6, isShared: true },
    {
      text: '账号',
      who: [buyer, owner, staff],
      control: 'account',
      note: ({ user }) => accountOf(user),
    },
    {
      text: '用户类型',
      who: [guest, buyer, owner, staff],
      note: ({ user }) => userTypeNames[user?.userType ?? guest],
    },
    {
      text: '店铺名称',
      who: [owner],
      control: 'text',
      field: 'name',
      opt: 7,
      empty: '未设置',
      hint: '店铺名称只允许中文、数字、英文组成，长度为2-20位。',
      maxlength: 20,
      check: shopNameFault,
      isShared: true,
    },
    {
      text: '昵称',
      who: [guest, buyer, staff],
      changedBy: [buyer],
      control: 'text',
      field: 'nickname',
      opt: 1,
      empty: '未设置',
      hint: '昵称只允许中文、数字、英文、-、_组成，长度为2-20位。',
      maxlength: 20,
      check: nicknameFault,
      isShared: true,
    },
  ],
  [
    {
      text: '电子邮箱',
      who: [buyer],
      control: 'text',
      field: 'email',
      opt: 3,
      empty: '未绑定',
      maxlength: 50,
      check: emailFault,
    },
    {
      text: '手机号',
      who: [buyer, owner],
      control: 'mobile',
      note: ({ user }) => user?.userInfo.phone || user?.userInfo.mobile || '未绑定',
    },
    {
      text: '电子邮箱',
      who: [owner],
      control: 'text',
      field: 'responsible_person_email',
      opt: 12,
      done: '修改成功',
    },
    {
      text: '负责人',
      who: [owner],
      control: 'text',
      field: 'responsible_person_name',
      opt: 11,
      done: '修改成功',
    },
    { text: '员工权限', who: [staff], note: ({ user }) => rolesText(user?.userInfo ?? {}) },
    { text: '修改密码', who: [buyer, owner], control: 'password' },
    {
      text: '性别',
      who: [buyer],
      control: 'gender',
      field: 'gender',
      opt: 4,
      note: ({ user }) => genders[user?.userInfo.gender ?? 0],
    },
  ],
  [
    { text: '进件', who: [owner], control: 'payments' },
    ...proofKinds.map((proof): ProfileRow => ({
      text: proof.title,
      who: [buyer],
      control: 'proof',
      proof,
      note: ({ proofs }) => proofs && proofState(proofs, proof),
    })),
    { text: '实名认证', who: [buyer], control: 'realName', note: () => '未认证' },
    {
      text: '申请成为供应商',
      who: [owner],
      control: 'supplier',
      note: ({ supplierState }) => supplierStates[supplierState ?? -1],
    },
  ],
  [{ text: '注销账号', who: [buyer], control: 'close' }],
]

/** What the user's record, or that of an owner's shop, holds in the row's field. */
export function textOf({ field }: ProfileRow, user?: User) {
  const record: Record<string, unknown> = { ...(user?.userType === owner ? user.shopInfo : user?.userInfo) }
  return field && String(record[field] ?? '')
}

/** The profile as this kind of user sees it. */
export function profileRows(profile: Profile, act: (row: ProfileRow) => unknown): MenuRow[][] {
  const { user } = profile
  const userType = user?.userType ?? guest
  const show = (row: ProfileRow): MenuRow => {
    const { text, control, who, changedBy = who } = row
    const run = control && changedBy.includes(userType) ? () => act(row) : undefined
    if (control === 'picture') return { text, run, picture: avatarOf(user) }
    return { text, run, note: row.note ? row.note(profile) : textOf(row, user) || row.empty }
  }
  return groups
    .map(rows => rows.filter(({ who }) => who.includes(userType)).map(show))
    .filter(({ length }) => length)
}
