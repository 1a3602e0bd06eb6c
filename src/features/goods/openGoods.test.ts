// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import { buyer, guest, owner, setStorage, staff, type UserType } from '@/common/session'
import { likeGoods } from './likeGoods'
import { type CardHost, toGoods } from './openGoods'

/**
 * The factory of vi.mock runs before this module's own constants exist, so the mock has to be made
 * in vi.hoisted.
 */
const open = vi.hoisted(() => vi.fn())
vi.mock('@/runtime/page', () => ({ open }))

beforeEach(() => localStorage.clear())

const signIn = (userType: UserType) => setStorage(userType ? { uid: 37, utoken: 'token', userType } : {})

test('the last three goods that a buyer opened are kept, newest first', () => {
  signIn(buyer)
  const lists = [11, 12, 13, 14, 14].map(id => {
    toGoods({ ID: id }, 'home')
    return likeGoods()
  })
  // The limit is three: the first 14 pushes out 11, and the second, kept as a repeat, pushes out
  // 12.
  expect(lists).toEqual([[11], [12, 11], [13, 12, 11], [14, 13, 12], [14, 14, 13]])
  setStorage({ isSwitch: false })
  expect(likeGoods()).toEqual([])
})

test.each<[string, UserType, CardHost | undefined]>([
  ['a guest', guest, 'home'],
  ['a shop owner', owner, 'home'],
  ['a member of staff', staff, 'home'],
  ['a buyer in a plain list', buyer, undefined],
])('%s only opens the goods', (_, userType, from) => {
  signIn(userType)
  toGoods({ ID: 11 }, from, { shareid: 8 })
  // Either condition alone keeps the list empty: toGoods remembers nothing without a host, and
  // rememberLikeGoods passes over anyone but a buyer. The page opens regardless.
  expect(likeGoods()).toEqual([])
  expect(open).toHaveBeenLastCalledWith('/pages/goods/goods?id=11&shareid=8')
})
