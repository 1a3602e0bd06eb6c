import { getStorage, owner, signedIn, staff, type UserType } from './session'

export const userTypeNames: Record<UserType, string> = { 0: '游客', 1: '普通用户', 2: '商户', 3: '店员' }

/** By a buyer's `gender` and a staff member's `sex`. */
export const genders = ['未知', '男', '女']

/** What a staff member may do; the index is the role's number. */
export const roleNames = ['店铺管理', '会员管理', '订单管理', '客服', '区域服务'] as const

interface StaffRoles {
  /** A comma list; records without it have a single `role_status`. */
  role?: string | null
  role_status?: number | string | null
}

const rolesOf = ({ role, role_status }: StaffRoles) => (role ? role.split(',') : [String(role_status)])

/** Whether a staff member has this role. */
export const hasRole = (member: StaffRoles, wanted: number) =>
  wanted >= 0 && rolesOf(member).includes(String(wanted))

/** The names of a staff member's roles. */
export const rolesText = (member: StaffRoles) =>
  rolesOf(member)
    .flatMap(number => roleNames[Number(number)] ?? [])
    .join(',')

/** The numbers of the staff roles. */
export const role = { shop: 0, members: 1, orders: 2, service: 3, area: 4 } as const

/** Whether the signed-in user may do in their shop what a role covers: its owner may do everything. */
export function mayDo(wanted: number): boolean {
  const userType = signedIn()?.userType
  if (userType !== staff) return userType === owner
  return hasRole({ role: getStorage('role'), role_status: getStorage('role_status') }, wanted)
}
