// @vitest-environment happy-dom
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { layers } from '@/runtime/stack'
import { apiaxios2, type RequestOptions } from './request'
import { useOnce } from './useOnce'

type Fault = 'request lost' | 'answer lost' | 'gateway' | 'refused' | 'expired'

/** Two services of one origin: "/keys" honours idempotency keys and says so, "/plain" applies whatever comes. */
type Service = 'keys' | 'plain'
const server = {
  stored: [] as string[],
  keys: new Set<string | null>(),
  faults: [] as (Fault | undefined)[],
}

async function serve(address: string, { method, body }: RequestInit) {
  const headers = { 'X-Request-Key-Paths': '/other, /keys' }
  const reply = (answer: object) => new Response(JSON.stringify(answer), { headers })
  if (method === 'GET') return reply({ code: 0 })
  const fault = server.faults.shift()
  const { pathname, searchParams } = new URL(address)
  const [, service, name] = pathname.split('/')
  const key = searchParams.get('request_key')
  if (fault === 'request lost') throw new TypeError('offline')
  if (fault === 'refused') return reply({ code: 7, msg: '不行' })
  if (fault === 'expired') return reply({ code: 7, data: { reload: true } })
  if (service === 'plain' || !server.keys.has(key)) server.stored.push(name + String(body))
  server.keys.add(key)
  if (fault === 'answer lost') throw new TypeError('offline')
  return reply(fault === 'gateway' ? { message: 'Endpoint request timed out' } : { code: 0 })
}

beforeEach(async () => {
  Object.assign(server, { stored: [], keys: new Set(), faults: [] })
  layers.length = 0
  vi.stubGlobal('fetch', vi.fn(serve))
  await apiaxios2({ url: 'http://mall.test/keys/list' })
})

/** A letter is an endpoint and the rest the content. With "~" it is a follow-up, with "=" it only sets a value. */
function send(what: string, service: Service = 'keys') {
  const [, mark, name, data] = /^([~=]?)(.)(.*)$/.exec(what)!
  const options: Partial<RequestOptions> = { followUp: mark === '~', idempotent: mark === '=' }
  return apiaxios2({
    url: `http://mall.test/${service}/${name}`,
    method: 'POST',
    data,
    hideToast: true,
    ...options,
  })
}

/** What is sent, one after the other until something fails, and what goes wrong with each request. */
type Tap = [whats: string, ...faults: (Fault | undefined)[]]
type Case = [how: string, taps: (Tap | 'elsewhere')[], stored: string, done: boolean[]]
const twice = (fault: Fault): Fault[] => [fault, fault]

async function tapThrough(service: Service, taps: Case[1], options?: Parameters<typeof useOnce>[0]) {
  const { once } = useOnce(options)
  const done: boolean[] = []
  for (const tap of taps) {
    if (tap === 'elsewhere') {
      layers.push({ close: () => {} })
      continue
    }
    const [whats, ...faults] = tap
    server.faults = faults
    await once(async () => {
      let isDone = true
      for (const what of whats.split(' ').filter(Boolean))
        isDone &&= (await send(what, service)).ok || what.startsWith('~')
      done.push(isDone)
    })
  }
  return { stored: server.stored.join(' '), done }
}

