import { expect, test } from 'vitest'
import { acceptToTypeKey, initFrontNoticeCache, isOutside, nothingShown, widen } from './unreadMap'

test('every kind of notice has its own window', () => {
  const map = initFrontNoticeCache()
  map['4'].latestRowTs = 1
  expect(map['5'].latestRowTs).toBe(0)
  expect(initFrontNoticeCache()['4'].latestRowTs).toBe(0)
})

test.each([
  ['1', '0-2'],
  ['5', '0'],
  ['6', ''],
  ['', ''],
  [undefined, ''],
  ['7', '0-0'],
  [1, '0-0'],
])('audience %o counts under "%s"', (accept, key) => expect(acceptToTypeKey(accept)).toBe(key))

test('what has been shown is read: later notices are not, nor those further down until they are reached', () => {
  const lastLogin = 100
  const first = widen(nothingShown, [300, 250], lastLogin)
  const unread = (window: typeof first) => [150, 250, 300, 350].filter(time => isOutside(window, time))
  expect(unread(nothingShown)).toEqual([150, 250, 300, 350])
  expect(unread(first)).toEqual([150, 350])
  const whole = widen(first, [200, 90], lastLogin)
  expect([unread(whole), whole.earliestRowFlag]).toEqual([[350], true])
  expect(unread(widen(whole, [350], lastLogin))).toEqual([])
  expect(widen(whole, [], lastLogin)).toBe(whole)
})
