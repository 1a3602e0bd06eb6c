/*
 * Checks the rules of the whole mall from outside, by requests to a server in memory: who may sign
 * in, read and write, and what repeated, forged or malformed requests lead to. Tests sign in
 * through the same routes as clients and pass the session headers on. Where an answer doesn't show
 * enough, they read or change the tables directly. A new mall is opened before each test, so
 * changes to the seeded records don't reach the next one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openMall } from './open'
import { createMall } from './server'

let app: ReturnType<typeof createMall>
let mall: ReturnType<typeof openMall>
// The inner assignment runs first, so `mall` is the very one that the server works on, and a
// change to its tables shows in the answers.
beforeEach(() => void (app = createMall({ mall: (mall = openMall()) })))
afterEach(async () => {
  // Stands here rather than in the tests, so that the real clock returns even after a failed
  // expectation.
  vi.useRealTimers()
  await app.close()
})

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE'

async function ask(method: Method, url: string, payload?: object | string, headers = {}) {
  const reply = await app.inject({ method, url, payload, headers })
  return reply.json()
}

/**
 * `path` comes without "/api". The session is a pair of headers to pass to `ask`; the id alone
 * doesn't tell a buyer from an owner or a clerk.
 */
async function signIn(path: string, username: string) {
  const { data } = await ask('POST', `/api${path}`, { username, password: 'orange123' })
  return { 'x-token': data.token, 'x-user-id': String((data.reshopuser ?? data.user).ID) }
}
const buyer = () => signIn('/shopuser/loginForUsernameOrMobile', 'buyer01')

test('a session ends after its week', async () => {
  const session = await buyer()
  const profile = () => ask('GET', '/api/shopuser/findShopUser?ID=5', undefined, session)
  expect((await profile()).data.reshopuser).toMatchObject({ username: 'buyer01', email: expect.any(String) })

  // Only `Date` is faked, because requests still need working timers to finish. Eight days are one
  // more than a session lasts.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 8 * 24 * 3600 * 1000 })
  expect(await profile()).toEqual({ code: 7, msg: 'Token is expired', data: { reload: true } })
})

test('what comes again under its key is done once, and whoever it let in is in', async () => {
  const { data: smsCodeId } = await ask('POST', '/api/verify_code/getMessageCode', { mobile: '13911112222' })
  // A guest's key shorter than 32 characters is ignored, hence the 32 letters. The key travels in
  // the query and the fields in the body; the server reads both as one record.
  const url = `/api/shopuser/loginOrRegister?request_key=${'a'.repeat(32)}`
  const payload = { phone: '13911112222', smsCodeId, smsCode: '123456' }
  // Uses `inject` itself, because `ask` returns the body alone and the headers are compared below.
  const enter = () => app.inject({ method: 'POST', url, payload })
  // The second comes while the first is still being done.
  const [first, again, later] = [...(await Promise.all([enter(), enter()])), await enter()]
  expect(first.json()).toMatchObject({ code: 0, data: { isNewUserFromLoginOrReg: true } })
  expect(first.headers['x-request-key-paths']).toContain('/api')
  // The code works only once, so handling the request again would give a refusal. Equal answers
  // and cookies show that the stored answer was sent.
  for (const reply of [again, later]) {
    expect(reply.json()).toEqual(first.json())
    expect(reply.headers['set-cookie']).toBe(first.headers['set-cookie'])
  }
  // What was refused may be allowed by now.
  const wrong = { ...payload, smsCode: '000000' }
  // A new key, as the old one would bring back the stored success.
  const other = url.replaceAll('a'.repeat(32), 'b'.repeat(32))
  expect((await ask('POST', other, wrong)).code).toBe(7)
  // The first code was spent on signing in, so the same key needs a fresh one to succeed.
  const { data: next } = await ask('POST', '/api/verify_code/getMessageCode', { mobile: '13911112222' })
  expect((await ask('POST', other, { ...payload, smsCodeId: next })).code).toBe(0)
})

