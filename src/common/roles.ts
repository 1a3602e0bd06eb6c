import { getStorage, owner, signedIn, staff, type UserRecord, type UserType } from './session'

export const userTypeNames: Record<UserType, string> = { 0: '游客', 1: '普通用户', 2: '商户', 3: '店员' }

/** By a buyer's `gender` and a staff member's `sex`. */
export const genders = ['未知', '男', '女']

/** What a staff member may do; the index is the role's number. */
export const roleNames = ['店铺管理', '会员管理', '订单管理', '客服', '区域服务'] as const

type Roles = string | null | undefined

/**
 * Whether a staff member has the wanted role, and whether it is their only one.
 * `role` is the current form, a comma list; records without it have a single `role_status`.
 */
export function checkShopAssistantForNewRoleAndOldRoleStatus(
  role: Roles,
  role_status: number | string | null | undefined,
  wanted: number,
): [has: boolean, only: boolean] {
  if (!(wanted >= 0)) return [false, false]
  const roles = (role || String(role_status)).split(',')
  const has = roles.includes(String(wanted))
  return [has, has && roles.length === 1]
}

/** One flag for each wanted role, in their order; none when the staff member has no role list. */
export function isMultiSpecRoleInAssistantRole(role: Roles, wanted: (string | number)[]): boolean[] {
  if (!role) return []
  const roles = role.split(',')
  return wanted.map(one => roles.includes(String(one)))
}

/** The names of a staff member's roles. */
export function rolesText({ role, role_status }: Pick<UserRecord, 'role' | 'role_status'>) {
  const numbers = role ? role.split(',') : [role_status ?? -1]
  return numbers.flatMap(number => roleNames[Number(number)] ?? []).join(',')
}

/** The numbers of the staff roles. */
export const role = { shop: 0, members: 1, orders: 2, service: 3, area: 4 } as const

/** Whether the signed-in user may do in their shop what a role covers: its owner may do everything. */
export function mayDo(wanted: number): boolean {
  const userType = signedIn()?.userType
  if (userType !== staff) return userType === owner
  return checkShopAssistantForNewRoleAndOldRoleStatus(
    getStorage('role'),
    getStorage('role_status'),
    wanted,
  )[0]
}
