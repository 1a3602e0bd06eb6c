/*
 * Holds the date helpers to fixed moments: how patterns and unset times are written, when a year
 * counts as passed around a leap day, and where a window of days ends.
 */
import { expect, test } from 'vitest'
import { checkIsExceedOneYear, dateformat, getDiffTimeIsLessDayHours, isLeapYear, unsetTime } from './dates'

/**
 * Months count from 0, so 2 is March. The date is built in local time, which dateformat also
 * writes, so the texts are the same in any time zone.
 */
const march5 = new Date(2024, 2, 5, 8, 7, 9, 42)

// Each letter is replaced at its first run only, which is why the second "dd" stays.
test.each([
  [march5, 'yyyy-MM-dd hh:mm:ss', '2024-03-05 08:07:09'],
  [march5.getTime(), 'yy/M/d h:m', '24/3/5 8:7'],
  [march5.toISOString(), 'yyyyy q S', '2024 1 42'],
  [march5, 'dd dd', '05 dd'],
  [unsetTime, 'yyyy-MM-dd', '-'],
  ['soon', 'yyyy-MM-dd', '-'],
  [null, 'yyyy-MM-dd', '-'],
  [undefined, 'yyyy-MM-dd', '-'],
])('%s as %s is %s', (time, pattern, text) => expect(dateformat(time, pattern)).toBe(text))

// The first row spans 365 days but ends in March of a leap year, so it needs 366. The third also
// spans 365, ends before March, and passes.
test.each([
  ['2023-03-02', '2024-03-01', false],
  ['2023-03-02', '2024-03-02', true],
  ['2023-03-01', '2024-02-29', true],
  ['2024-01-10', '2025-01-09', false],
  ['2022-05-01', '2023-04-30', false],
  ['2022-05-01', '2022-04-30', false],
])('a year has passed from %s to %s: %s', (start, end, passed) =>
  expect(checkIsExceedOneYear(`${start}T12:00`, `${end}T12:00`)).toBe(passed),
)

test('leap years', () => expect([1900, 2000, 2023, 2024].filter(isLeapYear)).toEqual([2000, 2024]))

test('a window of days is open until its last moment', () => {
  expect(getDiffTimeIsLessDayHours('2024-05-07T23:59:59Z', '2024-05-01T00:00:00Z', 7)).toBe(true)
  expect(getDiffTimeIsLessDayHours('2024-05-08T00:00:00Z', '2024-05-01T00:00:00Z', 7)).toBe(false)
})