test('an invitation counts a friend once, and only if it came with their registration', async () => {
  const invite = (session: Awaited<ReturnType<typeof buyer>>, share_id = 5) =>
    ask(
      'POST',
      '/market/user/createinvite',
      { user_id: session['x-user-id'], shop_id: 301, share_id },
      session,
    )
  // With `parent_id` left at 0 the registration names no inviter.
  async function register(mobile: string, parent_id = 0) {
    const { data: smsCodeId } = await ask('POST', '/api/verify_code/getMessageCode', { mobile })
    const fields = { username: `u${mobile}`, password: 'orange123', mobile, smsCodeId, smsCode: '123456' }
    const { data } = await ask('POST', '/api/shopuser/register', { ...fields, parent_id })
    return { 'x-token': data.token, 'x-user-id': String(data.reshopuser.ID) }
  }
  const inviter = await buyer()
  // Paths under /market answer with `Data` and `ErrorCode`, those under /api with `data` and
  // `code`.
  const count = async () =>
    (await ask('GET', '/market/user/getuserinvitecount?user_id=5', undefined, inviter)).Data.total
  expect(await count()).toBe(1)

  const friend = await register('13911110001')
  await invite(friend)
  // The repeat adds nothing: with the one seeded friend, this one and the next make 3.
  await invite(friend)
  await invite(await register('13911110002', 5))
  expect(await count()).toBe(3)

  // An account that was there before the invitation doesn't count.
  await invite(await signIn('/shopuser/loginForUsernameOrMobile', 'supplier01'))
  const uninvited = await register('13911110003')
  // This request between registering and inviting is all that sets this person apart from the
  // first friend, who was counted.
  await ask('POST', '/mq/user/syncPartUserInfoByID', { user_type: 1, uid: uninvited['x-user-id'] }, uninvited)
  await invite(uninvited)
  const anothersFriend = await register('13911110004')
  // User 6 invited this friend first, so the later invitation from 5 leaves the count at 3.
  await invite(anothersFriend, 6)
  await invite(anothersFriend)
  expect(await count()).toBe(3)
})

test('a closed account lets nobody in', async () => {
  const session = await buyer()
  const close = { ID: 5, opt: 12 }
  const path = '/api/shopuser/updateShopUserSpecificField'
  // The owner's session is refused although the request names the buyer's own ID.
  expect((await ask('PUT', path, close, await signIn('/user/shopLogin', 'owner01'))).code).not.toBe(0)
  expect((await ask('PUT', path, close, session)).code).toBe(0)
  // The session opened before the closing ends with it: the client is told to sign in again.
  expect(await ask('GET', '/api/shopuser/findShopUser?ID=5', undefined, session)).toMatchObject({
    data: { reload: true },
  })

  const refused = { code: 7, msg: '该账号已注销，无法登录' }
  const proof = { username: 'buyer01', password: 'orange123' }
  expect(await ask('POST', '/api/shopuser/loginForUsernameOrMobile', proof)).toMatchObject(refused)
  // The number is read from the store to try the second way in. A code sent to it must neither
  // open the closed account nor register a new one.
  const { mobile } = mall.people.byAccount(1, 'buyer01')!
  const { data: smsCodeId } = await ask('POST', '/api/verify_code/getMessageCode', { mobile })
  const code = { phone: mobile, smsCodeId, smsCode: '123456' }
  expect(await ask('POST', '/api/shopuser/loginOrRegister', code)).toMatchObject(refused)
})

test('a code proves its own number, once, for five minutes', async () => {
  const send = async () =>
    (await ask('POST', '/api/verify_code/getMessageCode', { mobile: '13911112222' })).data
  const enter = (smsCodeId: number, phone = '13911112222') =>
    // Sent as the client does: JSON text that calls itself a form.
    ask('POST', '/api/shopuser/loginOrRegister', JSON.stringify({ phone, smsCodeId, smsCode: '123456' }), {
      'content-type': 'application/x-www-form-urlencoded',
    })

  const id = await send()
  // A try with another number fails but doesn't use up the code, so the next line still succeeds
  // with the right one.
  expect((await enter(id, '13800000001')).code).not.toBe(0)
  expect((await enter(id)).data.isNewUserFromLoginOrReg).toBe(true)
  expect((await enter(id)).code).not.toBe(0)

  const late = await send()
  // 301 seconds is one second past the five minutes. The code is sent before the clock moves, so
  // its age is what gets it refused.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 301_000 })
  expect((await enter(late)).code).not.toBe(0)
})

