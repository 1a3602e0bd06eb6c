/*
 * Pins down which fields a notice carries when its order is sparse or absent.
 */
import { expect, test } from 'vitest'
import { returnBaseNoticeFromOrder } from './notice'

test('a notice names every default and leaves out what the order lacks', () => {
  const order = { ID: 8, status: 2, total: 0, freight: 0, dispatch_id: null, address: '橙屿路 1 号' }
  // Strict equality also rejects keys holding undefined; total 0 becomes 1, freight 0 stays.
  expect(returnBaseNoticeFromOrder(order)).toStrictEqual({
    orderId: 8,
    orderStatus: 2,
    GoodsName: '',
    SkuName: '',
    total: 1,
    message: '',
    freight: 0,
  })
  expect(returnBaseNoticeFromOrder()).toEqual({})
})
