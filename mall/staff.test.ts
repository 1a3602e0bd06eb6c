import type { FastifyRequest } from 'fastify'
import { afterAll, expect, test } from 'vitest'
import { testMall } from './asking'

const mall = testMall()
afterAll(() => mall.close())

test('an owner sees and removes the staff of their own shop alone, staff see nobody', async () => {
  mall.store.shops.update(303, { audit_status: 3 })
  const [owner, other, staff] = [await mall.as('owner01'), await mall.as('owner03'), await mall.as('staff01')]
  const names = async (asking: typeof owner, filter = {}) => {
    const { data } = await asking('GET', '/api/shop_assistant/getShop_assistantList', filter)
    return (data as { list?: { username: string }[] }).list?.map(({ username }) => username)
  }
  expect(await names(owner)).toEqual(['staff01', 'staff02'])
  expect(await names(owner, { role: '4', roleCompatible: true })).toEqual(['staff01'])
  expect(await names(owner, { sex: 1, notAllSex: true, keyword: '小周' })).toEqual(['staff02'])
  expect(await names(other, { shop_id: 301 })).toEqual([])
  expect(await names(staff)).toBeUndefined()

  const remove = async (asking: typeof owner) =>
    (await asking('DELETE', '/api/shop_assistant/deleteShop_assistant', { ID: 6 })).code
  expect([await remove(other), await remove(staff), await remove(owner)]).toEqual([7, 7, 0])
  expect(await names(owner)).toEqual(['staff01'])
})

test('who is dismissed hears nothing more', async () => {
  const { headers } = await mall.inject({
    method: 'POST',
    url: '/api/shop_assistant/login',
    payload: { username: 'staff01', password: 'orange123' },
  })
  const request = { headers: { cookie: String(headers['set-cookie']) } } as FastifyRequest
  expect(mall.sessions.ofCookie(request)).toBeDefined()
  const owner = await mall.as('owner01')
  await owner('DELETE', '/api/shop_assistant/deleteShop_assistant', { ID: 5 })
  expect(mall.sessions.ofCookie(request)).toBeUndefined()
})
