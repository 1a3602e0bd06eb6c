import { expect, test } from 'vitest'
import { hasRole, rolesText } from './roles'

test.each([
  ['2', 0, 2, true],
  ['0,2', 0, 2, true],
  ['12', 0, 2, false],
  ['0', 2, 2, false],
  ['', 2, 2, true],
  [undefined, 0, 0, true],
  [undefined, undefined, 0, false],
  ['0,-1', 0, -1, false],
])('role "%s" and role_status %s, wanted %s: %s', (role, role_status, wanted, has) =>
  expect(hasRole({ role, role_status }, wanted)).toBe(has),
)

test.each([
  ['2,4', 0, '订单管理,区域服务'],
  ['0,7,3', 1, '店铺管理,客服'],
  ['', 3, '客服'],
  ['', undefined, ''],
])('roles "%s" and role_status %s read "%s"', (role, role_status, text) =>
  expect(rolesText({ role, role_status })).toBe(text),
)
