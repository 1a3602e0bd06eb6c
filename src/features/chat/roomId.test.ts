/*
 * Holds the room id rules to tables of parties and expected results. Ids are assembled first, then
 * read back to tell who belongs in a room and on which side they speak. The expected texts count
 * on `settings.sysShop` being 1, the id that `platform` has here.
 */
import { describe, expect, test } from 'vitest'
import { assembleRoomId, checkRoomMember, checkUserSide } from './roomId'

type Party = [id: number | string, type: number | string, org: number | string]
/**
 * Organisation 9 is there to be dropped: rooms name this buyer `37-1-0` unless `keepOrg` is set.
 */
const buyer37: Party = [37, 1, 9]
const shop5: Party = [5, 2, 0]
/**
 * Organisation 5 is the id of `shop5`, so in customer service this member turns into `5-2-0`.
 */
const staff81: Party = [81, 3, 5]
const platform: Party = [1, 2, 0]

// Each row runs in both orders, so rooms that depend on who asks can't stand here.
describe('a pair gets one room, whoever asks', () => {
  test.each<[number, Party, Party, string]>([
    [3, buyer37, shop5, 'dc_37-1-0_5-2-0'],
    [3, buyer37, staff81, 'dc_37-1-0_5-2-0'],
    [3, ['37', '1', '9'], ['5', '2', '5'], 'dc_37-1-0_5-2-0'],
    [3, shop5, platform, 'dc_5-2-0_1-2-0'],
    [3, buyer37, platform, 'dc_37-1-0_1-2-0'],
    [3, buyer37, [81, 3, 0], ''],
    [3, buyer37, [0, 2, 0], ''],
    [3, buyer37, [42, 1, 0], ''],
    [3, shop5, [9, 2, 0], ''],
    [1, [42, 1, 0], buyer37, 'dc_37-1-0_42-1-0'],
    [1, buyer37, buyer37, ''],
    [1, shop5, [9, 2, 0], ''],
    [1, shop5, staff81, 'dc_81-3-5_5-2-0'],
    [1, shop5, [82, 3, 6], ''],
    [1, [83, 3, 5], staff81, 'dc_81-3-5_83-3-5'],
    [1, staff81, [83, 3, 6], ''],
    [1, buyer37, shop5, ''],
    [4, buyer37, shop5, ''],
  ])('type %s, %j and %j: %s', (type, a, b, room) => {
    expect(assembleRoomId(type, ...a, ...b)).toBe(room)
    expect(assembleRoomId(type, ...b, ...a)).toBe(room)
  })
})

// `b.id === 1` is tested before the ids are sorted, so swapping the parties changes the answer.
test('nobody opens a one-to-one chat with buyer 1, who may open one', () => {
  expect(assembleRoomId(1, 1, 1, 0, 42, 1, 0)).toBe('dc_1-1-0_42-1-0')
  expect(assembleRoomId(1, 42, 1, 0, 1, 1, 0)).toBe('')
})

test('a buyer may keep the organisation', () =>
  expect(assembleRoomId(3, ...buyer37, ...shop5, true)).toBe('dc_37-1-9_5-2-0'))

// A buyer's room needs a chain key above 0 unless the last flag drops the suffix; a shop's room
// never carries one.
test.each([
  [assembleRoomId(2, 37, 1, 12, 1, 0, 904), 'chainGroup_12_37_1_904'],
  [assembleRoomId(2, 37, 1, 12, 1, 0, 0), ''],
  [assembleRoomId(2, 37, 1, 12, 1, 0, 0, false, true), 'chainGroup_12_37_1'],
  [assembleRoomId(2, 5, 2, 12, 1, 0, 0), 'chainGroup_12_5_2'],
  [assembleRoomId(2, 81, 3, 12, 1, 0, 904), ''],
  [assembleRoomId(2, 37, 1, 0, 1, 0, 904), ''],
  [assembleRoomId(2, 37, 1, 12, 2, 0, 904), ''],
])('chain group room "%s"', (room, expected) => expect(room).toBe(expected))

// `sides` must hold six values, except for a group room, which takes even an empty list. 'x'
// becomes NaN, which doesn't match the "null" text.
test.each<[string, number, (number | string)[], boolean]>([
  ['dc_37-1-0_5-2-0', 3, [...buyer37, ...shop5], true],
  ['dc_37-1-0_5-2-0', 3, [...staff81, ...buyer37], true],
  ['dc_37-1-0_5-2-0', 3, [38, 1, 0, ...shop5], false],
  ['dc_37-1-0_5-2', 3, [...buyer37, ...shop5], false],
  ['dc_null-null-null_null-null-null', 3, ['x', 1, 0, 'x', 1, 0], false],
  ['', 3, [...buyer37, ...shop5], false],
  ['dc_37-1-0_5-2-0', 4, [...buyer37, ...shop5], false],
  ['dc_37-1-0_5-2-0', 3, buyer37, false],
  ['chainGroup_12_5_2', 2, [], true],
  ['dc_37-1-0_42-1-0', 1, [42, 1, 0, ...buyer37], true],
  ['dc_37-1-0_42-1-0', 1, [43, 1, 0, ...buyer37], false],
  ['dc_81-3-5_83-3-5', 1, [83, 3, 5, ...staff81], true],
  ['dc_81-3-5_5-2-0', 1, [...shop5, ...staff81], true],
  ['dc_81-3-5_5-2-0', 1, [...staff81, 83, 3, 5], false],
  ['dc_5-2-0_9-2-0', 1, [...shop5, 9, 2, 0], false],
])('room %s of type %s holds %j: %s', (room, type, sides, member) =>
  expect(checkRoomMember(room, type, sides)).toBe(member),
)

// In a room with the platform, whoever doesn't speak as the platform is on side 1; elsewhere a
// stranger gets 0.
test.each<[string, number, Party, number]>([
  ['dc_5-2-0_1-2-0', 3, platform, 2],
  ['dc_5-2-0_1-2-0', 3, [7, 3, 1], 2],
  ['dc_5-2-0_1-2-0', 3, shop5, 1],
  ['dc_5-2-0_1-2-0', 3, staff81, 1],
  ['dc_37-1-0_5-2-0', 3, buyer37, 1],
  ['dc_37-1-0_5-2-0', 3, staff81, 2],
  ['dc_37-1-0_5-2-0', 3, [38, 1, 0], 0],
  ['dc_37-1-0_5-2', 3, buyer37, 0],
  ['chainGroup_12_5_2', 2, shop5, 0],
])('in %s of type %s, %j is on side %s', (room, type, user, side) =>
  expect(checkUserSide(room, type, ...user)).toBe(side),
)
