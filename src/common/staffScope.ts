import { hasRole } from './roles'

const flags = { 2: 'isOrderEmp', 3: 'isCustomEmp', 4: 'isDispatchEmp' } as const
const roles = [2, 3, 4] as const

type Flag = (typeof flags)[keyof typeof flags]
type StaffScopeFlags = Partial<Record<Flag | 'noQueryOrg', string>>

interface StaffRoles {
  role?: string
  role_status?: number | string
}

/**
 * Which of the shop's conversations a staff member may see, as the messaging service wants to hear it.
 * Some of its requests take one flag alone: the first that holds.
 */
export function staffScopeFlags(
  { role, role_status }: StaffRoles,
  take: 'all' | 'first' = 'all',
): StaffScopeFlags {
  if (role) {
    const held = roles.filter(one => hasRole({ role }, one)).map(one => [flags[one], '1'])
    return Object.fromEntries(take === 'first' ? held.slice(0, 1) : held)
  }
  const single = roles.find(one => one === Number(role_status))
  return single ? { noQueryOrg: '', [flags[single]]: '1' } : { noQueryOrg: '1' }
}
