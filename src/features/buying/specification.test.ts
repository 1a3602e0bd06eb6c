/*
 * Pins down which specification is chosen first and how a specification is put into words.
 */
import { expect, test } from 'vitest'
import type { SkuRecord } from '@/features/goods/records'
import { defaultSku, describeSku } from './specification'

const sku = (ID: number, price: number, Stock: number): SkuRecord => ({
  ID,
  price,
  Stock,
  goodsID: 1,
  skuName: '',
  skuDescribe: '',
  purchase_price: 0,
})

// The shown price is 1000 in each row. In the second row its specification has no stock and
// neither has the next, so ID 3 is chosen.
test.each([
  ['at the shown price', [sku(1, 900, 5), sku(2, 1000, 5)], 2],
  ['left, when that one is sold out', [sku(1, 1000, 0), sku(2, 1100, 0), sku(3, 1200, 1)], 3],
  ['none, when all are sold out', [sku(1, 1000, 0)], undefined],
])('the specification chosen first is the one %s', (_name, skus, chosen) => {
  expect(defaultSku(skus, 1000)?.ID).toBe(chosen)
})

// A trailing comma splits off an empty part, which must leave no stray colon or space.
test.each([
  ['雾蓝,M', '颜色,尺码', '颜色: 雾蓝 尺码: M'],
  ['简装,', '包装,', '包装: 简装'],
  ['简装', '包装', '包装: 简装'],
  ['简装', '', ''],
])('%s of %s', (skuName, skuDescribe, text) => {
  expect(describeSku({ skuName, skuDescribe })).toBe(text)
})
