// @vitest-environment node
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Credentials, signUpload } from '../src/common/uploadPolicy'
import { createMall } from './server'

const app = createMall()
let address = ''
beforeAll(async () => void (address = await app.listen({ port: 0 })))
afterAll(() => app.close())

async function post(key: string, changed: Record<string, string> = {}, signedAt = Date.now()) {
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
  return fetch(`${address}/uploads`, { method: 'POST', body: form })
}

test('a signed file is stored and served back', async () => {
  expect((await post('img/橙 1.png')).status).toBe(200)
  const stored = await fetch(`${address}/uploads/img/橙 1.png`)
  expect(await stored.text()).toBe('橙子')
  expect(stored.headers.get('content-type')).toBe('image/png')
})

test.each([
  ['another key than the signed one', () => post('img/a.png', { key: 'img/b.png' })],
  ['a wrong signature', () => post('img/a.png', { 'q-signature': '0'.repeat(40) })],
  ['a policy past its time', () => post('img/a.png', {}, Date.now() - 901_000)],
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

test('an uploaded page is handed out as a file', async () => {
  await post('msg/file/page.html')
  const stored = await fetch(`${address}/uploads/msg/file/page.html`)
  expect(stored.headers.get('content-disposition')).toBe('attachment')
  expect(stored.headers.get('x-content-type-options')).toBe('nosniff')
})