test('one id, three people: nobody changes the record of another', async () => {
  // A buyer, an owner and a clerk all have id 5 in their own tables, so a check of `uid` alone
  // would let the first two strangers through.
  const change = { uid: 5, password: 'orange123', newPassword: 'apple^123', opt: 5 }
  const put = async (session: object) =>
    (await ask('PUT', '/api/shopuser/updateShopUserPassword', change, session)).code

  expect(await put(await signIn('/user/shopLogin', 'owner01'))).not.toBe(0)
  expect(await put(await signIn('/shop_assistant/login', 'staff01'))).not.toBe(0)
  expect(await put(await signIn('/shopuser/loginForUsernameOrMobile', 'buyer02'))).not.toBe(0)
  // Comes last because it really changes the password with which `buyer` signs in.
  expect(await put(await buyer())).toBe(0)
})

test('a change of a profile writes its one field, to the asker alone', async () => {
  const session = await buyer()
  const path = '/api/shopuser/updateShopUserSpecificField'
  // A copy, because the stored row may itself be changed by the update and would then be compared
  // with itself.
  const before = { ...mall.store.buyers.find(5)! }
  const forged = {
    mobile: '13911110000',
    shop_id: 1,
    parent_id: 6,
    wx_openid: 'x',
    identifiedAt: '2026-01-01',
  }
  // The client may send the whole record; `opt` names the one field to write, here 1 for the
  // nickname. The forged fields travel along and must be dropped without a refusal.
  const change = { ...before, ...forged, opt: 1, nickname: '橙子' }
  expect((await ask('PUT', path, { ...change, ID: 6 }, session)).code).not.toBe(0)
  expect((await ask('PUT', path, change, session)).code).toBe(0)
  // Compares the whole row, so that any other field written by mistake shows.
  expect(mall.store.buyers.find(5)).toEqual({ ...before, nickname: '橙子' })
})

test('a change of a shop writes its one field, for its owner alone', async () => {
  const session = await signIn('/user/shopLogin', 'owner01')
  const put = async (record: object, asking = session) =>
    (await ask('PUT', '/api/shop/updateShopSpecificUpd', record, asking)).code
  const before = { ...mall.store.shops.find(301)! }
  const forged = { audit_status: 4, store_type: 6, usernames: 'owner02', mobile: '13911110000' }
  // Here `opt` 7 stands for the name. The forged approval status and owner must not get through
  // beside it.
  const change = { ...before, ...forged, uid: 301, opt: 7, name: '橙园' }
  expect(await put({ ...change, ID: 302 })).not.toBe(0)
  // Working for the shop isn't enough: a clerk of it is refused like a stranger.
  expect(await put(change, await signIn('/shop_assistant/login', 'staff01'))).not.toBe(0)
  expect(await put(change)).toBe(0)
  expect(mall.store.shops.find(301)).toEqual({ ...before, name: '橙园' })
})

test.each([
  ['GET', '/market/user/getUserStatistics?user_id=5'],
  ['GET', '/market/user/getChainUserSumCashBack?user_id=5'],
  ['GET', '/api/veteran_or_disabled/getVeteranOrDisabledByUserID?user_id=5'],
  ['POST', '/api/veteran_or_disabled/createVeteranOrDisabled?user_id=5&audit_type=1'],
  ['POST', '/api/shop_apply_supplier/createShopApplySupplier?shop_id=301'],
] as const)('%s %s is refused to others', async (method, url) => {
  // Each address names user 5 or shop 301, while the session belongs to another buyer.
  const other = await signIn('/shopuser/loginForUsernameOrMobile', 'buyer02')
  const { code, ErrorCode } = await ask(method, url, undefined, other)
  // The two families of paths name their result differently; whichever is there must be 7.
  expect(code ?? ErrorCode).toBe(7)
})

