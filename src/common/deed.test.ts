// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import { layers } from '@/runtime/stack'
import { apiaxios } from './request'
import { useOnce } from './useOnce'

/**
 * The first, fourth and fifth leave nothing stored; after a lost answer or a gateway's error the
 * work is done, though the sender can't tell.
 */
type Fault = 'request lost' | 'answer lost' | 'gateway' | 'refused' | 'expired'

/** A server that does what comes again under one key once. */
const server = {
  stored: [] as string[],
  known: new Map<string, string>(),
  faults: [] as (Fault | undefined)[],
}

async function serve(address: string, { body }: RequestInit) {
  // One fault is used up by each request; once the list is empty this is undefined and the request
  // goes well.
  const fault = server.faults.shift()
  const { pathname, searchParams } = new URL(address, 'http://mall.test')
  const key = searchParams.get('request_key')!
  // Even a refusal travels with status 200: what went wrong stands in the body alone.
  const reply = (answer: object) => new Response(JSON.stringify(answer))
  if (fault === 'request lost') throw new TypeError('offline')
  if (fault === 'refused') return reply({ code: 7, msg: '不行' })
  if (fault === 'expired') return reply({ code: 7, data: { reload: true } })
  // A key seen before stores nothing more but gets the same answer, so the stored list shows
  // whether a repeat came under its former key.
  if (!server.known.has(key)) {
    server.known.set(key, '')
    server.stored.push(pathname.split('/').at(-1)! + String(body))
  }
  if (fault === 'answer lost') throw new TypeError('offline')
  // The gateway's body has no code, so it is no usable answer, although the work above was done.
  return reply(fault === 'gateway' ? { message: 'Endpoint request timed out' } : { code: 0 })
}

// The layers are emptied in place because deed.ts reads the same array; a layer left by one row
// would otherwise be the place of the next.
beforeEach(() => {
  Object.assign(server, { stored: [], known: new Map(), faults: [] })
  layers.length = 0
  vi.stubGlobal('fetch', vi.fn(serve))
})

/**
 * The letter becomes the path and the digit the wish: "a2" after "a1" asks for something else at
 * the same path, while "b1" goes to another one.
 */
const send = (what: string) =>
  apiaxios({ url: `/${what.slice(0, 1)}`, method: 'POST', data: what.slice(1), hideToast: true })

/** What is sent, one after the other until something fails, and what goes wrong with each request. */
type Tap = [whats: string, ...faults: (Fault | undefined)[]]
/**
 * One fault is made good by a second try within the same request, so both tries have to fail
 * before a tap does.
 */
const twice = (fault: Fault): Fault[] => [fault, fault]

// Each row gives the taps on one button, what the server has stored in the end, and whether each
// tap succeeded. With "a1 b1" where b1 is refused, a1 is done but the run is not, so the next
// tap's a1 takes its former key and is not stored again; b2 is new, which leaves "a1 b2".
test.each<[how: string, taps: (Tap | 'elsewhere')[], stored: string, done: boolean[]]>([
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
    'a step that was done is not done again for the next one',
    [['a1 b1', undefined, 'refused'], ['a1 b2']],
    'a1 b2',
    [false, true],
  ],
  [
    'the same step twice in one run is done twice',
    [['a1 a1 b1', undefined, undefined, 'refused'], ['a1 a1 b1']],
    'a1 a1 b1',
    [false, true],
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
    'from another sheet it is another wish',
    [['a1', ...twice('answer lost')], 'elsewhere', ['a1']],
    'a1 a1',
    [false, true],
  ],
])('%s', async (_, taps, stored, done) => {
  // Made once for a row, since what was left unanswered has to carry over from tap to tap.
  const { once } = useOnce()
  const outcomes: boolean[] = []
  for (const tap of taps) {
    if (tap === 'elsewhere') {
      // A new topmost layer is another place, so the next tap forgets the former keys. It adds no
      // outcome.
      layers.push({ close: () => {} })
      continue
    }
    const [whats, ...faults] = tap
    server.faults = faults
    await once(async () => {
      let isDone = true
      // After a failure the right side is no longer evaluated, so the remaining steps are not
      // sent. An empty tap has no steps and counts as done.
      for (const what of whats.split(' ').filter(Boolean)) isDone &&= (await send(what)).ok
      outcomes.push(isDone)
    })
  }
  expect(server.stored.join(' ')).toBe(stored)
  expect(outcomes).toEqual(done)
})

// The b1 that nobody awaits has no outcome yet when the work ends, and is dropped from the run. If
// it counted, the run would be unfinished, and the second a1 would go out under its old key and be
// stored only once.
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
  // Only the clock is faked; real timers go on running.
  vi.useFakeTimers({ toFake: ['Date'] })
  const patience = vi.spyOn(AbortSignal, 'timeout')
  vi.stubGlobal('fetch', async () => {
    // Each try takes 40 of the 60 seconds by this clock, so the second is given 60,000 - 40,000 =
    // 20,000 milliseconds.
    vi.setSystemTime(Date.now() + 40_000)
    throw new TypeError('offline')
  })
  await send('a1')
  expect(patience.mock.calls).toEqual([[60_000], [20_000]])
  vi.useRealTimers()
})
