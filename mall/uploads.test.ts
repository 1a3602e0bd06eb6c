import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Credentials, signUpload } from '../src/common/uploadPolicy'
import { createMall } from './server'

const app = createMall()
let address = ''
beforeAll(async () => void (address = await app.listen({ port: 0 })))
afterAll(() => app.close())

async function post(key: string, changed: Record<string, string> = {}, signedAt = Date.now(), cookie = '') {
  const reply = await fetch(`${address}/api/ci/ci`, { method: 'POST' })
  const { Credentials } = (await reply.json()) as { Credentials: Credentials }
  const signed = signUpload(Credentials, key, signedAt)
  const form = new FormData()
  const fields = {
    key,
    policy: signed.policy,
    'q-ak': signed.qAk,
    'q-key-time': signed.qKeyTime,
    'q-signature': signed.qSignature,
    'x-cos-security-token': signed.securityToken,
    ...changed,
  }
  for (const [name, value] of Object.entries(fields)) form.append(name, value)
  form.append('file', new Blob(['橙子']), 'a.png')
  return fetch(`${address}/uploads`, { method: 'POST', body: form, headers: { cookie } })
}

test('a signed file is stored and served back', async () => {
  expect((await post('img/橙 1.png')).status).toBe(200)
  const stored = await fetch(`${address}/uploads/img/橙 1.png`)
  expect(await stored.text()).toBe('橙子')
  expect(stored.headers.get('content-type')).toBe('image/png')
})

test('phones whose clock is some minutes off can store their photos', async () => {
  const answers = [-8, 8].map(minutes => post(`img/${minutes}.png`, {}, Date.now() + minutes * 60_000))
  expect((await Promise.all(answers)).map(({ status }) => status)).toEqual([200, 200])
})

test.each([
  ['another key than the signed one', () => post('img/a.png', { key: 'img/b.png' })],
  ['a wrong signature', () => post('img/a.png', { 'q-signature': '0'.repeat(40) })],
  ['a policy past its time', () => post('img/a.png', {}, Date.now() - 901_000)],
  ['a policy whose time is far ahead', () => post('img/a.png', {}, Date.now() + 3_600_000)],
  ['a key that leaves the folder', () => post('../../a.png')],
  ['a name that no disk takes', () => post(`img/${'a'.repeat(300)}.png`)],
  ['a folder below a file', async () => (await post('img/file'), post('img/file/a.png'))],
])('refuses %s', async (_what, send) => {
  expect((await send()).status).toBe(403)
})

test('a stored file is never replaced by another', async () => {
  const sent = await Promise.all([post('img/one.png'), post('img/one.png')])
  expect(sent.map(({ status }) => status).sort()).toEqual([200, 403])
  expect((await fetch(`${address}/uploads/img/one.png`)).status).toBe(200)
})

test('identity cards and proofs are accepted with pictures that their owner has stored', async () => {
  const signIn = async (username: string) => {
    const body = JSON.stringify({ username, password: 'orange123' })
    const reply = await fetch(`${address}/api/shopuser/loginForUsernameOrMobile`, { method: 'POST', body })
    const { data } = await reply.json()
    const headers = { 'x-token': data.token, 'x-user-id': String(data.reshopuser.ID) }
    return { headers, cookie: reply.headers.get('set-cookie')!.split(';')[0] }
  }
  const [own, other] = [await signIn('buyer01'), await signIn('buyer02')]
  await post('img/card.png', {}, Date.now(), own.cookie)
  const verify = async (headers: Record<string, string>, imgurl: string) => {
    const body = JSON.stringify({ cardID: '11010519491231002X', imgurl })
    return (await fetch(`${address}/api/identity/verify`, { method: 'POST', body, headers })).json()
  }
  const card = `${address}/uploads/img/card.png`
  expect((await verify(other.headers, card)).code).not.toBe(0)
  expect((await verify(own.headers, 'https://elsewhere.example/card.png')).code).not.toBe(0)
  expect((await verify(own.headers, card)).code).toBe(0)

  const prove = async (user_id: number, headers: Record<string, string>) => {
    const photos = { veteran_prove: card, id_card_front: card, id_card_verso: card }
    const body = JSON.stringify({ user_id, audit_type: 1, ...photos })
    const url = `${address}/api/veteran_or_disabled/createVeteranOrDisabled`
    return (await fetch(url, { method: 'POST', body, headers })).json()
  }
  expect((await prove(6, other.headers)).msg).toBe('请上传自己的证件照片')
  expect((await prove(5, own.headers)).code).toBe(0)

  const reply = await fetch(`${address}/api/shopuser/findShopUser?ID=5`, { headers: own.headers })
  expect((await reply.json()).data.reshopuser.identifiedAt).toMatch(/^\d{4}-/)
})

test('an uploaded page is handed out as a file', async () => {
  await post('msg/file/page.html')
  const stored = await fetch(`${address}/uploads/msg/file/page.html`)
  expect(stored.headers.get('content-disposition')).toBe('attachment')
  expect(stored.headers.get('x-content-type-options')).toBe('nosniff')
})
