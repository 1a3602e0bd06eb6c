import { afterAll, expect, test } from 'vitest'
import { testMall } from '../../asking'

const mall = testMall()
afterAll(() => mall.close())

const signIn = async (username: string): Promise<string> =>
  (await mall.ask('POST', '/api/user/shopLogin', { username, password: 'orange123' })).data.token

async function register(changed = {}) {
  const phone = '13912340002'
  const { data: smsCodeId } = await mall.ask('POST', '/api/verify_code/getMessageCode', { mobile: phone })
  const account = { userName: 'newshop', nickName: '新店', passWord: 'orange123' }
  return mall.ask('POST', '/api/user/shopRegister', {
    phone,
    smsCodeId,
    smsCode: '123456',
    ...account,
    ...changed,
  })
}

test.each([
  [{ smsCode: '000000' }, '验证码错误'],
  [{ phone: '13912340003' }, '验证码错误'],
  [{ userName: 'owner01' }, '该账号已被注册'],
  [{ phone: '13700000001' }, '该手机号已被注册'],
  [{ nickName: '果然鲜生' }, '店铺名字已被使用'],
  [{ nickName: {} }, '参数格式不正确'],
])('nobody registers with %o', async (changed, msg) => expect((await register(changed)).msg).toBe(msg))

test('nobody reads an SMS code by its id', async () => {
  const { data: ID } = await mall.ask('POST', '/api/verify_code/getMessageCode', { mobile: '13912340002' })
  expect((await mall.ask('GET', '/api/verify_code/findVerify_code', { ID })).data).toEqual({
    reverify_code: { ID },
  })
})

test('an applicant changes their own shop alone, and only until it is open', async () => {
  const { data } = await register()
  const hand = (ID: number, token: string) =>
    mall.ask('PUT', '/api/shop/updateShop', { ID, name: '新店', store_type: 2 }, { 'x-token': token })
  expect((await hand(303, data.token)).msg).toBe('只能操作自己的数据')
  expect((await hand(data.user.ShopID, data.token)).msg).toBe('请上传证件照片')
  expect((await hand(302, await signIn('owner02'))).msg).toBe('申请已超时，请重新登录商家账号后继续')

  const refused = await signIn('owner03')
  mall.store.shops.update(303, { audit_status: 3 })
  expect((await hand(303, refused)).msg).toBe('店铺已通过审核')
})

test('the token of an application signs nobody in, and opens the reason of its own refusal alone', async () => {
  mall.store.shops.update(303, { audit_status: 4 })
  const headers = { 'x-token': await signIn('owner03'), 'x-user-id': '7' }
  const profile = await mall.ask('GET', '/api/user/findUserById', { ID: '7' }, headers)
  expect(profile.data).toEqual({ reload: true })

  const reasonOf = async (ID: number, asking = {}) =>
    (await mall.ask('GET', '/api/shop/findShop', { ID }, asking)).data.reshop.reason
  expect(await reasonOf(303, headers)).toContain('营业执照')
  expect([await reasonOf(303), await reasonOf(302, headers)]).toEqual([undefined, undefined])
})
