// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest'
import {
  buyer,
  getStorage,
  setStorage,
  staff,
  updOrbmartHistroyGood,
  type UserType,
  viewedGoods,
} from '@/common/session'
import { writeRecord } from './record'

/**
 * Both switches are false because `writeRecord` takes a missing `isSwitch` for true: a false one
 * afterwards was really carried over.
 */
const left = { selectAddress: { ID: 1 }, isSwitch: false, shopShow: false }

beforeEach(() => {
  localStorage.clear()
  setStorage(left)
  updOrbmartHistroyGood(20, 7)
})

const last = { uid: 5, userType: buyer }

it.each<[string, object, number, UserType, boolean]>([
  ['the same user finds everything again', last, 5, buyer, true],
  ['a guest keeps what is theirs', {}, 5, buyer, true],
  ['another buyer starts anew', last, 6, buyer, false],
  ['a staff member with the same id starts anew', last, 5, staff, false],
])('%s', (_, before, ID, userType, keeps) => {
  // A guest adds nothing here, so no `uid` is stored and nobody counts as replaced.
  setStorage(before)
  expect(writeRecord({ ID, shop_id: 301 }, userType, 'token')).toBe(!keeps)
  expect(viewedGoods()).toEqual(keeps ? ['7'] : [])
  expect(getStorage('selectAddress')).toEqual(keeps ? left.selectAddress : undefined)
  // These hold in all four cases: the switches are read before `signOut` and written back, and 301
  // comes from `shop_id`, as nobody here is an owner.
  expect([getStorage('uid'), getStorage('shopID'), getStorage('isSwitch'), getStorage('shopShow')]).toEqual([
    ID,
    301,
    false,
    false,
  ])
})
