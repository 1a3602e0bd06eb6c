/*
 * Checks how a filter becomes request fields: escaped names, amounts in cents, and ranges put in
 * order or left open.
 */
import { expect, test } from 'vitest'
import { filterFields, noFilter } from './memberFilter'

test.each([
  [{ nickname: ' a_b' }, { nickname: 'a\\_b' }],
  [{ income: ['12.5', ''] as [string, string] }, { incomeStart: 1250 }],
  [{ paid: ['100', '20'] as [string, string] }, { paidStart: 2000, paidEnd: 10000 }],
  [
    { joined: ['2024-05-31', '2024-05-01'] as [string, string] },
    { joinTimeStart: '2024-05-01 00:00:00', joinTimeEnd: '2024-05-31 23:59:59' },
  ],
  [
    { joined: ['2024-05-01', '2024-05-31'] as [string, string] },
    { joinTimeStart: '2024-05-01 00:00:00', joinTimeEnd: '2024-05-31 23:59:59' },
  ],
  [
    { joined: ['2024-05-01', ''] as [string, string] },
    { joinTimeStart: '2024-05-01 00:00:00', joinTimeEnd: '2099-12-31 23:59:59' },
  ],
])('members are looked for by %j', (given, expected) => {
  // toEqual passes over fields that are undefined, so each case lists just the fields its filter
  // sets, starting from an empty one.
  expect(filterFields({ ...noFilter(), ...given })).toEqual(expected)
})
