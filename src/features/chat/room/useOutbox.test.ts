/*
 * Drives the outbox with a fake clock, a list of sent frames in place of the socket, and echoes
 * made by hand. `comeBack` puts a frame into `messages`, which settles its letter at once, as the
 * outbox watches synchronously. `hearNothing` plays the other case, a wait that ends in a new
 * connection. `visit` opens a new outbox, over the letters of an earlier one if they are given.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type EffectScope, effectScope, shallowReactive, shallowRef } from 'vue'
import { supportsKeys } from '@/common/idempotency'
import type { User } from '@/common/session'
import { type Frame, type Message, readMessage, writeFrame } from './frame'
import { type Letter, useOutbox } from './useOutbox'

vi.mock('@/common/idempotency')

let sent: Frame[]
let isOpen: boolean
let outbox: ReturnType<typeof useOutbox>
const messages = shallowRef<Message[]>([])
const reconnect = vi.fn()
const user = { userType: 1, wsUserId: 5, shopID: 0 } as User

let scope: EffectScope | undefined
function visit(letters = shallowReactive<Letter[]>([])) {
  // Ends the watchers of the earlier outbox. Otherwise two of them would react to the same letters
  // and send them twice.
  scope?.stop()
  scope = effectScope()
  return scope.run(() => openOutbox(letters))!
}
const openOutbox = (letters: Letter[]) =>
  useOutbox({
    letters,
    messages,
    write: (kind, payload) => writeFrame(user, { id: 'room', type: 1 }, kind, payload, Date.now() / 1000),
    // `push` answers the new length, which is never 0, so an open line answers true. A closed one
    // answers false and notes nothing.
    send: frame => isOpen && Boolean(sent.push(frame)),
    reconnect,
  })

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 })
  vi.mocked(supportsKeys).mockReturnValue(false)
  reconnect.mockClear()
  sent = []
  messages.value = []
  isOpen = true
  outbox = visit()
})
afterEach(() => vi.useRealTimers())

/** The service stores a frame under a time of its own. */
function comeBack(frame: Frame) {
  // The time differs from the frame's on purpose: an echo has to be found without it.
  const row = { ...frame, ID: messages.value.length + 1, timestamp: 7 }
  messages.value = [...messages.value, readMessage(row)!]
}
/** No echo comes in time; a new connection opens, and the history holds nothing new. */
function hearNothing() {
  vi.advanceTimersByTime(10_000)
  // The connection opens now, later than the last frame went out, so a letter still in state
  // `sent` counts as lost.
  outbox.resume(performance.now())
}
const texts = () => sent.map(({ payload }) => payload)
const left = () => outbox.letters.map(({ payload, state }) => `${payload} ${state}`)

test('messages go out one after the other, two seconds apart', () => {
  for (const text of ['一', '二']) outbox.post(1, text)
  expect(texts()).toEqual(['一'])
  comeBack(sent[0])
  // The phone's clock was fast, and is put right.
  vi.setSystemTime(0)
  // The gap is measured by `performance.now()`, so the changed date makes the wait neither longer
  // nor shorter.
  vi.advanceTimersByTime(1999)
  expect(texts()).toEqual(['一'])
  vi.advanceTimersByTime(1)
  comeBack(sent[1])
  vi.advanceTimersByTime(60_000)
  expect([texts(), left(), reconnect.mock.calls]).toEqual([['一', '二'], [], []])
})

test('what has no echo renews the connection, and is sent again only by its user, also at the next visit', () => {
  outbox.post(1, '一')
  vi.advanceTimersByTime(9999)
  expect(reconnect).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(reconnect).toHaveBeenCalledOnce()
  outbox.resume(performance.now())
  // The failed letter has a frame, so it may have been stored already. Without keys the new outbox
  // leaves it alone.
  outbox = visit(outbox.letters)
  hearNothing()
  expect([texts(), left()]).toEqual([['一'], ['一 failed']])

  outbox.retry(outbox.letters[0])
  // The clock began at 1000 s and two waits of 10 s have passed, so the new frame is stamped 1020.
  expect(sent[1]).toEqual({ ...sent[0], timestamp: 1020 })
  comeBack(sent[1])
  expect(left()).toEqual([])
})

test('an echo counts also when it comes after the message was given up', () => {
  outbox.post(1, '一')
  hearNothing()
  vi.advanceTimersByTime(2000)
  comeBack(sent[0])
  expect([texts(), left()]).toEqual([['一'], []])
})

test('each echo counts for one message, however often the same is said', () => {
  outbox.post(1, '好')
  comeBack(sent[0])
  for (let count = 0; count < 2; count++) outbox.post(1, '好')
  vi.advanceTimersByTime(2000)
  hearNothing()
  // The failed letter and the later one have the same words. The later one takes this echo, whose
  // id is then barred for the failed one.
  comeBack(sent[2])
  comeBack({ ...sent[0], payload: '别的' })
  expect(left()).toEqual(['好 failed'])
})

test('without a connection it waits; on a new one it is not given up before its time', () => {
  isOpen = false
  outbox.post(1, '一')
  vi.advanceTimersByTime(60_000)
  isOpen = true
  const opened = performance.now()
  outbox.resume(opened)
  vi.advanceTimersByTime(3000)
  // The letter went out at the very moment `opened`, not before it, so this second call does not
  // count it as lost.
  outbox.resume(opened)
  expect([texts(), left()]).toEqual([['一'], ['一 sent']])
})

test('a service that honours keys gets the same frame three times; then it makes way for the next', () => {
  vi.mocked(supportsKeys).mockReturnValue(true)
  for (const text of ['一', '二']) outbox.post(1, text)
  // The first two rounds repeat the frame as tries 2 and 3. The third finds the tries used up,
  // fails the letter and lets the next one go.
  for (let time = 0; time < 3; time++) hearNothing()
  expect(texts()).toEqual(['一', '一', '一', '二'])
  comeBack(sent[3])
  expect(left()).toEqual(['一 failed'])

  outbox.retry(outbox.letters[0])
  vi.advanceTimersByTime(2000)
  // With keys a retry by the user also sends the stored frame, old timestamp included, rather than
  // writing a new one.
  expect([sent[1], sent[2], sent[4]]).toEqual([sent[0], sent[0], sent[0]])
  comeBack(sent[4])
  expect(left()).toEqual([])
})

test('a file on its way holds up nothing, and goes on at the next visit', async () => {
  const links = [undefined, undefined, 'https://a/b.png']
  const store = vi.fn(
    () => new Promise<string | undefined>(done => setTimeout(() => done(links.shift()), 500)),
  )
  outbox.post(2, store)
  // Only letters in state `sent` or `waiting` can be the current one, so the text overtakes the
  // upload.
  outbox.post(1, '一')
  expect(texts()).toEqual(['一'])
  comeBack(sent[0])
  await vi.advanceTimersByTimeAsync(500)
  expect(outbox.letters.map(({ state }) => state)).toEqual(['failed'])
  outbox.retry(outbox.letters[0])

  isOpen = false
  await vi.advanceTimersByTimeAsync(500)
  expect(outbox.letters[0].state).toBe('failed')
  isOpen = true
  // This letter failed before it had a frame, so it can't have been stored, and the new outbox
  // uploads it again by itself. The third link is a real one; 500 ms later the letter is ready to
  // go out.
  outbox = visit(outbox.letters)
  await vi.advanceTimersByTimeAsync(2000)
  expect(texts()).toEqual(['一', 'https://a/b.png'])
  expect(store).toHaveBeenCalledTimes(3)
})
