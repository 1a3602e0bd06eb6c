import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type EffectScope, effectScope } from 'vue'
import type { User } from '@/common/session'
import { type Frame, readMessage, writeFrame } from './frame'
import { type Letter, useOutbox } from './useOutbox'

let sent: Frame[]
let isOpen: boolean
let outbox: ReturnType<typeof useOutbox>
const renew = vi.fn()
const user = { userType: 1, wsUserId: 5, shopID: 0 } as User

let scope: EffectScope | undefined
function visit(letters?: Letter[]) {
  scope?.stop()
  scope = effectScope()
  return scope.run(() => openOutbox(letters))!
}
const openOutbox = (letters?: Letter[]) =>
  useOutbox({
    letters,
    write: (kind, payload, time) => writeFrame(user, { id: 'room', type: 1 }, kind, payload, time),
    send: frame => isOpen && Boolean(sent.push(frame)),
    renew,
  })

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 })
  renew.mockClear()
  sent = []
  isOpen = true
  outbox = visit()
})
afterEach(() => vi.useRealTimers())

const comeBack = (frame: Frame) => outbox.settle([readMessage({ ...frame, ID: '1' })!])
const texts = () => sent.map(({ payload }) => payload)

test('messages go out one after the other, two seconds apart', () => {
  for (const text of ['一', '二']) outbox.post(1, text)
  expect(texts()).toEqual(['一'])
  comeBack(sent[0])
  vi.advanceTimersByTime(1999)
  expect(texts()).toEqual(['一'])
  vi.advanceTimersByTime(1)
  comeBack(sent[1])
  expect([texts(), outbox.letters.length]).toEqual([['一', '二'], 0])
})

test('what does not come back renews the connection and is sent again as the same message', () => {
  outbox.post(1, '一')
  vi.advanceTimersByTime(9999)
  expect(renew).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(renew).toHaveBeenCalledOnce()
  outbox.deliver()
  expect(sent[1]).toEqual(sent[0])
})

test('without a connection it waits, and is kept', () => {
  isOpen = false
  outbox.post(1, '一')
  vi.advanceTimersByTime(60_000)
  isOpen = true
  outbox.deliver()
  expect(texts()).toEqual(['一'])
  expect(outbox.letters).toHaveLength(1)
})

test('what never comes back makes way for the next, and is tried again when the user wants it', () => {
  for (const text of ['一', '二']) outbox.post(1, text)
  for (let time = 0; time < 3; time++) {
    vi.advanceTimersByTime(10_000)
    outbox.deliver()
  }
  vi.advanceTimersByTime(2000)
  expect(texts()).toEqual(['一', '一', '一', '二'])
  comeBack(sent[3])
  expect(outbox.letters.map(({ payload, isFailed }) => [payload, isFailed])).toEqual([['一', true]])

  outbox.retry(outbox.letters[0])
  vi.advanceTimersByTime(2000)
  expect(sent[4]).toEqual(sent[0])
  comeBack(sent[4])
  expect(outbox.letters).toEqual([])
})

test('what the service would trim goes out trimmed, so that it is known again', () => {
  outbox.post(3, 'https://a/b.pdf**报价单 ')
  comeBack({ ...sent[0], payload: String(sent[0].payload).trim() })
  expect(outbox.letters).toEqual([])
})

test('a file on its way holds up nothing, and goes on at the next visit', async () => {
  const links = [undefined, undefined, 'https://a/b.png']
  const store = vi.fn(
    () => new Promise<string | undefined>(done => setTimeout(() => done(links.shift()), 500)),
  )
  outbox.post(2, store)
  outbox.post(1, '一')
  expect(texts()).toEqual(['一'])
  comeBack(sent[0])
  await vi.advanceTimersByTimeAsync(500)
  expect(outbox.letters.map(({ isFailed }) => isFailed)).toEqual([true])
  outbox.retry(outbox.letters[0])

  isOpen = false
  await vi.advanceTimersByTimeAsync(500)
  expect(outbox.letters[0].isFailed).toBe(true)
  isOpen = true
  outbox = visit(outbox.letters)
  await vi.advanceTimersByTimeAsync(2000)
  expect(texts()).toEqual(['一', 'https://a/b.png'])
  expect(store).toHaveBeenCalledTimes(3)
})
