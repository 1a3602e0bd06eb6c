/*
 * Checks which group names lead to a team, and who is kept from opening a chat with a member.
 */
import { expect, test } from 'vitest'
import { buyer, owner, staff, type User } from '@/common/session'
import { chatFault, readTeam } from './team'

const party = (id: number, type: 1 | 2) => ({ id, type, org: 0 })

// Four or five parts are needed: the fifth row has three and the last has six. A missing key reads
// as 0.
test.each([
  ['chainGroup_12_5_1_904', { chain: 12, head: party(5, buyer), key: 904 }],
  ['chainGroup_12_301_2', { chain: 12, head: party(301, owner), key: 0 }],
  ['chainGroup_12_5_3', undefined],
  ['chainGroup_x_5_1', undefined],
  ['chainGroup_12_5', undefined],
  ['chainGroup_12_5_1_904_1', undefined],
])('the group %s', (channel, team) => {
  expect(readTeam({ channel, isChainGroup: '1' })).toEqual(team)
  expect(readTeam({ channel, isChainGroup: '0' })).toBeUndefined()
})

// An equal id alone bars nobody, since the type must match too. Staff are refused before ids are
// compared.
test.each([
  [buyer, 5, party(5, buyer), '不能和自己聊天'],
  [buyer, 5, party(5, owner), undefined],
  [owner, 301, party(301, owner), '不能和自己聊天'],
  [owner, 301, party(301, buyer), undefined],
  [staff, 5, party(6, buyer), '用户类型不符'],
] as const)('kind %i, %i with %o: %s', (userType, wsUserId, member, fault) =>
  expect(chatFault({ userType, wsUserId, shopID: 301 } as User, member)).toBe(fault),
)
