// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useChatSocket } from './useChatSocket'

const sockets: FakeSocket[] = []
/**
 * Takes the place of the global `WebSocket` and notes each instance in `sockets`. `close` calls
 * `onclose` before it returns, so a socket that is dropped on purpose reports its end while `drop`
 * is still running.
 */
class FakeSocket extends EventTarget {
  static OPEN = 1
  readyState = 0
  sent: string[] = []
  onopen?: () => void
  onclose?: () => void
  onmessage?: (event: { data: string }) => void
  constructor() {
    super()
    sockets.push(this)
  }
  open() {
    this.readyState = 1
    this.onopen?.()
  }
  close() {
    this.readyState = 3
    this.onclose?.()
  }
  send = (text: string) => void this.sent.push(text)
}

const last = () => sockets.at(-1)!
const failing = vi.fn()
const givenUp = vi.fn()
/**
 * Answers false for a heartbeat, which therefore must not put off the next one of our own.
 */
const hear = vi.fn((text: string) => text !== 'beat')
let line: ReturnType<typeof useChatSocket>

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', FakeSocket)
  vi.clearAllMocks()
  sockets.length = 0
  const opened = () => {}
  line = useChatSocket({ address: () => '', heartbeat: () => 'beat', hear, opened, failing, givenUp })
  line.start()
})
afterEach(() => {
  // Clears the timers and the window's listeners while the fake clock is still in place; a line
  // left running would react to the events of the next test.
  line.stop()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a lost connection is tried again at once, then with pauses, and given up after five failures in a row', () => {
  last().open()
  last().close()
  expect(sockets).toHaveLength(2)
  // The loss above was failure 1 and was answered at once by socket 2. Failures 2, 3 and 4 each
  // wait the full 5000 ms before sockets 3, 4 and 5; the close after the loop is the fifth.
  for (const count of [3, 4, 5]) {
    last().close()
    vi.advanceTimersByTime(4999)
    expect(sockets).toHaveLength(count - 1)
    vi.advanceTimersByTime(1)
    expect(sockets).toHaveLength(count)
  }
  last().close()
  expect(givenUp).toHaveBeenCalledOnce()
  vi.advanceTimersByTime(60_000)
  expect(sockets).toHaveLength(5)
})

test('failures far apart do not add up', () => {
  for (let loss = 0; loss < 8; loss++) {
    last().open()
    // Longer than the 5000 ms after which an open connection sets the count back to 0, so each of
    // the eight losses is a first one.
    vi.advanceTimersByTime(6000)
    last().close()
  }
  expect(givenUp).not.toHaveBeenCalled()
})

test('an offline phone waits and nothing counts', () => {
  last().open()
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  dispatchEvent(new Event('offline'))
  vi.advanceTimersByTime(120_000)
  expect([sockets.length, line.state.value]).toEqual([1, 'connecting'])
  online.mockReturnValue(true)
  dispatchEvent(new Event('online'))
  last().open()
  expect([sockets.length, line.state.value]).toEqual([2, 'open'])
})

test('a heartbeat follows half a minute of silence; a replaced socket is heard no more', () => {
  const first = last()
  first.open()
  vi.advanceTimersByTime(20_000)
  first.onmessage?.({ data: 'hi' })
  vi.advanceTimersByTime(20_000)
  first.onmessage?.({ data: 'beat' })
  // The message at 20 s moved the heartbeat to 50 s, and the foreign beat at 40 s did not move it
  // again. This stops at 49.999 s.
  vi.advanceTimersByTime(9_999)
  expect(first.sent).toEqual([])
  vi.advanceTimersByTime(1)
  expect(first.sent).toEqual(['beat'])

  line.renew()
  expect([first.readyState, sockets.length]).toEqual([3, 2])
  first.onmessage?.({ data: 'late' })
  // The two calls are for "hi" and "beat"; "late" came on a socket that is no longer the current
  // one.
  expect(hear).toHaveBeenCalledTimes(2)
})
