/*
 * Checks which addresses lead into a room and which fault is told for the others. The first table
 * breaks one entry after another and expects the text of the fault; the second expects the room,
 * and whether it shows what the customer looked at last.
 */
import { expect, test } from 'vitest'
import { buyer, owner, staff, type User } from '@/common/session'
import { hasConsult, readEntry } from './entry'

const user = (userType: User['userType'], wsUserId: number, shopID: number) =>
  ({ userType, wsUserId, shopID }) as User
const customer = user(buyer, 5, 301)
const shop = user(owner, 301, 301)
const clerk = user(staff, 5, 301)

const service = { roomid: 'dc_5-1-0_301-2-0', roomtype: '3', ocuid: '301-2-0' }
/**
 * The same room from the shop's side: the other party is now the buyer, and their org of 301
 * doesn't have to match the 0 in the room's id.
 */
const toBuyer = { ...service, ocuid: '5-1-301' }
const withPlatform = { roomid: 'dc_301-2-0_1-2-0', roomtype: '3', ocuid: '1-2-0' }

// The first rule broken decides the text: the first row lacks both the item and the shop, and only
// the item is reported.
test.each<[string, Record<string, string>, User]>([
  ['没有携带商品id', { ...service, from: 'good' }, customer],
  ['没有携带店铺id', { ...service, from: 'good', goodid: '7' }, customer],
  ['没有携带会话id', { ...service, from: 'msglist' }, customer],
  ['没有房间号', { roomtype: '3' }, customer],
  ['没有房间类型', { roomid: 'x' }, customer],
  ['房间类型不在指定范围', { ...service, roomtype: '4' }, customer],
  ['没有对方参数', { ...service, ocuid: '' }, customer],
  ['对方参数格式错误', { ...service, ocuid: '301-2' }, customer],
  ['对方用户类型错误', { ...service, ocuid: '301-7-0' }, customer],
  ['组装两侧用户信息失败', { ...service, ocuid: '302-2-0' }, shop],
  ['房间号与用户信息不匹配', { ...service, ocuid: '304-2-0' }, customer],
  ['店员无客服权限', toBuyer, clerk],
])('%s: %o', (fault, query, who) => expect(readEntry(query, who, false)).toBe(fault))

test.each([
  [service, customer, { side: 1, shop: 301, goods: 0 }, true],
  [
    { ...service, from: 'good', goodid: '7', shopid: '301', browsetime: '90' },
    customer,
    { goods: 7, looked: 90 },
    true,
  ],
  [toBuyer, shop, { side: 2, shop: 301 }, true],
  [withPlatform, clerk, { side: 1, shop: 1 }, false],
  [{ ...withPlatform, ocuid: '301-2-0' }, user(owner, 1, 1), { side: 2, shop: 1 }, false],
  [{ roomid: 'chainGroup_12_5_1_904', roomtype: '2' }, customer, { chain: 12 }, false],
  [
    { roomid: 'dc_5-1-0_6-1-0', roomtype: '1', ocuid: '6-1-0', from: 'msglist', msgsid: '8' },
    customer,
    { conversation: 8, side: 0 },
    false,
  ],
])('%o is open', (query, who, room, consults) => {
  // The clerk may not serve customers, yet enters the room with the platform: on side 1 they are
  // the one who asks.
  const entered = readEntry(query, who, who !== clerk)
  // Compares only the fields that a row names, so `looked` may be the present time where no
  // `browsetime` is given.
  expect(entered).toMatchObject(room)
  expect(typeof entered === 'object' && hasConsult(entered)).toBe(consults)
})
