/*
 * Checks how figures are held against a table of thresholds: which level a member or a shop has,
 * how far the next one is, and what a team is worth.
 */
import { expect, test } from 'vitest'
import { assetIndex, type ChainLevel, levelOf, memberStanding, progress, shopStanding } from './levels'

const level = (level_name: string, level_up1: number, level_up2: number, level_up3: number): ChainLevel => ({
  level_name,
  level_icon: '',
  level_up1,
  level_up2,
  level_up3,
})
/**
 * The second threshold falls from 1000 to 500 at the last level. A member with 500 there can thus
 * meet the third level without the second, which shows that the search must not stop at the first
 * level that is missed.
 */
const levels = [level('一', 0, 0, 0), level('二', 5, 1000, 1000), level('三', 20, 500, 9000)]

test.each([
  ['a figure equal to its threshold reaches it', levels, [5, 1000, 1000], '二'],
  ['one below it does not', levels, [4, 1000, 1000], '一'],
  ['levels are met out of order', levels, [20, 500, 9000], '三'],
  ['a negative figure is the first level', levels, [20, -1, 9000], '一'],
  ['no level is met', levels.slice(1), [0, 0, 0], undefined],
])('the level of a member: %s', (_, table, [team_count, paid, team_total], name) => {
  expect(levelOf(table, memberStanding({ team_count, paid, team_total }))?.level_name).toBe(name)
})

test('what members spend is the turnover of a shop', () => {
  const name = (Sumpaid: number) => levelOf(levels, shopStanding({ Sumcount: 30, Sumpaid }))?.level_name
  expect([name(8999), name(9000), name(-5)]).toEqual(['二', '三', '一'])
})

// The percentage runs from one threshold to the next: 8 lies 3 of 15 above 5, which is 20. It is
// cut, not rounded, so 7999 of 8000 gives 99. A figure of -1 counts as 0, which leaves 5 and not
// 6.
test.each([
  ['below the first threshold', 'level_up1', -1, false, { from: '一', to: '二', percent: 0, left: 5 }],
  ['between two levels', 'level_up1', 8, false, { from: '二', to: '三', percent: 20, left: 12 }],
  ['almost there', 'level_up3', 8999, false, { from: '二', to: '三', percent: 99, left: 1 }],
  ['there', 'level_up3', 9000, false, { from: '三', to: '最高等级', percent: 100 }],
] as const)('the way to the next level: %s', (_, figure, value, isFromZero, expected) => {
  expect(progress(levels, figure, value, isFromZero)).toEqual(expected)
})

test("a buyer's turnover starts at nothing, even when the first level asks for more", () => {
  const table = [level('一', 0, 0, 400), level('二', 0, 0, 1000)]
  // Counted from zero, 500 of 1000 is 50 %; counted from the first threshold of 400 it would be
  // 100 of 600.
  expect([0, 500].map(value => progress(table, 'level_up3', value, true)?.percent)).toEqual([0, 50])
})

test('the asset index', () => {
  // Three people give the 60,000, and the turnover times 1.8 gives the rest. The fraction is kept,
  // hence the comparison with a tolerance.
  expect(assetIndex({ team_count: 3, turnover: 250_077 })).toBeCloseTo(60_000 + 450_138.6)
})
