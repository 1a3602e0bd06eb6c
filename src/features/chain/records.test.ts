/*
 * Checks that an activity's days survive being stored and read again, and that its multiple
 * applies on exactly those Beijing days.
 */
import { expect, test } from 'vitest'
import { daysOfWindow, multipleAt, windowOfDays } from './records'

/**
 * Turns the limits as they are sent into the form in which they are read: `2024-02-29 16:00:00`
 * becomes `2024-02-29T16:00:00Z`.
 */
const asKept = ({ b_time, e_time }: ReturnType<typeof windowOfDays>) => ({
  begin_time: `${b_time.replace(' ', 'T')}Z`,
  end_time: `${e_time.replace(' ', 'T')}Z`,
})

test('an activity keeps its days, however often it is saved', () => {
  const days = ['2024-03-01', '2024-03-05'] as const
  const kept = windowOfDays(...days)
  expect(kept).toEqual({ b_time: '2024-02-29 16:00:00', e_time: '2024-03-05 15:59:59' })
  expect(daysOfWindow(asKept(kept))).toEqual(days)
})

const activity = {
  multiplier: 2,
  activity_multiplier: 5,
  ...asKept(windowOfDays('2024-03-01', '2024-03-01')),
}
const unset = '0001-01-01T00:00:00Z'
// One second before Beijing's midnight still gives 2, midnight gives 5, and the next midnight
// gives 2 again. Unset limits mean no activity, and a chain without multiples counts once.
test.each([
  ['2024-02-29T23:59:59+08:00', activity, 2],
  ['2024-03-01T00:00:00+08:00', activity, 5],
  ['2024-03-02T00:00:00+08:00', activity, 2],
  ['2024-03-01T00:00:00+08:00', { ...activity, begin_time: unset, end_time: unset }, 2],
  ['2024-03-01T00:00:00+08:00', {}, 1],
])('the multiple at %s', (time, chain, multiple) => {
  expect(multipleAt(chain, time)).toBe(multiple)
})
