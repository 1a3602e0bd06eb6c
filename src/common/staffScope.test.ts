import { expect, test } from 'vitest'
import { staffScopeFlags } from './staffScope'

test.each([
  [{ role: '0,3,4' }, { isCustomEmp: '1', isDispatchEmp: '1' }, { isCustomEmp: '1' }],
  [{ role: '4,2', role_status: 3 }, { isOrderEmp: '1', isDispatchEmp: '1' }, { isOrderEmp: '1' }],
  [{ role: '0,1' }, {}, {}],
  [
    { role: '', role_status: 4 },
    { noQueryOrg: '', isDispatchEmp: '1' },
    { noQueryOrg: '', isDispatchEmp: '1' },
  ],
  [{ role: '', role_status: 0 }, { noQueryOrg: '1' }, { noQueryOrg: '1' }],
  [{}, { noQueryOrg: '1' }, { noQueryOrg: '1' }],
])('the conversations open to staff with %o', (staff, all, first) => {
  expect(staffScopeFlags(staff)).toEqual(all)
  expect(staffScopeFlags(staff, 'first')).toEqual(first)
})
