/*
 * Drives the routes for supply applications through real requests to a mall of its own: a buyer
 * asks, the shop's owner answers, and a refused buyer may ask again. Both tests share that one
 * mall, so what the first changes is still there for the second.
 */
import { afterAll, expect, test } from 'vitest'
import { testMall } from '../../asking'

const mall = testMall()
afterAll(() => mall.close())

const url = '/api/apply_store/updateApplyStore'

test('only the owner of the shop answers who wants to supply it, and only once', async () => {
  // An owner whose shop waits for approval gets no token, so this precedes the sign-ins.
  mall.store.shops.update(303, { audit_status: 3 })
  const [owner, other, staff, buyer] = await Promise.all(
    ['owner01', 'owner03', 'staff01', 'buyer01'].map(mall.as),
  )
  // The sent status '2' must not count: the record starts as '1', asked.
  const made = await buyer('POST', '/api/apply_store/createApplyStore', { ShopID: 301, status: '2' })
  const { ID } = made.data
  const application = mall.store.supplyApplications.find(ID)!
  expect(application).toMatchObject({ user_id: buyer.id, status: '1' })

  for (const asking of [buyer, other, staff]) {
    expect((await asking('PUT', url, { ID, status: '2' })).code).toBe(7)
    expect(
      (await asking('GET', '/api/order/getSupplierOrderCount', { supplier_id: 7, ShopID: 301 })).code,
    ).toBe(7)
  }
  await owner('PUT', url, { ID, status: '3', reason: '暂时不缺' })
  // Once answered, an application is closed to the owner until the buyer sets it back to '1'.
  expect((await owner('PUT', url, { ID, status: '2' })).code).toBe(7)
  expect((await buyer('PUT', url, { ID, status: '1' })).code).toBe(0)
  expect((await owner('PUT', url, { ID, status: '2' })).code).toBe(0)
  expect(application).toMatchObject({ status: '2', user_id: buyer.id })
})

test('shops that take no suppliers are neither offered nor asked', async () => {
  const buyer = await mall.as('buyer02')
  const { data } = await buyer('GET', '/api/apply_store/getUserNoApplyList', {})
  expect(data.list.map(({ ID }: { ID: number }) => ID)).not.toContain(306)
  expect((await buyer('POST', '/api/apply_store/createApplyStore', { ShopID: 306 })).code).toBe(7)
})
