import { expect, test } from 'vitest'
import { initFrontNoticeCache } from '@/common/unreadMap'
import { type Dated, handleNoticeReorganizeUnreadFunc } from './unread'

const lastLogin = 1000
const looked = (key: string, latestRowTs: number) => {
  const map = initFrontNoticeCache()
  map[key].latestRowTs = latestRowTs
  return map
}

test.each<[string, Partial<Dated>, string, number, boolean]>([
  ['new for everyone', { accept: '5', timestamp: 1500 }, '0', 1400, true],
  ['at the moment of the sign-in', { accept: '2', timestamp: 1000 }, '0-1', 0, true],
  ['older than the sign-in', { accept: '2', timestamp: 999 }, '0-1', 0, false],
  ['at the moment of the last look', { accept: '2', timestamp: 1500 }, '0-1', 1500, false],
  ['a look at another kind', { accept: '4', timestamp: 1500 }, '0-1', 1600, true],
  ["on a shop's page only", { accept: '6', timestamp: 1500 }, '0', 0, false],
  ['for an unknown audience', { accept: '9', timestamp: 1500 }, '0', 0, false],
  ['a service notice', { m_type: 3, m_sub_type: 4, timestamp: 1500 }, '3-4', 1400, true],
  ['a seen service notice', { m_type: 3, m_sub_type: 4, timestamp: 1500 }, '3-4', 1600, false],
  ['a service notice of no kind', { m_type: 3, m_sub_type: 0, timestamp: 1500 }, '0', 0, false],
  ['a chat', { m_type: 1, accept: '5', timestamp: 1500 }, '0', 0, false],
  ['a verification', { m_type: 2, accept: '5', timestamp: 1500 }, '0', 0, false],
])('notice %s', (_, notice, key, latestRowTs, unread) => {
  const reader = { lastLogin, noticeTempTimeRecord: looked(key, latestRowTs) }
  expect(handleNoticeReorganizeUnreadFunc(notice as Dated, reader)).toBe(unread)
})

test('without a sign-in time, or a record of what was seen, nothing is unread', () => {
  const notice = { accept: '5', timestamp: 1500 }
  expect(handleNoticeReorganizeUnreadFunc(notice, { noticeTempTimeRecord: looked('0', 0) })).toBe(false)
  expect(handleNoticeReorganizeUnreadFunc(notice, { lastLogin })).toBe(false)
})
