/*
 * Checks the rules for the number of points and their last day, and the moment that `endOf` makes
 * of a day, against a clock held on a leap day.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { endOf, setupFields } from './fields'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2024-02-29T10:00:00') }))
afterEach(() => void vi.useRealTimers())

/**
 * Built before the clock is held, but the check of `dead_line` asks for the time whenever it runs.
 */
const fields = setupFields('果然鲜生积分')

test.each([
  ['', '没有积分数量'],
  ['0', '积分数量不能小于等于0'],
  ['-5', '积分数量不能小于等于0'],
  ['12.7', undefined],
])('"%s" points: %s', (typed, fault) => expect(fields.issue_total.check!(typed)).toBe(fault))

test.each([
  ['', undefined],
  ['2027-02-28', '有效期限最少为3年'],
  // Three years after 29 February is 1 March.
  ['2027-03-01', undefined],
])('an end on "%s": %s', (date, fault) => expect(fields.dead_line.check!(date)).toBe(fault))

test.each([
  ['2030-05-01', '2030-05-01T23:59:59'],
  ['', '2124-02-29T23:59:59'],
])('points that end on "%s" end at %s', (date, end) => expect(endOf(date)).toBe(new Date(end).toISOString()))
