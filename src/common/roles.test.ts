import { expect, test } from 'vitest'
import { checkShopAssistantForNewRoleAndOldRoleStatus, isMultiSpecRoleInAssistantRole } from './roles'

test.each([
  ['2', 0, 2, [true, true]],
  ['0,2', 0, 2, [true, false]],
  ['12', 0, 2, [false, false]],
  ['0', 2, 2, [false, false]],
  ['', 2, 2, [true, true]],
  [undefined, 0, 0, [true, true]],
  [undefined, undefined, 0, [false, false]],
  ['0,-1', 0, -1, [false, false]],
])('role "%s" and role_status %s, wanted %s: %s', (role, status, wanted, flags) =>
  expect(checkShopAssistantForNewRoleAndOldRoleStatus(role, status, wanted)).toEqual(flags),
)

test.each([
  ['0,2,4', ['2', 3, '4'], [true, false, true]],
  ['', ['2'], []],
])('roles "%s", wanted %s: %s', (role, wanted, flags) =>
  expect(isMultiSpecRoleInAssistantRole(role, wanted)).toEqual(flags),
)
