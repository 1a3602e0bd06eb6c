/*
 * Loads an item with stored commissions at a changed price, stores it again, and compares what was
 * sent. The mocks read `price` when called, so each case sets it before `loadOffer`, and `sent`
 * keeps the last query of each path.
 */
import { expect, test, vi } from 'vitest'
import { loadOffer, storeOffer } from './offers'
import { useParts } from './useParts'

let price = 0
const sent: Record<string, object> = {}
const stored = { ID: 3, sku_id: 70, sale_price: 10_000, first_proportion: 2000, second_proportion: 397 }

vi.mock('@/features/goods/skus', () => ({ findSkus: async () => [{ ID: 70, skuName: '小盒', price }] }))
vi.mock('@/common/market', () => ({
  askPoints: async () => ({ ok: true, data: {} }),
  askMarket: async (path: string, query: object) => {
    sent[path] = query
    return { ok: true, data: { list: [stored] } }
  },
}))

// The stored 2000 + 397 make 2397. At 8000 the limit is 2067, so the first level keeps 2000 and
// the second gets 67; at 1000 it is 258, all for the first. Changed amounts turn status 1 into 0.
test.each([
  ['the price is as it was', 10_000, 2000, 397, 1],
  ['the second level gives way first', 8000, 2000, 67, 0],
  ['the price has fallen far', 1000, 258, 0, 0],
])('stored commissions fit the price that goes with them: %s', async (_, now, first, second, status) => {
  price = now
  const goods = { ID: 7, name: '蓝莓', marketPrice: price }
  const offer = await loadOffer({ goods, shop: 301, binding: { ID: 1, status: 1 } })
  await storeOffer(useParts(), offer!, { ID: 1, version_id: 1, shop_id: 301 })
  expect(sent).toMatchObject({
    updatachaingoods: { status },
    insertchainsku: { sale_price: price, first_proportion: first, second_proportion: second },
  })
})
