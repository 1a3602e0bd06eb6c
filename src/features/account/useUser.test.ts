// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { buyer, getStorage, owner, setStorage, signedIn, staff, type UserType } from '@/common/session'
import { useUser } from './useUser'

const answer = (body: object) => vi.stubGlobal('fetch', async () => new Response(JSON.stringify(body)))

beforeEach(() => {
  localStorage.clear()
  setStorage({ uid: 5, utoken: 'token', userInfo: { ID: 5 }, shopID: 301, role: '3', role_status: 0 })
})
afterEach(() => vi.unstubAllGlobals())

test.each<[string, UserType, object, object]>([
  ['buyer', buyer, { reshopuser: { ID: 5, nickname: '小满' } }, { wsUserId: 5, shopID: 301, role: '3' }],
  ['owner', owner, { userInfo: { ID: 5, ShopID: 302 } }, { wsUserId: 302, shopID: 302, role: '3' }],
  ['staff', staff, { reshop_goods: { ID: 5, shop_id: 303 } }, { wsUserId: 5, shopID: 303, role: '3' }],
  ['staff with a new role', staff, { reshop_goods: { ID: 5, shop_id: 303, role: '2' } }, { role: '2' }],
  ['nobody the server knows', owner, {}, { wsUserId: 301, shopID: 301 }],
])('the record of a %s is renewed', async (_, userType, data, expected) => {
  setStorage({ userType })
  answer({ code: 0, data })
  const { user, getuserinfo } = useUser()
  await getuserinfo()
  expect({ ...user.value, role: getStorage('role') }).toMatchObject(expected)
})

test('a late record does not reach whoever signed in meanwhile', async () => {
  setStorage({ userType: buyer })
  answer({ code: 0, data: { reshopuser: { ID: 5, nickname: '小满' } } })
  const { user, getuserinfo } = useUser()
  const renewal = getuserinfo()
  setStorage({ uid: 6, utoken: 'other', userInfo: { ID: 6 } })
  await renewal
  expect(user.value).toMatchObject({ uid: 6, userInfo: { ID: 6 } })
})

test('an expired session makes the user a guest', async () => {
  vi.useFakeTimers()
  setStorage({ userType: buyer })
  answer({ code: 7, msg: 'Token is expired', data: { reload: true } })
  const { user, getuserinfo } = useUser()
  await getuserinfo()
  expect(user.value).toBeUndefined()
  expect(signedIn()).toBeUndefined()
  vi.useRealTimers()
})
