// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { shown } from '@/runtime/feedback'
import * as stack from '@/runtime/stack'
import { apiaxios, apiaxios2 } from './request'
import { buyer, owner, setStorage } from './session'

/**
 * The status is 500 throughout, so a success can be told by the body alone. Each call builds a new
 * Response, because a body can be read only once.
 */
const answers = (body: unknown) => vi.fn(async () => new Response(JSON.stringify(body), { status: 500 }))

beforeEach(() => {
  // The delays before an answer or a page pass only when a test moves the clock.
  vi.useFakeTimers()
  localStorage.clear()
  shown.toast = undefined
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

/**
 * Has no `loading`, so its answer is not held back and can be awaited without moving the clock.
 */
const quiet = { url: '/x' }

// Each row gives the body, the reply made of it and the toast. Null fields are dropped from rows
// and from a single record, nested ones too, but a null beside a list stays, as `reinvoice` does.
// Code 0 decides over `reload`: the last row is a success and not an expired session.
test.each([
  ['a main-server success', { code: 0, data: { list: [] } }, { ok: true, data: { list: [] } }, undefined],
  ['a service success', { ErrorCode: 0, Data: 7 }, { ok: true, data: 7 }, undefined],
  [
    'rows that are gone',
    { code: 0, data: { list: [null, 1] } },
    { ok: true, data: { list: [1] } },
    undefined,
  ],
  [
    'fields without a value',
    { code: 0, data: { list: [{ ID: 1, name: null, shop: { tel: null } }], reinvoice: null, total: 1 } },
    { ok: true, data: { list: [{ ID: 1, shop: {} }], reinvoice: null, total: 1 } },
    undefined,
  ],
  [
    'a record of its own',
    { ErrorCode: 0, Data: { ID: 1, name: null } },
    { ok: true, data: { ID: 1 } },
    undefined,
  ],
  ['an empty text for a list', { code: 0, data: { list: '' } }, { ok: true, data: {} }, undefined],
  [
    'a refusal',
    { code: 7, msg: '没有库存' },
    { ok: false, why: 'refused', msg: '没有库存', code: 7 },
    '没有库存',
  ],
  [
    'a service refusal',
    { ErrorCode: 3, ErrorMsg: '满' },
    { ok: false, why: 'refused', msg: '满', code: 3 },
    '满',
  ],
  [
    "a gateway's error",
    { message: 'Endpoint request timed out' },
    { ok: false, why: 'failed', msg: '网络异常，请稍后重试' },
    '网络异常，请稍后重试',
  ],
  ['garbage', 'oops', { ok: false, why: 'failed', msg: '网络异常，请稍后重试' }, '网络异常，请稍后重试'],
  [
    'a success that says reload',
    { code: 0, data: { reload: true } },
    { ok: true, data: { reload: true } },
    undefined,
  ],
])('%s', async (_, body, reply, toast) => {
  vi.stubGlobal('fetch', answers(body))
  expect(await apiaxios(quiet)).toEqual(reply)
  expect(shown.toast?.text).toBe(toast)
})

test('the caller words refusal and failure, or hides them', async () => {
  vi.stubGlobal('fetch', answers({ code: 7, msg: '' }))
  // The server's message is empty, so the caller's function supplies the text for both the reply
  // and the toast.
  expect(await apiaxios({ ...quiet, refused: msg => msg || '发送失败' })).toMatchObject({ msg: '发送失败' })
  expect(shown.toast?.text).toBe('发送失败')
  // Awaited only after the clock has moved: with `loading` the answer waits for a timer, and
  // awaiting it at once would never end.
  const awaited = apiaxios({ ...quiet, loading: true })
  await vi.advanceTimersByTimeAsync(500)
  expect(await awaited).toMatchObject({ msg: '' })
  // Without `refused` the toast falls back to general words, while the reply keeps the server's
  // empty message.
  expect(shown.toast?.text).toBe('操作失败')

  vi.stubGlobal('fetch', vi.fn().mockRejectedValue(new TypeError('offline')))
  await apiaxios({ ...quiet, failed: '发送出错', hideToast: true })
  // Still the toast of the refusal above, which shows that `hideToast` kept this failure silent.
  expect(shown.toast?.text).toBe('操作失败')
  expect(await apiaxios({ ...quiet, failed: '发送出错' })).toEqual({
    ok: false,
    why: 'failed',
    msg: '发送出错',
  })
  expect(shown.toast?.text).toBe('发送出错')
})

test('an expired session leads to one sign-in page, however many requests find it', async () => {
  const open = vi.spyOn(stack, 'open').mockImplementation(() => {})
  vi.stubGlobal('fetch', answers({ code: 7, msg: 'Token is expired', data: { reload: true } }))

  // Both requests are under way together, so both find the session expired before the sign-in page
  // opens. `hideToast` on one changes nothing in its reply.
  const replies = await Promise.all([apiaxios(quiet), apiaxios({ ...quiet, hideToast: true })])
  expect(replies.map(reply => !reply.ok && reply.why)).toEqual(['expired', 'expired'])
  expect(shown.toast?.text).toBe('授权已过期请重新登录')
  vi.advanceTimersByTime(800)
  expect(open.mock.calls).toEqual([['/pages/login/login', undefined]])
})

test('what a session could not have is asked for again by one that has begun meanwhile', async () => {
  const tokens: string[] = []
  vi.stubGlobal('fetch', async (_: string, { headers }: { headers: Headers }) => {
    const token = headers.get('x-token')!
    tokens.push(token)
    // The session changes while the request is under way: 'first' is answered as expired when
    // 'second' is already stored, so the request goes out again with it. For 'own' a 'third' is
    // stored, but it must not be used.
    setStorage({ utoken: token === 'own' ? 'third' : 'second' })
    const ended = { code: 7, msg: 'Token is expired', data: { reload: true } }
    return new Response(JSON.stringify(token === 'second' ? { code: 0, data: 1 } : ended))
  })
  setStorage({ uid: 5, userType: buyer, utoken: 'first' })
  expect(await apiaxios(quiet)).toEqual({ ok: true, data: 1 })
  // Who brings a proof of their own gets no other.
  const reply = await apiaxios({ ...quiet, header: { 'x-token': 'own' } })
  expect(reply).toMatchObject({ why: 'expired' })
  expect(tokens).toEqual(['first', 'second', 'own'])
})

// Without `Data` there is no `reload` flag, and the session must still be recognised as expired.
test.each([{ reload: true }, undefined])(
  'a service that finds the session expired is heard, and leads nowhere by itself',
  async Data => {
    const open = vi.spyOn(stack, 'open').mockImplementation(() => {})
    vi.stubGlobal('fetch', answers({ ErrorCode: 7, ErrorMsg: 'Token is expired', Data }))
    const msg = '授权已过期请重新登录'
    expect(await apiaxios2({ ...quiet, hideToast: true })).toEqual({ ok: false, why: 'expired', msg })
    expect(shown.toast).toBeUndefined()
    // The caller's words for a refusal give way to those for an expired session.
    await apiaxios2({ ...quiet, refused: '获取失败' })
    expect(shown.toast?.text).toBe(msg)
    // Far longer than the 800 ms after which the main server's case opens the page, so a late
    // opening would be noticed.
    vi.advanceTimersByTime(5000)
    expect(open).not.toHaveBeenCalled()
  },
)

test.each([
  { code: 0, data: { reshop: { ID: 301 } } },
  { code: 7, msg: '没有库存' },
  { code: 7, msg: 'Token is expired', data: { reload: true } },
])('a late answer is nothing to who has signed in meanwhile: %j', async answer => {
  const open = vi.spyOn(stack, 'open').mockImplementation(() => {})
  // Replaced by the real resolver when `fetch` is called. That must happen before `apiaxios` first
  // pauses, or the response below would go to this empty function and the reply would never
  // settle.
  let arrive = (_: Response) => {}
  vi.stubGlobal('fetch', () => new Promise<Response>(resolve => (arrive = resolve)))
  setStorage({ uid: 5, userType: owner, utoken: 'first' })
  const reply = apiaxios(quiet)
  // The uid stays the same; another user type with another token is enough to make the answer
  // someone else's, even a successful one.
  setStorage({ uid: 5, userType: buyer, utoken: 'second' })
  arrive(new Response(JSON.stringify(answer)))
  expect(await reply).toEqual({ ok: false, why: 'expired', msg: '' })
  expect(shown.toast).toBeUndefined()
  vi.advanceTimersByTime(5000)
  expect(open).not.toHaveBeenCalled()
})

test('requests carry the session and the encoding of their method', async () => {
  const fetch = answers({ code: 0 })
  vi.stubGlobal('fetch', fetch)
  setStorage({ uid: 5, utoken: 't' })
  const sent = async (method: string, data: Record<string, unknown> | string) => {
    await apiaxios({ ...quiet, method, data })
    // The mock is declared without parameters, so its recorded arguments have to be cast by way of
    // `unknown`.
    const [url, { body, headers }] = fetch.mock.lastCall as unknown as [
      string,
      { body: string; headers: Headers },
    ]
    // Checked inside the helper, so it holds for each method below; the number 5 arrives as text.
    expect([headers.get('x-token'), headers.get('x-user-id')]).toEqual(['t', '5'])
    // Leaves the query without a `request_key` standing alone, the body, and the content type
    // without its charset.
    return [
      url.split('/x')[1].replace(/\?request_key=\w+$/, ''),
      body,
      headers.get('content-type')?.split(';')[0],
    ]
  }
  const form = 'application/x-www-form-urlencoded'
  // A GET carries its data in the address: `undefined` is left out, "&" becomes %26, and there is
  // neither a body nor a content type.
  expect(await sent('get', { a: '1&2', b: undefined })).toEqual(['?a=1%262', undefined, undefined])
  expect(await sent('post', { a: '1&2' })).toEqual(['', 'a=1%262', form])
  // A text is sent as it is, still under the form type; only the PUT below turns an object into
  // JSON.
  expect(await sent('post', '{"a":1}')).toEqual(['', '{"a":1}', form])
  expect(await sent('put', { a: 1 })).toEqual(['', '{"a":1}', 'application/json'])
})

test('the loading indicator holds the answer back for half a second', async () => {
  vi.stubGlobal('fetch', answers({ code: 0, data: 1 }))
  const arrived = vi.fn()
  // Not awaited, so that the test can look at the moments before the answer arrives.
  apiaxios({ url: '/x', loading: '发送中' }).then(arrived)
  expect(shown.loading).toBe('发送中')
  // The mocked answer is there at once, so only the hold keeps it back: nothing at 499 ms, and the
  // reply at 500.
  await vi.advanceTimersByTimeAsync(499)
  expect(arrived).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(arrived).toHaveBeenCalled()
  expect(shown.loading).toBeUndefined()
})
