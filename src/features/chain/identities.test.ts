/*
 * Checks the way of an identity from its stored record to a draft and back, which goods lose their
 * binding through an edit, and which fault a draft is refused for.
 */
import { expect, test } from 'vitest'
import {
  byGoods,
  byTurnover,
  draftOf,
  identityFault,
  identityFields,
  newIdentity,
  releasedGoods,
} from './identities'

const stored = {
  ID: 7,
  chain_id: 3,
  identity_name: '经销商',
  identity_type: 2,
  doorsill_type: true,
  team_total: 234567,
  proportion: 10,
  flag: 1,
  is_use: false,
}
const bound = { ID: 1, chain_identity_id: 7, goods_id: 50, name: '茶壶', market_price: 100 }

test('a stored identity is sent back as it was', () => {
  const draft = draftOf(stored, [bound])
  expect(draft.turnover).toBe('2345.67')
  expect({ ID: draft.ID, ...identityFields(draft, 3) }).toEqual(stored)
  expect(releasedGoods([bound], [draft])).toEqual([])
})

test('goods leave with their threshold, or when another identity takes them', () => {
  const draft = draftOf(stored, [bound])
  // The draft still lists the goods here; they are released because goods are no longer a
  // threshold.
  expect(releasedGoods([bound], [{ ...draft, thresholds: [byTurnover] }])).toEqual([bound])
  // The new identity has no ID yet, so the old binding to 7 matches neither draft, although the
  // other one lists the same goods.
  const other = { ...newIdentity([draft]), goods: draft.goods }
  expect(releasedGoods([bound], [{ ...draft, goods: [] }, other])).toEqual([bound])
})

const goods = [{ goods: { ID: 50, name: '', marketPrice: 1 } }]
// A proportion of 26 is a fault just while `isOfSales` is 1.
test.each([
  [{ name: ' ' }, '成员角色名称不可为空'],
  [{ name: 'A' }, '请选择成员角色需购买的指定商品'],
  [{ name: 'A', thresholds: [byTurnover], turnover: '0' }, '请填写成员角色达成团队营业额'],
  [{ name: 'A', thresholds: [byGoods], goods, proportion: '26' }, '成员角色返利应为0到25的整数'],
  [{ name: 'A', thresholds: [byGoods], goods, proportion: '26', isOfSales: 0 as const }, undefined],
  [{ name: 'A', thresholds: [byGoods], goods }, undefined],
])('%j: %s', (typed, fault) => {
  expect(identityFault({ ...newIdentity([]), ...typed })).toBe(fault)
})
