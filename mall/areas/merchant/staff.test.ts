import type { FastifyRequest } from 'fastify'
import { afterAll, expect, test } from 'vitest'
import { testMall } from '../../asking'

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

test('whom an owner hires signs in at once; a new password or the end of the work ends that', async () => {
  const [owner, stranger] = [await mall.as('owner01'), await mall.as('buyer01')]
  const member = {
    username: 'staff09',
    password: 'orange123',
    nickname: '新来的',
    real_name: '许新',
    mobile: '13600000009',
    sex: 1,
    role: '1,2',
  }
  const hire = (asking: typeof owner, changed = {}) =>
    asking('POST', '/api/shop_assistant/createShop_assistant', { ...member, ...changed, shop_id: 305 })
  expect((await hire(stranger)).code).toBe(7)
  expect((await hire(owner, { role: '7' })).msg).toBe('请选择店员权限')
  expect((await hire(owner, { username: 'staff01' })).msg).toBe('该账号已被注册')
  const { id: ID } = (await hire(owner)).data
  expect(mall.store.assistants.find(ID)).toMatchObject({ shop_id: 301, role: '1,2' })

  const found = { code: 0, data: { reshop_goods: { real_name: '许新', mobile: '13600000009' } } }
  const find = (asking: typeof owner) => asking('GET', '/api/shop_assistant/findShop_assistant', { ID })
  expect(await find(owner)).toMatchObject(found)
  expect(await find(stranger)).not.toMatchObject(found)

  const hired = await mall.as('staff09')
  const change = (changed: object) =>
    owner('PUT', '/api/shop_assistant/updateShop_assistant', { ...member, ...changed, ID })
  await change({ username: 'other', role: '3' })
  expect((await find(hired)).data.reshop_goods).toMatchObject({ username: 'staff09', role: '3' })
  await change({ password: 'orange456' })
  expect((await find(hired)).data).toEqual({ reload: true })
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
