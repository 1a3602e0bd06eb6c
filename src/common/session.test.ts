// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest'
import {
  buyer,
  getStorage,
  gsg,
  remembered,
  removeStorage,
  setStorage,
  signedIn,
  signOut,
  ssg,
  updOrbmartHistroyGood,
  viewedGoods,
} from './session'

beforeEach(() => localStorage.clear())

test('a given field replaces the stored one whole and leaves the others', () => {
  setStorage({ uid: 37, userInfo: { ID: 37, nickname: '小橙' } })
  setStorage({ userInfo: { ID: 37 } })
  expect(getStorage('userInfo')).toEqual({ ID: 37 })
  expect(getStorage('uid')).toBe(37)
})

test('a field can be removed; without a record none is created', () => {
  removeStorage('uid')
  expect(localStorage.length).toBe(0)
  setStorage({ uid: 37, shopID: 5 })
  removeStorage('uid')
  expect([getStorage('uid'), getStorage('shopID')]).toEqual([undefined, 5])
})

test('a guest has a record too, but is not signed in', () => {
  setStorage({ isSwitch: true })
  expect(signedIn()).toBeUndefined()
  setStorage({ uid: 37, utoken: 'token', userType: buyer })
  expect(signedIn()?.uid).toBe(37)
})

test.each([
  [true, { shopShow: true, isSwitch: false }],
  [false, { shopShow: undefined, isSwitch: undefined }],
])('signing out of a build with shopShow %s', (shopShow, kept) => {
  setStorage({ uid: 37, utoken: 'token', shopShow, isSwitch: false })
  ssg({ isnew: true })
  updOrbmartHistroyGood(20, 5)
  signOut()
  expect(signedIn()).toBeUndefined()
  expect(viewedGoods()).toEqual([])
  expect({ shopShow: getStorage('shopShow'), isSwitch: getStorage('isSwitch') }).toEqual(kept)
  expect(gsg('isnew')).toBe(true)
})

test('what the user left in memory is there until they sign out', () => {
  remembered<string[]>('letters', () => []).push('一')
  expect(remembered('letters', () => [])).toEqual(['一'])
  signOut()
  expect(remembered('letters', () => [])).toEqual([])
})

test('viewed goods are listed once, newest first, up to the limit', () => {
  for (const id of [5, 7, '5', 0, '']) updOrbmartHistroyGood(3, id)
  expect(viewedGoods()).toEqual(['5', '7'])
  for (const id of [8, 9]) updOrbmartHistroyGood(3, id)
  expect(viewedGoods()).toEqual(['9', '8', '5'])
})
