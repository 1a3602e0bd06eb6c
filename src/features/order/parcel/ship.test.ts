/*
 * Pins `beijingTime` to eight hours ahead of UTC, across a year's end.
 */
import { expect, test } from 'vitest'
import { beijingTime } from './ship'

test('WeChat hears the real time, wherever the phone is', () => {
  expect(beijingTime(Date.UTC(2025, 11, 31, 19, 5, 9))).toBe('2026-01-01T03:05:09+08:00')
})
