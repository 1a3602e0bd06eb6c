import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { User } from '@/common/session'
import { type Frame, readMessage, writeFrame } from './frame'
import { useOutbox } from './useOutbox'

let sent: Frame[]
let isOpen: boolean
let outbox: ReturnType<typeof useOutbox>
const renew = vi.fn()
const user = { userType: 1, wsUserId: 5, shopID: 0 } as User

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000_000 })
  renew.mockClear()
  sent = []
  isOpen = true
  outbox = useOutbox({
    write: (kind, payload, time) => writeFrame(user, { id: 'room', type: 1 }, kind, payload, time),
    send: frame => isOpen && Boolean(sent.push(frame)),
    renew,
  })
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