test('an owner is let in once the operator has approved the shop', async () => {
  const enter = async () =>
    (await ask('POST', '/api/user/shopLogin', { username: 'owner02', password: 'orange123' })).data
  // The password is right, so the owner learns how the shop stands, but the empty token opens no
  // session.
  expect(await enter()).toMatchObject({ user: { audit_status: 1 }, token: '' })

  const decision = { ID: 302, audit_status: 3 }
  // The origin matches the host, as when the operator's own page sends the form.
  const desk = { origin: 'http://localhost:80', host: 'localhost:80' }
  await app.inject({ method: 'POST', url: '/operator/shop', payload: decision, headers: desk })
  expect(await enter()).toMatchObject({ user: { audit_status: 3 }, token: expect.stringMatching(/./) })
})

test('gifts and coupons count new buyers alone, and once', async () => {
  const session = await buyer()
  const take = () => ask('POST', '/market/user/createNewUserOrder?userID=5&integral_id=1', undefined, session)
  const help = () => ask('PUT', '/market/user/updateNewUserHelp?coupon_id=6&user_id=6', undefined, session)
  // The seeded buyer registered too long ago to count as new, so both are refused at first.
  expect([(await take()).ErrorCode, (await help()).ErrorCode]).toEqual([7, 7])

  // Registering is moved to the present moment; nothing else about the buyer changes before the
  // same requests succeed.
  mall.store.buyers.update(5, { CreatedAt: new Date().toISOString() })
  expect((await help()).ErrorCode).toBe(0)
  expect(await take()).toMatchObject({ ErrorCode: 0, Data: { id: expect.any(Number) } })
  expect((await take()).ErrorCode).not.toBe(0)
})

test('a brand leads to all its goods, and the same address sent twice is one', async () => {
  const { Data } = await ask(
    'GET',
    `/market/user/getShopGoodSearchBrandList?Name=${encodeURIComponent('果')}`,
  )
  const { brand, goods_cateGoryID } = Data.list.find(({ brand }: { brand: string }) => brand === '山野田园')
  const query = new URLSearchParams({ name: '果', Brand: brand, status: '2', isOnSale: 'true' })
  // A brand may come without a category; then the search goes by name and brand only.
  if (goods_cateGoryID) query.set('GoodsCateGoryID', goods_cateGoryID)
  expect((await ask('GET', `/api/shop_goods/getShop_goodsList?${query}`)).data.total).toBe(2)

  const session = await buyer()
  const address = { name: '小满', mobile: '13800000001', area_code: '330106', address: '南山路1号' }
  const add = async () => (await ask('POST', '/api/cloud_address/add', address, session)).data._id
  // The second call must find the address already kept and return its id instead of adding a copy.
  expect(await add()).toBe(await add())
})

test('goods come filtered, sorted and in pages that fit together', async () => {
  const page = async (number: number) => {
    const query = `page=${number}&pageSize=10&status=2&MaxPrice=5000&order_field=market_price&order_desc_sort=true`
    return (await ask('GET', `/api/shop_goods/getShop_goodsList?${query}`)).data
  }
  const [first, second] = [await page(1), await page(2)]
  const prices = [...first.list, ...second.list].map(goods => goods.marketPrice)
  expect(prices).toHaveLength(20)
  expect(prices[0]).toBeLessThanOrEqual(5000)
  // `sort` works in place, so it gets a copy; otherwise the list would be compared with itself.
  expect(prices).toEqual([...prices].sort((a, b) => b - a))
  // Twenty different IDs show that no item stands on both pages, even where prices are equal.
  expect(new Set([...first.list, ...second.list].map(goods => goods.ID)).size).toBe(20)

  const last = await page(Math.ceil(first.total / 10))
  // With a total of 23 the third page holds 23 % 10 = 3. With 30 the remainder is 0 and the last
  // page is full, hence `|| 10`.
  expect(last.list).toHaveLength(first.total % 10 || 10)
})

test('a shop finds by its name what nobody can buy yet', async () => {
  const { goods } = mall.store
  const { ID } = goods.all()[0]
  goods.update(ID, { name: '未上市的枇杷', isOnSale: false })
  // The query doesn't ask for `isOnSale`, so the shop also finds what it has taken off sale.
  const query = new URLSearchParams({ name: '枇杷', ShopID: '301' })
  const { list } = (await ask('GET', `/api/shop_goods/getShop_goodsList?${query}`)).data
  expect(list.map((item: { ID: number }) => item.ID)).toEqual([ID])
})

