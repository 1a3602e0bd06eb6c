/*
 * Follows one shop's payment record from passed, back to a blank one, and to passed again. The
 * steps build on each other, so their order matters.
 */
import { afterAll, expect, test } from 'vitest'
import { testMall } from '../../asking'

const mall = testMall()
afterAll(() => mall.close())

test('a shop is paid under a number that only the provider gives, and nobody wipes it', async () => {
  const [owner, staff] = [await mall.as('owner01'), await mall.as('staff01')]
  const merchant = async () =>
    (await mall.ask('GET', '/api/wx_shop/getWxShopList', { shop_id: 301, status: 1 })).data.list
  expect(await merchant()).toEqual([{ ID: 3, shop_id: 301, status: 1, merchant_id: '1600000301' }])

  const { ID } = mall.store.payApplications.create({
    shop_id: 301,
    out_request_no: 'chengyu_owner01',
    name: '果然鲜生',
    progress: { applyment_state: 'CHECKING' },
  })
  const bind = (asking: typeof owner, path: string) =>
    asking('GET', `/api/wx_shop/${path}`, { wx_pay_apply_id: ID, task_apply_id: 'chengyu_owner01' })
  expect((await bind(staff, 'createWxShop')).msg).toBe('无权限')
  // Record 3 already has status 1, so even its owner cannot bind it anew.
  expect((await bind(owner, 'updateWxShop')).msg).toBe('您已经通过审核,无需再次提交')

  // Takes the record back to an unpassed state without a number, which lets the next binding
  // through.
  const binding = mall.store.wxShops.update(3, { status: 0, merchant_id: '' })!
  expect((await bind(owner, 'createWxShop')).code).toBe(0)
  expect(mall.store.wxShops.all().filter(({ shop_id }) => shop_id === 301)).toEqual([binding])
  expect(await merchant()).toEqual([])

  const pass = () => owner('PUT', '/api/wx_shop/updateStatus', { shop_id: 301, status: 1 })
  // While the application is at CHECKING, the owner cannot claim status 1.
  expect((await pass()).msg).toBe('状态与微信支付不符')
  mall.store.payApplications.update(ID, { progress: { applyment_state: 'FINISH' } })
  expect((await pass()).code).toBe(0)
  // The number is made from the shop's id: 301 is padded to 00301 and put after 16100.
  expect(await merchant()).toEqual([{ ID: 3, shop_id: 301, status: 1, merchant_id: '1610000301' }])
})
