/*
 * Checks what an order still costs after its reductions, and which picture stands for it.
 */
import { expect, test } from 'vitest'
import { orderAmounts, orderImage } from './summary'

const order = { price: 1000, total: 2, freight: 500, denomination: 300, integral_number: 200 }

// Goods are 2 × 1000 and freight 500, so 2500 less 300 and 200 leaves 2000. In the last row 1900 +
// 200 + 100 exceeds the goods, which stop at 0, and the freight of 500 stays due.
test.each([
  ['a plain order', { ...order, denomination: undefined, integral_number: undefined }, 2500],
  ['a coupon and points', order, 2000],
  ['an ordinary coupon never expands', { ...order, use_type: 1, expanded_amount: 800 }, 2000],
  ['an expanding coupon', { ...order, use_type: 2, expanded_amount: 800 }, 1500],
  ['a red packet', { ...order, red_number: 100 }, 1900],
  ['more reductions than goods', { ...order, denomination: 1900, red_number: 100 }, 500],
])('%s', (_name, given, due) => {
  expect(orderAmounts(given).due).toBe(due)
})

test('an order shows its specification, else its goods', () => {
  expect(orderImage({ sku_thumb: 'red.svg', GoodsBannerImgs: 'a.svg,b.svg' })).toBe('red.svg')
  expect(orderImage({ sku_thumb: '', GoodsBannerImgs: 'a.svg,b.svg' })).toBe('a.svg')
  expect(orderImage({})).toBe('')
})