test('a word that is no name in a shop may be a category there, whatever other shops sell', async () => {
  const query = new URLSearchParams({ name: '日常保洁', ShopID: '301' })
  expect((await ask('GET', `/api/shop_goods/getShop_goodsList?${query}`)).data.total).toBe(1)
})

test('a record is written and read by its owner alone, in the fields that are theirs to write', async () => {
  const [own, other] = [await buyer(), await signIn('/shopuser/loginForUsernameOrMobile', 'buyer02')]
  // This owner has the same id as the buyer, so only the kind of user tells them apart.
  const sameId = await signIn('/user/shopLogin', 'owner01')
  const path = (name: string) => `/api/address/${name}Shop_Address`
  const needed = { name: '小满', address_mobile: '13800000001', address: '南山路1号' }
  // Three things are off on purpose: `uid` names somebody else, `formattedaddress` isn't in the
  // record's own case, and `isDefault` is text. The record must get the asker's id, the proper
  // field name and a real boolean.
  const written = { ...needed, uid: 6, formattedaddress: '浙江省 杭州市 西湖区', isDefault: 'true' }
  const { id: ID } = (await ask('POST', path('create'), written, own)).data
  const find = async () => (await ask('GET', `${path('find')}?ID=${ID}`, undefined, own)).data.readdress
  expect(await find()).toMatchObject({ uid: 5, formattedAddress: written.formattedaddress, isDefault: true })

  // The empty record stands for a guest, who sends no session headers.
  for (const stranger of [other, sameId, {}]) {
    expect((await ask('GET', `${path('find')}?ID=${ID}`, undefined, stranger)).code).not.toBe(0)
    expect((await ask('PUT', path('update'), { ID, name: '别人' }, stranger)).code).not.toBe(0)
    expect((await ask('DELETE', path('delete'), { ID }, stranger)).code).not.toBe(0)
  }
  expect((await ask('POST', path('create'), written, sameId)).code).not.toBe(0)

  // Only `alias` may change: `uid` isn't the caller's to write, and the name, which isn't sent,
  // must stay.
  await ask('PUT', path('update'), { ID, uid: 6, alias: '家' }, own)
  expect(await find()).toMatchObject({ uid: 5, alias: '家', name: '小满' })
  await ask('DELETE', path('delete'), { ID }, own)
  expect(await find()).toBeUndefined()
})

test('an endpoint that does not exist says its name', async () => {
  // The query is left out of the name that the message gives.
  expect((await ask('POST', '/market/user/nothing?a=1')).ErrorMsg).toBe(
    '接口不存在：POST /market/user/nothing',
  )
})

test('a WeChat account is bound only to the user for whom WeChat has just confirmed it', async () => {
  const [own, other] = [await buyer(), await signIn('/shopuser/loginForUsernameOrMobile', 'buyer02')]
  const url = '/outside/wechat/authorize?redirect_uri=http://localhost/'
  const page = await app.inject({ url, headers: { host: 'localhost' } })
  // The page offers a link back with the code in it, which the test reads instead of clicking.
  const code = /code=(\w+)/.exec(page.body)![1]
  // The exchange is made in the buyer's session, which ties the confirmed account to this user.
  // Another user who sends the same `openid` is refused below.
  const { resp } = (await ask('POST', '/api/payment_form/wechatGetAccessToken', { code }, own)).data
  const bind = async (ID: number, session: object) => {
    const change = { ID, opt: 10, wx_openid: resp.openid, wxUnionid: 'stolen' }
    return (await ask('PUT', '/api/shopuser/updateShopUserSpecificField', change, session)).code
  }
  expect(await bind(6, other)).not.toBe(0)
  expect(await bind(5, own)).toBe(0)
  const { reshopuser } = (await ask('GET', '/api/shopuser/findShopUser?ID=5', undefined, own)).data
  // The `wxUnionid` in the request is ignored; the one that came with the confirmation is stored.
  expect(reshopuser).toMatchObject({ wx_openid: resp.openid, wxUnionid: resp.unionid })
})

