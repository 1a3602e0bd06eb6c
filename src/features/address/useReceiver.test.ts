// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { apiaxios, type Reply } from '@/common/request'
import { setStorage } from '@/common/session'
import { toast } from '@/runtime/feedback'
import { pageKey } from '@/runtime/page'
import { layers, type Page, stack } from '@/runtime/stack'
import { wait } from '@/runtime/wait'
import type { Address } from './addresses'
import { addressGone, chooseReceiver, useReceiver } from './useReceiver'

vi.mock('@/common/request')
vi.mock('@/runtime/feedback')

const chosen = { ID: 2, name: '小满', address: '南山路18号' } as Address
const replies: Record<string, Reply<unknown>> = {
  found: { ok: true, data: { list: [{ ...chosen, ID: 1, isDefault: true }, chosen] } },
  empty: { ok: true, data: { list: [] } },
  lost: { ok: false, why: 'failed', msg: '' },
  expired: { ok: false, why: 'expired', msg: '授权已过期请重新登录' },
}

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  setStorage({ uid: 5, utoken: 'token' })
})
afterEach(() => {
  vi.useRealTimers()
  vi.resetAllMocks()
})

/** Comes back with a choice to a page. Its requests are answered as "2 found" says: after two seconds. */
function comeBack(atFirst: string, later = atFirst, choice: Address | null = chosen) {
  const change = Date.now() + 5500
  vi.mocked(apiaxios<unknown>).mockImplementation(async () => {
    const [seconds, reply] = (Date.now() < change ? atFirst : later).split(' ')
    await wait(Number(seconds) * 1000)
    return replies[reply]
  })
  chooseReceiver('item', choice)
  const listeners = { show: new Set(), hide: new Set() }
  const page = { key: 'item', visible: true, listeners } as unknown as Page
  stack.splice(0, Infinity, page)
  let receiver!: ReturnType<typeof useReceiver>
  const app = createApp({ setup: () => ((receiver = useReceiver()), () => null) })
  app.provide(pageKey, page).mount(document.createElement('div'))
  return { receiver, page, close: () => app.unmount() }
}

test.each([
  ['on their way', '2 found', '2 found', ['2 known']],
  ['slower than that', '8 found', '8 found', ['5 told', '2 known']],
  ['a request that hangs', '60 lost', '1 found', ['5 told', '1 known']],
  ['a lost one', '0 lost', '1 found', ['0 told', '1 known']],
  ['the end of the session, which tells by itself', '1 expired', '1 expired', ['1 silent']],
])('an order waits some seconds for the addresses: %s', async (_, atFirst, later, taps) => {
  const { receiver } = comeBack(atFirst, later)
  for (const expected of taps) {
    const start = Date.now()
    const outcome = receiver.settleAddress().then(isKnown => {
      const isTold = vi.mocked(toast).mock.calls.splice(0).length
      return `${(Date.now() - start) / 1000} ${isKnown ? 'known' : isTold ? 'told' : 'silent'}`
    })
    await vi.advanceTimersByTimeAsync(6000)
    expect(await outcome).toBe(expected)
  }
})

test('an order that its buyer leaves on the way goes where it was sent', async () => {
  const { receiver, close } = comeBack('2 found')
  const isKnown = receiver.settleAddress()
  close()
  await vi.advanceTimersByTimeAsync(2000)
  expect([await isKnown, receiver.address.value?.ID]).toEqual([true, chosen.ID])
})

test.each([
  ['', () => {}],
  [', also after a look at the list without it', () => chooseReceiver('item', null)],
])(
  'who is elsewhere when their address turns out to be deleted reads so when they are back%s',
  async (_, look) => {
    const { page } = comeBack('2 empty')
    page.listeners.hide.forEach(listener => listener())
    stack.push({ ...page, key: 'list' })
    await vi.advanceTimersByTimeAsync(2000)
    look()
    expect(toast).not.toHaveBeenCalled()
    stack.pop()
    page.listeners.show.forEach(listener => listener())
    await vi.advanceTimersByTimeAsync(2000)
    expect(toast).toHaveBeenCalledExactlyOnceWith(addressGone)
  },
)

test('who comes back from a list without their address to a page that is loaded anew reads that it is gone', () => {
  comeBack('2 found', '2 found', null)
  expect(toast).toHaveBeenCalledExactlyOnceWith(addressGone)
})

test('who closes a sheet meanwhile reads all the same that their address is gone', async () => {
  layers.push({ close: () => {} })
  comeBack('2 empty')
  layers.pop()
  await vi.advanceTimersByTimeAsync(2000)
  expect(toast).toHaveBeenCalledExactlyOnceWith(addressGone)
})

test('who switches apps before their address turns out to be deleted reads so when they are back, and only then', async () => {
  const { page } = comeBack('2 empty')
  for (const times of [1, 0]) {
    page.listeners.hide.forEach(listener => listener())
    await vi.advanceTimersByTimeAsync(2000)
    // Nobody has read what was said meanwhile.
    vi.mocked(toast).mockClear()
    page.listeners.show.forEach(listener => listener())
    await vi.advanceTimersByTimeAsync(2000)
    expect(vi.mocked(toast).mock.calls).toEqual(Array(times).fill([addressGone]))
  }
})
