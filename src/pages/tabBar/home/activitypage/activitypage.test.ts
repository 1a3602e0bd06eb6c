/*
 * Follows an address query through readLanding into goodsFilter, and checks separately how the
 * time until local midnight is cut into digits. The categories form one branch, from fruit over
 * apples to red, so that each case can enter it at another depth.
 */
import { expect, test } from 'vitest'
import type { Category } from '@/features/goods/categories'
import { goodsFilter, readLanding } from './activity'
import { untilMidnight } from './untilMidnight'

/**
 * The ID of 0 is falsy, so goodsFilter turns to the parentId of the chosen category instead.
 */
const recommended: Category = { ID: 0, name: '推荐' }
const fruit: Category = { ID: 12, name: '水果', parentId: 0 }
const apples: Category = { ID: 31, name: '苹果', parentId: 12 }
const red: Category = { ID: 77, name: '红富士', parentId: 31 }

test.each([
  ['up to a price', { activity: '1' }, recommended, undefined, { MaxPrice: 499 }],
  ['up to a higher one', { activity: '2' }, recommended, undefined, { MaxPrice: 999 }],
  ['under a tab', { activity: '1' }, fruit, undefined, { MaxPrice: 499, first_id: 12 }],
  [
    'in a category of a tab',
    { activity: '2' },
    fruit,
    apples,
    { MaxPrice: 999, first_id: 12, second_id: 31 },
  ],
  ['in a recommended category', { activity: '0' }, recommended, apples, { first_id: 12, second_id: 31 }],
  ['in a recommended one of the first level', { activity: '0' }, recommended, fruit, { first_id: 12 }],
  ['of its own category', { activity: '3', first_id: '12' }, recommended, undefined, { first_id: 12 }],
  ['under a tab of that', { first_id: '12' }, apples, undefined, { first_id: 12, second_id: 31 }],
  [
    'in a category of such a tab',
    { activity: '4', first_id: '12' },
    apples,
    red,
    { first_id: 12, second_id: 31, third_id: 77 },
  ],
  [
    'of everything when its category is missing',
    { activity: '3' },
    fruit,
    apples,
    { first_id: 12, second_id: 31 },
  ],
])('an activity lists goods %s', (_, query, tab, chosen, filter) => {
  // toEqual treats a key that is undefined like a missing one, so the cases name just the filters
  // that are set.
  expect(goodsFilter(readLanding({ sty: '7', ...query }), tab, chosen)).toEqual({
    remain_count_not_zero: true,
    ...filter,
  })
})

test.each([
  [new Date(2025, 4, 9), '24:00:00.0'],
  [new Date(2025, 4, 9, 0, 0, 0, 1), '23:59:59.9'],
  [new Date(2025, 11, 31, 14, 55, 49, 250), '09:04:10.7'],
  [new Date(2025, 4, 9, 23, 59, 59, 901), '00:00:00.0'],
])('at %s the day has %s left', (now, left) => {
  // Tenths are rounded down: 10.75 seconds show as 10.7, and the last 99 milliseconds of a day as
  // zero.
  const [hours, minutes, seconds, tenths] = untilMidnight(now)
  expect(`${hours}:${minutes}:${seconds}.${tenths}`).toBe(left)
})
