// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { buyer, setStorage, staff } from '@/common/session'
import { entriesInShop, entriesOf, refusalOf } from './entries'

// Entries without a roles list, such as 税务中心 and 设置, open in each of these cases; the others
// follow from the role numbers stored for the user.
test.each([
  [{ role: '4' }, '订单管理 税务中心 客服 设置 交易规则'],
  [{ role: '', role_status: 0 }, '商品管理 税务中心 消息管理 客服 设置 交易规则 店铺粉丝'],
  [{ role: '1,2' }, '订单管理 税务中心 发票服务 会员管理 客服 设置 交易规则'],
])('staff with %o open %s', (roles, open) => {
  localStorage.clear()
  setStorage({ uid: 5, utoken: 'token', userType: staff, ...roles })
  const { tools } = entriesOf[staff]
  expect(
    tools
      .filter(entry => !refusalOf(entry))
      .map(({ text }) => text)
      .join(' '),
  ).toBe(open)
  const refused = (wanted: string) => refusalOf(tools.find(({ text }) => text === wanted)!)
  // 店员管理 has an empty roles list, which no role can satisfy, hence the shorter refusal.
  expect(refused('店员管理')).toBe('无权限')
})

test('inside a shop staff open more, and nothing leads out of a shop that stands alone', () => {
  localStorage.clear()
  setStorage({ uid: 5, utoken: 'token', userType: staff, role: '1' })
  const { orders, tools } = entriesInShop(staff)
  const names = tools.filter(entry => !refusalOf(entry)).map(({ text }) => text)
  expect(names.join(' ')).toBe('营销中心 红包卡券管理 积分 发票服务 会员管理 客服 设置 交易规则')
  // Order entries need one of sellersInShop, which role 1 does not meet; as that list is not
  // empty, the longer text comes back.
  expect(refusalOf(orders[0])).toBe('员工无权限')
  const ownShop = (enter?: () => void) =>
    entriesInShop(buyer, enter).tools.some(({ text }) => text === '所属店铺')
  // Asked for a buyer, since only the buyers' tools hold this entry.
  expect([ownShop(), ownShop(() => {})]).toEqual([false, true])
})