test.each<Case>([
  ['a first request that fails is not noticed', [['a1', 'request lost']], 'a1', [true]],
  ['nor is a lost answer', [['a1', 'answer lost']], 'a1', [true]],
  [
    'sent again after a lost answer, it is done once',
    [['a1', ...twice('answer lost')], ['a1']],
    'a1',
    [false, true],
  ],
  ["a gateway's error is a lost answer", [['a1', ...twice('gateway')], ['a1']], 'a1', [false, true]],
  ['wanted anew, it is done anew', [['a1'], ['a1']], 'a1 a1', [true, true]],
  [
    'changed there and back, it ends as the last one',
    [['a1', ...twice('answer lost')], ['a2'], ['a1']],
    'a1 a2 a1',
    [false, true, true],
  ],
  [
    'also when no answer to the change came',
    [['a1', ...twice('answer lost')], ['a2', ...twice('answer lost')], ['a1']],
    'a1 a2 a1',
    [false, false, true],
  ],
  [
    'a change that is refused changes nothing',
    [['a1', ...twice('answer lost')], ['a2', 'refused'], ['a1']],
    'a1',
    [false, false, true],
  ],
  [
    'undone in between, it is done again',
    [['a1', ...twice('answer lost')], ['b1'], ['a1']],
    'a1 b1 a1',
    [false, true, true],
  ],
  [
    'also when no answer to its undoing came',
    [['a1', ...twice('answer lost')], ['b1', ...twice('answer lost')], ['a1']],
    'a1 b1 a1',
    [false, false, true],
  ],
  [
    'whoever signs in again goes on with it',
    [['a1', ...twice('answer lost')], ['a1', 'expired'], ['a1']],
    'a1',
    [false, false, true],
  ],
  [
    'a tap that sends nothing changes nothing',
    [['a1', ...twice('answer lost')], [''], ['a1']],
    'a1',
    [false, true, true],
  ],
  [
    'from another sheet it is another action',
    [['a1', ...twice('answer lost')], 'elsewhere', ['a1']],
    'a1 a1',
    [false, true],
  ],
])('at a server with keys: %s', async (_, taps, stored, done) => {
  expect(await tapThrough('keys', taps)).toEqual({ stored, done })
})

test.each<Case>([
  ['a lost answer is not retried', [['a1', 'answer lost']], 'a1', [false]],
  ["nor is a gateway's error", [['a1', 'gateway']], 'a1', [false]],
  ['nor a follow-up', [['a1 ~b1', undefined, 'answer lost']], 'a1 b1', [true]],
  ['what only sets a value is retried', [['=a1', 'request lost']], 'a1', [true]],
  [
    'the next tap sends what was lost',
    [['a1 b1', undefined, 'request lost'], ['a1 b1']],
    'a1 b1',
    [false, true],
  ],
])('at a server without keys: %s', async (_, taps, stored, done) => {
  expect(await tapThrough('plain', taps)).toEqual({ stored, done })
})

describe.each<Service>(['keys', 'plain'])('at any server (%s)', service => {
  test.each<Case>([
    [
      'a step that was done is not done again for the next one',
      [['a1 b1', undefined, 'refused'], ['a1 b2']],
      'a1 b2',
      [false, true],
    ],
    [
      'nor after a tap that stopped before the missing step',
      [['a1 b1', undefined, 'refused'], ['a1'], ['a1 b1']],
      'a1 b1',
      [false, true, true],
    ],
    [
      'the same step twice in one run is done twice',
      [['a1 a1 b1', undefined, undefined, 'refused'], ['a1 a1 b1']],
      'a1 a1 b1',
      [false, true],
    ],
    [
      'a follow-up that fails leaves nothing to resume',
      [['a1 ~b1', undefined, 'refused'], ['a1 ~b1']],
      'a1 a1 b1',
      [true, true],
    ],
  ])('%s', async (_, taps, stored, done) => {
    expect(await tapThrough(service, taps)).toEqual({ stored, done })
  })
})

test('a button that does not resume gets no answer of an earlier tap', async () => {
  const { stored } = await tapThrough('keys', [['a1', ...twice('answer lost')], ['a1']], { resumes: false })
  expect(stored).toBe('a1 a1')
})

test('what nobody waited for doesn’t keep the rest from being done anew', async () => {
  const { once } = useOnce()
  const tap = () =>
    once(async () => {
      await send('a1')
      void send('b1')
    })
  await tap()
  await tap()
  expect(server.stored.join(' ')).toBe('a1 b1 a1 b1')
})

test('a second try has only what is left of the first one’s time', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const patience = vi.spyOn(AbortSignal, 'timeout')
  vi.stubGlobal('fetch', async () => {
    vi.setSystemTime(Date.now() + 40_000)
    throw new TypeError('offline')
  })
  await send('a1')
  expect(patience.mock.calls).toEqual([[60_000], [20_000]])
  vi.useRealTimers()
})
