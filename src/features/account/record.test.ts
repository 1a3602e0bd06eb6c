// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest'
import { buyer, getStorage, setStorage, staff, type UserType } from '@/common/session'
import { writeRecord } from './record'

const left = { selectAddress: { ID: 1 }, isSwitch: false, shopShow: false }

beforeEach(() => {
  localStorage.clear()
  setStorage({ uid: 5, userType: buyer, ...left })
})

it.each<[string, number, UserType, boolean]>([
  ['the same user finds everything again', 5, buyer, true],
  ['another buyer starts anew', 6, buyer, false],
  ['a staff member with the same id starts anew', 5, staff, false],
])('%s', (_, ID, userType, keeps) => {
  writeRecord({ ID, shop_id: 301 }, userType, 'token')
  expect(getStorage('selectAddress')).toEqual(keeps ? left.selectAddress : undefined)
  expect([getStorage('uid'), getStorage('shopID'), getStorage('isSwitch'), getStorage('shopShow')]).toEqual([
    ID,
    301,
    false,
    false,
  ])
})
