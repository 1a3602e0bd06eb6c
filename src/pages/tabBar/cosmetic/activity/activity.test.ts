/*
 * Checks two pure steps on plain values: splitting a price into cents and points, and cutting a
 * list of goods into five boxes of three and a rest.
 */
import { expect, test } from 'vitest'
import { toGoodsCard } from '@/features/goods/card'
import { sortIntoBoxes } from './boxes'
import { priceParts } from './goods'

test.each([
  [1999, 500, '1499+500积分'],
  [300, 500, '0+500积分'],
  [500, 500, '0+500积分'],
  [1990, undefined, '1990'],
  [1990, 0, '1990'],
])('%i cents, of which %s may be points, show as %s', (marketPrice, max_value, shown) => {
  const { cents, points } = priceParts({ marketPrice, max_value })
  expect(cents + points).toBe(shown)
})

test.each([
  { count: 12, sizes: [3, 3, 3, 3, 0], isFull: false, lower: [] },
  { count: 15, sizes: [3, 3, 3, 3, 3], isFull: true, lower: [] },
  { count: 23, sizes: [3, 3, 3, 3, 3], isFull: true, lower: [21, 22, 23] },
])('$count goods fill the boxes from the top', ({ count, sizes, isFull, lower }) => {
  const goods = Array.from({ length: count }, (_, index) =>
    toGoodsCard({ ID: index + 1, name: '', marketPrice: 100 }),
  )
  // IDs count from 1, so of 23 goods 1 to 15 fill the top, 16 to 20 land in neither part, and 21
  // starts the lower list.
  const boxes = sortIntoBoxes(goods)
  expect(boxes.top.map(box => box.goods.length)).toEqual(sizes)
  expect(boxes.isFull).toBe(isFull)
  expect(boxes.lower.map(({ ID }) => ID)).toEqual(lower)
})
