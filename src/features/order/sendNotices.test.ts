/*
 * Checks between which two parties a notice is placed, and with what direction, by acting side and
 * kind.
 */
import { expect, test } from 'vitest'
import { conversation } from './sendNotices'

const parties = { ShopID: 301, userID: 5, dispatch_id: 8 }
const shopAndBuyer = {
  userId: 301,
  userType: 2,
  userOrg: 0,
  otherUserId: 5,
  otherUserType: 1,
  otherUserOrg: 0,
}
/**
 * Only the sender's half is replaced, by user 8 of organisation 301; the buyer's half stays.
 */
const staffAndBuyer = { ...shopAndBuyer, userId: 8, userType: 3, userOrg: 301, direction: '' }

test.each([
  ['buyer', 1, { ...shopAndBuyer, direction: '1' }],
  ['shop', 2, { ...shopAndBuyer, direction: '2' }],
  ['supplier', 1, { ...shopAndBuyer, direction: '2' }],
  ['shop', 5, staffAndBuyer],
  ['buyer', 5, staffAndBuyer],
] as const)('%s, kind %i', (acting, subType, expected) => {
  expect(conversation(acting, subType, parties)).toEqual(expected)
})
