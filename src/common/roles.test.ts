import { expect, test } from 'vitest'
import {
  checkShopAssistantForNewRoleAndOldRoleStatus,
  isMultiSpecRoleInAssistantRole,
  rolesText,
} from './roles'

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

test.each([
  ['2,4', 0, '订单管理,区域服务'],
  ['0,7,3', 1, '店铺管理,客服'],
  ['', 3, '客服'],
  ['', undefined, ''],
])('roles "%s" and role_status %s read "%s"', (role, role_status, text) =>
  expect(rolesText({ role, role_status })).toBe(text),
)
