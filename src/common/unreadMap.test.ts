import { expect, test } from 'vitest'
import { acceptToTypeKey, initFrontNoticeCache } from './unreadMap'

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
