/*
 * Checks the calendar of signed days: how a record is filled up, what its last day paid, and how a
 * day's sign and grade together give its look.
 */
import { expect, test } from 'vitest'
import { countdown, dayLook, futureTime, gradingTime, paidLast } from './days'

// 100 points at 30 a day take 4 days, the last one partly filled. A longer record is never cut,
// and a count that isn't finite leaves it alone.
test.each([
  [100, 30, '1', '1000'],
  [100, 30, '', '0000'],
  [100, 30, '10110', '10110'],
  [50, 100, '1', '1'],
  [0, 0, '1', '1'],
  [NaN, 10, '1', '1'],
])('%i points at %i a day make of "%s" the days "%s"', (total, daily, record, days) =>
  expect(futureTime(total, daily, record)).toBe(days),
)

test.each([
  [25, 10, '1', 10],
  [25, 10, '101', 10],
  [25, 10, '111', 5],
  [5, 10, '1', 5],
])('of %i points at %i a day, the last of "%s" pays %i', (total, daily, record, paid) =>
  expect(paidLast(total, daily, record)).toBe(paid),
)

/**
 * So late that day 1 begins an hour before midnight: the calendar date decides, not the hours gone
 * by.
 */
const lateInJanuary = '2026-01-31T23:00:00'
test.each([
  ['2026-01-31T23:59:59', 1, 2],
  ['2026-02-01T00:00:00', 1, 1],
  ['2026-02-02T00:00:00', 1, 0],
  ['2026-01-31T00:30:00', 0, 1],
])('seen at %s, day %i of the points is graded %i', (now, days, grade) =>
  expect(gradingTime(lateInJanuary, days, now)).toBe(grade),
)

test('a day looks as it went', () => {
  // Day 4 is 5 March, past and unsigned, hence missed; day 5 is the day of looking and still open.
  const days = Array.from('111100000', (sign, index) =>
    dayLook(sign, gradingTime('2026-03-01T08:00:00', index, '2026-03-06T09:00:00')),
  )
  expect(days.join(' ')).toBe('signed signed signed signed missed open open open open')
  expect(dayLook('1', 1)).toBe('today')
})

test.each([
  [0, '00:00'],
  [9, '00:09'],
  [65, '01:05'],
  [6000, '100:00'],
])('%i seconds read %s', (seconds, text) => expect(countdown(seconds)).toBe(text))