test('staff see the messages that their recorded roles cover, whatever they claim', async () => {
  // Both clerks claim all roles in the query, yet their counts differ, so the counts must come
  // from the roles on record.
  const everyRole = 'isOrderEmp=1&isCustomEmp=1&isDispatchEmp=1'
  const count = async (name: string, id: number) => {
    const query = `userType=3&userId=${id}&userOrg=301&${everyRole}`
    const session = await signIn('/shop_assistant/login', name)
    return (await ask('GET', `/mq/user/sumUnreadNewCount?${query}`, undefined, session)).Data
  }
  expect(await count('staff01', 5)).toBe(6)
  expect(await count('staff02', 6)).toBe(2)
})

// Text is sent as it stands, to reach the server's own reading of bodies. In the last case
// `__proto__` is dropped while reading, and the list inside the list is then refused as a name.
test.each([
  ['broken JSON', '{"a":'],
  ['a list', '[{"ID":1}]'],
  ['5 MB', `{"name":"${'a'.repeat(5e6)}"}`],
  ['a record as a name', { name: { toString: null } }],
  ['a foreign prototype', '{"__proto__":{"name":"x"},"name":[[]]}'],
])('%s is refused as the fault of the caller', async (_what, payload) => {
  const reply = await ask('POST', '/api/address/createShop_Address', payload, await buyer())
  // The message must blame the request, so it may not hold the word for the server.
  expect(reply).toMatchObject({ code: 7, msg: expect.not.stringContaining('服务器') })
})

// Names like `constructor` and `toString` exist on every plain object, so a careless lookup would
// find a function where no picture or field is meant. The other addresses try odd numbers, a huge
// page size and ids that aren't numbers.
test.each([
  '/pictures/goods/constructor-1.svg',
  '/pictures/tab/toString-on.svg',
  '/pictures/qr/valueOf.svg',
  '/pictures/avatar/face--1.svg',
  '/pictures/goods/apple-1.5.svg',
  '/api/shop_goods/getShop_goodsList?order_field=constructor&page=-1&pageSize=1e308',
  '/api/shop_goods/getShop_goodsList?ids=%00,NaN,__proto__',
])('%s does no harm', async url => {
  const reply = await app.inject(url)
  expect(reply.statusCode).toBeLessThan(500)
  // The body is checked as well as the status, because the mall tells the outcome of a request in
  // its body.
  expect(reply.body).not.toContain('开小差')
})

test('a follow has two sides, and nobody else sees or ends it', async () => {
  const [fan, stranger, owner, clerk] = await Promise.all([
    buyer(),
    signIn('/shopuser/loginForUsernameOrMobile', 'buyer02'),
    signIn('/user/shopLogin', 'owner01'),
    signIn('/shop_assistant/login', 'staff02'),
  ])
  const send = (path: string, pair: object, session: object) => ask('POST', `/mq/user/${path}`, pair, session)
  // Reads the same follows from both ends: the shops that the buyer follows and the fans of the
  // shop.
  const lists = async () => [
    (await ask('GET', '/mq/user/getFocusOrFansList?user_id=5', undefined, fan)).Data.total,
    (await ask('GET', '/mq/user/getFocusOrFansList?shop_id=301', undefined, owner)).Data.total,
  ]
  const pair = { user_id: 5, shop_id: 301 }
  expect(await lists()).toEqual([3, 3])
  // Neither another buyer, nor a clerk, nor a guest may end this follow or begin one in the
  // buyer's name.
  for (const session of [stranger, clerk, {}]) {
    expect((await send('updataCollect', pair, session)).ErrorCode).not.toBe(0)
    expect((await send('insertCollect', { ...pair, shop_id: 304 }, session)).ErrorCode).not.toBe(0)
  }
  const peek = await ask('GET', '/mq/user/getFocusOrFansList?user_id=5', undefined, stranger)
  expect(peek.ErrorCode).not.toBe(0)

  // The shop's side may end a follow too, and both lists lose one.
  await send('updataCollect', pair, owner)
  expect(await lists()).toEqual([2, 2])
  await send('insertCollect', pair, fan)
  // Following twice leaves a single follow, so the lists return to 3 and not 4.
  await send('insertCollect', pair, fan)
  expect(await lists()).toEqual([3, 3])
  expect((await send('findcollection', pair, fan)).Data).toEqual({ look: true })
})
