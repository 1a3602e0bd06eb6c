/*
 * Checks the rows in which a shop binds points to specifications: what stops a save, what is only
 * asked about, and how a typed change turns into a quantity and a total of points. The rows start
 * from `rowOf`, with or without a stored rule, and a case overrides just the fields it is about.
 */
import { expect, test } from 'vitest'
import type { SkuRecord } from '@/features/goods/records'
import type { PointsRule } from '../records'
import { checkRows, chosenPoints, quantityAfter, rowOf, type SkuRow, tidy } from './rows'

const sku = { ID: 1, price: 1990, Stock: 8 } as SkuRecord
const bound = {
  remaining: 5,
  bind_number: 6,
  rebate: 10,
  sign_integral_number: 2,
  watch_time: 5,
} as PointsRule

const fresh = (typed: Partial<SkuRow> = {}): SkuRow => ({ ...rowOf(sku), checked: true, ...typed })
/**
 * Unlike `fresh`, this sets no tick: `rowOf` already ticks a row that has a rule.
 */
const known = (typed: Partial<SkuRow> = {}): SkuRow => ({ ...rowOf(sku, bound), ...typed })
const good = { bind_number: '4', rebate: '100', sign_integral_number: '10' }

// One row is checked against 1000 available points, so 8 pieces at 126 make 1008 and fail. For a
// bound row the change counts as typed: 5 + 4 = 9 exceeds the stock of 8, and 5 - 6 falls below 0.
test.each<[string, SkuRow, string]>([
  ['nothing ticked', fresh({ checked: false }), '没有选中规格'],
  ['a quantity that is none', fresh({ bind_number: 'x' }), '绑定积分的商品数量格式不对'],
  ['more than the stock', fresh({ bind_number: '9' }), '绑定积分规格数量不能超过规格库存'],
  ['no rebate at all', fresh({ rebate: '' }), '购买时赠与的积分数格式不对'],
  ['more points than the price', fresh({ max_value: '1991' }), '最大可用的积分限额不能大于规格售价'],
  [
    'points that come in no parts',
    fresh({ ...good, sign_integral_number: '0' }),
    '每次签到可获积分数不能小于1',
  ],
  [
    'more a day than in all',
    fresh({ ...good, sign_integral_number: '101' }),
    '每次签到可获积分数不能大于购买时赠与积分数',
  ],
  ['no time to watch', fresh({ ...good, watch_time: '0' }), '观看时间范围为1-60'],
  ['too long to watch', fresh({ ...good, watch_time: '61' }), '观看时间范围为1-60'],
  [
    'more than the shop has',
    fresh({ ...good, bind_number: '8', rebate: '126', sign_integral_number: '1' }),
    '当前规格列表中累计积分数量不能超过配置中的可用积分',
  ],
  ['a change beyond the stock', known({ change_number: '4' }), '变更后商品数量不能超过规格库存'],
  ['a change below none', known({ change_number: '6', is_add: false }), '变更后商品数量不能小于0'],
])('not saved: %s', (_, row, fault) => expect(checkRows([row], 1000)).toEqual({ fault }))

// Binding 0 pieces keeps the doubtful rows within the 1000 points, so only the questions remain.
// The bound row would need 8 × 900 = 7200 points and still passes.
test.each<[string, SkuRow[], string]>([
  [
    'without a rebate, days and time don’t matter',
    [fresh({ sign_integral_number: '-', watch_time: '99' })],
    '是否继续？',
  ],
  ['an empty time is the usual one', [fresh({ ...good, watch_time: '' })], '是否继续？'],
  [
    'each doubt once',
    [
      fresh({ ...good, bind_number: '0', rebate: '1990' }),
      fresh({ ...good, bind_number: '0', rebate: '2500', max_value: '1990' }),
    ],
    '已选项存在购买时赠与积分数大于等于规格售价，已选项存在最大可用的积分限额等于规格售价。是否继续？',
  ],
  ['what is bound is not measured again', [known({ rebate: '900', change_number: '3' })], '是否继续？'],
])('asked before saving: %s', (_, rows, question) => expect(checkRows(rows, 1000)).toEqual({ question }))

// The quantity stays between 0 and the stock: 5 + 6 stops at 8, so the change is tidied to 3, and
// 5 - 9 stops at 0, which makes it 5. Text that is no number counts as 0.
test.each([
  ['6', true, '3', 8],
  ['9', false, '5', 0],
  ['2', false, '2', 3],
  ['x', true, '0', 5],
])('a change of "%s" (more: %s) becomes %s and leaves %i pieces', (change_number, is_add, tidied, after) => {
  const row = known({ change_number, is_add })
  expect(quantityAfter(row)).toBe(after)
  tidy(row)
  expect(row.change_number).toBe(tidied)
  expect(quantityAfter(row)).toBe(after)
})

test('points add up over what is ticked, as it will be', () => {
  const rows = [
    fresh({ ...good }),
    known({ change_number: '5', is_add: false }),
    known(),
    fresh({ ...good, checked: false }),
  ]
  // The bound rows count with the quantity after their change, 0 and 5; the unticked row adds
  // nothing. That makes 450.
  expect(chosenPoints(rows)).toBe(4 * 100 + 0 + 5 * 10)
})
