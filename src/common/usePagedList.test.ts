import { expect, test, vi } from 'vitest'
import { numbersFrom } from './numbersFrom'
import { type PageOf, type Paging, usePagedList } from './usePagedList'
import type { Reply } from './request'
import { noteWrite } from './writes'

/** A list whose replies the test gives by hand, in any order. */
function listByHand(options: { endless?: boolean; isBrowsed?: boolean } = {}) {
  const asked: { page: number; answer: (reply: Reply<PageOf<number>>) => Promise<void> }[] = []
  const list = usePagedList<number>({
    ...options,
    pageSize: 2,
    load: ({ page }) =>
      new Promise(resolve =>
        asked.push({
          page,
          answer: async reply => {
            resolve(reply)
            await Promise.resolve()
            await Promise.resolve()
          },
        }),
      ),
  })
  return { list, asked }
}

const rows = (...list: number[]): Reply<PageOf<number>> => ({ ok: true, data: { list } })
const failure: Reply<never> = { ok: false, why: 'failed', msg: '' }

test('a failed page is asked again, and a short one ends the list', async () => {
  const { list, asked } = listByHand()
  list.reload()
  list.next()
  expect(asked.length).toBe(1)
  await asked[0].answer(rows(1, 2))
  list.next()
  await asked[1].answer(failure)
  expect(list.state).toBe('failed')
  list.next()
  expect(asked.map(({ page }) => page)).toEqual([1, 2, 2])
  await asked[2].answer(rows(3))
  expect(list.rows).toEqual([1, 2, 3])
  list.next()
  expect([list.state, asked.length]).toEqual(['ended', 3])
})

test.each([2, 3])('a list of %i that is answered whole each time is shown once', async length => {
  const stored = [1, 2, 3].slice(0, length).map(ID => ({ ID }))
  const list = usePagedList({ pageSize: 2, load: async () => ({ ok: true, data: { list: stored } }) })
  for (const step of [list.renew, list.next, list.renew, list.next]) await step()
  expect([list.rows, list.state]).toEqual([stored, 'ended'])
})

test.each([5, undefined])(
  'a list that renews at once keeps its length, with one request, by a total of %s',
  async total => {
    const stored = [1, 2, 3, 4, 5]
    const load = vi.fn(async ({ page, pageSize }: { page: number; pageSize: number }) => ({
      ok: true as const,
      data: { list: stored.slice((page - 1) * pageSize, page * pageSize), total },
    }))
    const list = usePagedList({ load, pageSize: 2, renewsAtOnce: true })
    await list.reload()
    await list.next()
    stored.unshift(stored.pop()!)
    await list.renew()
    expect([list.rows, list.state, load.mock.calls.length]).toEqual([[5, 1, 2, 3], 'ready', 3])
    await list.next()
    for (const step of [list.next, list.renew]) {
      await step()
      expect([list.rows, list.state]).toEqual([[5, 1, 2, 3, 4], 'ended'])
    }
  },
)

test('an answer that cannot be read is a failure, and is asked for again', async () => {
  const said = vi.spyOn(console, 'error').mockImplementation(() => {})
  const load = vi.fn().mockRejectedValueOnce(new TypeError()).mockResolvedValue(rows(1))
  const list = usePagedList<number>({ load })
  await list.reload()
  expect([list.state, said.mock.calls.length]).toEqual(['failed', 1])
  await list.next()
  expect(list.rows).toEqual([1])
  said.mockRestore()
})

test('a refused list knows the reason until the server answers', async () => {
  const { list, asked } = listByHand()
  list.reload()
  await asked[0].answer({ ok: false, why: 'refused', msg: '申请不存在' })
  expect([list.state, list.refusal]).toEqual(['failed', '申请不存在'])
  list.next()
  await asked[1].answer(failure)
  expect([list.state, list.refusal]).toEqual(['failed', ''])
})

test('a list that failed to start again does not go on with its old pages', async () => {
  const { list, asked } = listByHand()
  list.reload()
  await asked[0].answer(rows(1, 2))
  list.reload()
  await asked[1].answer(failure)
  list.next()
  await asked[2].answer(rows(7, 8))
  expect(asked[2].page).toBe(1)
  expect(list.rows).toEqual([7, 8])
})

test('the reply of an older load is dropped', async () => {
  const { list, asked } = listByHand()
  list.reload()
  list.reload()
  await asked[1].answer(rows(7))
  await asked[0].answer(rows(1, 2))
  expect(list.rows).toEqual([7])
})

test('a total ends the list where it says; an endless list asks on unless it is empty', async () => {
  const counted = listByHand()
  counted.list.reload()
  await counted.asked[0].answer({ ok: true, data: { list: [1, 2], total: 2 } })
  expect(counted.list.state).toBe('ended')

  const endless = listByHand({ endless: true })
  endless.list.reload()
  await endless.asked[0].answer({ ok: true, data: { list: [1], total: 1 } })
  endless.list.next()
  await endless.asked[1].answer(rows())
  expect([endless.list.rows, endless.list.state]).toEqual([[1], 'ready'])
  endless.list.reload()
  await endless.asked[2].answer(rows())
  expect([endless.list.state, endless.list.isEmpty]).toEqual(['ended', true])
})

test.each<[string, { endless?: boolean; renewsAtOnce?: boolean; hasTotal?: boolean }]>([
  ['without a total', {}],
  ['with a total', { hasTotal: true }],
  ['without an end', { endless: true, hasTotal: true }],
  ['renewed at once', { renewsAtOnce: true, hasTotal: true }],
  ['renewed at once without a total', { renewsAtOnce: true }],
])('a list %s shows the first rows of the server after each return', async (_, { hasTotal, ...options }) => {
  for (let course = 1; course <= 300; course++) {
    const random = numbersFrom(course)
    const below = (limit: number) => Math.floor(random() * limit)
    let newest = 40
    const stored = Array.from({ length: below(newest) }, (_, index) => ({ ID: index + 1 }))
    /** How many of the next answers see the rows change right after them. */
    let stirred = 0
    const load = async ({ page, pageSize }: Paging) => {
      const list = stored.slice((page - 1) * pageSize, page * pageSize)
      const total = hasTotal ? stored.length : undefined
      if (stirred && stirred--) change()
      return { ok: true as const, data: { list, total } }
    }
    const change = () => {
      const [row] = stored.splice(below(stored.length), below(2))
      if (row && below(2)) stored.splice(below(stored.length), 0, row)
      else if (below(2)) stored.splice(below(2) * below(stored.length), 0, { ID: ++newest })
    }
    const list = usePagedList({ load, pageSize: 3, ...options })
    await list.renew()
    for (let visit = 0; visit < 4; visit++) {
      for (let looks = below(12); looks; looks--) {
        if (!below(3)) change()
        await list.next()
        // Two rows of one key would leave one of them on the screen for good.
        expect(new Set(list.rows).size, `course ${course}`).toBe(list.rows.length)
      }
      stirred = below(4)
      await list.renew()
      expect(new Set(list.rows).size, `course ${course}`).toBe(list.rows.length)
      stirred = 0
      const shown = list.rows.length
      if (below(2)) {
        // A reading that a write overtakes is void.
        void (below(2) ? list.next() : list.renew())
        noteWrite()
      }
      const hadEnded = list.state === 'ended' && hasTotal && !options.endless
      for (let changes = below(8); changes; changes--) change()
      await list.renew()
      expect(list.rows, `course ${course}`).toEqual(stored.slice(0, list.rows.length))
      // What stands below the end of a list stays there.
      if (hadEnded && stored.length <= shown + 3) expect(list.state, `course ${course}`).toBe('ended')
      expect(list.rows.length, `course ${course}`).toBeGreaterThanOrEqual(Math.min(shown, stored.length))
      if (list.state === 'ended') expect(list.rows.length, `course ${course}`).toBe(stored.length)
    }
  }
})

test('a long list of goods to browse stays as it is until it is loaded anew', async () => {
  const load = vi.fn(async ({ page }: Paging) => rows(page * 2, page * 2 + 1))
  const list = usePagedList({ load, pageSize: 2, isBrowsed: true })
  await list.renew()
  for (const length of [4, 6, 8]) {
    await list.next()
    expect(list.rows.length).toBe(length)
  }
  load.mockClear()
  await list.renew()
  expect(load).toHaveBeenCalledTimes(4)
  await list.next()
  await list.renew()
  expect([load.mock.calls.length, list.rows.length]).toEqual([5, 10])
  await list.reload()
  expect(list.rows).toEqual([2, 3])
})

test('renewing replaces all shown pages in one step; the next page follows them', async () => {
  const { list, asked } = listByHand()
  list.renew()
  await asked[0].answer(rows(1, 2))
  list.next()
  await Promise.resolve()
  await asked[1].answer(rows(3, 4))

  list.renew()
  list.renew()
  list.next()
  expect(asked.slice(2).map(({ page }) => page)).toEqual([1, 2])
  await asked[2].answer(rows(2, 3))
  expect(list.rows).toEqual([1, 2, 3, 4])
  await asked[3].answer(rows(4, 5))
  await vi.waitFor(() => expect(asked[4]?.page).toBe(3))
  expect(list.rows).toEqual([2, 3, 4, 5])
})

test.each([
  ['arrives at the second try', rows(3, 5), [1, 2, 3, 5]],
  ['is lost twice changes nothing', failure, [1, 2, 3, 4]],
])('a renewal of which one page of several %s', async (_, second, shown) => {
  const { list, asked } = listByHand()
  list.renew()
  await asked[0].answer(rows(1, 2))
  list.next()
  await asked[1].answer(rows(3, 4))
  const renewal = list.renew()
  asked[2].answer(rows(1, 2))
  await asked[3].answer(failure)
  asked[4].answer(second)
  await renewal
  expect([list.rows, list.state, asked.length]).toEqual([shown, 'ready', 5])
})

test('what follows a write is read after it, whatever is under way', async () => {
  const { list, asked } = listByHand()
  for (const [before, after, shown] of [
    [0, 1, [3, 4]],
    [2, 3, [5, 6]],
  ] as const) {
    list.renew()
    noteWrite()
    const renewal = list.renew()
    list.renew()
    expect(asked.length).toBe(after + 1)
    await asked[before].answer(rows(1, 2))
    asked[after].answer(rows(...shown))
    await renewal
    expect(list.rows).toEqual(shown)
  }
})

test('goods to browse that are on their way are not asked for anew after a write', async () => {
  const { list, asked } = listByHand({ isBrowsed: true })
  for (const request of [0, 1]) {
    const load = list.renew()
    noteWrite()
    list.renew()
    await asked[request].answer(rows(1, 2))
    await load
    expect([asked.length, list.rows]).toEqual([request + 1, [1, 2]])
  }
})

test('a list that is emptied while it is renewed loads what comes next', async () => {
  const { list, asked } = listByHand()
  list.renew()
  await asked[0].answer(rows(1))
  list.renew()
  list.clear()
  const next = list.renew()
  asked[1].answer(rows(1))
  asked[2]?.answer(rows(7))
  await next
  expect(list.rows).toEqual([7])
})

test('a removed row is gone at once, and the rows after it move up without a gap', async () => {
  const { list, asked } = listByHand()
  list.renew()
  await asked[0].answer(rows(1, 2))
  let answer!: (reply: Reply<unknown>) => void
  const remove = (row: number) =>
    list.remove(
      shown => shown === row,
      () => new Promise(resolve => (answer = resolve)),
    )

  const removal = remove(1)
  expect(list.rows).toEqual([2])
  // The server sends this page before it has removed the row.
  list.next()
  await Promise.resolve()
  answer({ ok: true, data: {} })
  await removal
  await asked[1].answer(rows(3, 4))
  expect(asked.slice(2).map(({ page }) => page)).toEqual([1, 2])
  for (const lost of [2, 3, 4, 5]) await asked[lost].answer(failure)
  await vi.waitFor(() => expect([list.rows, list.state]).toEqual([[2], 'failed']))

  list.next()
  expect(asked.slice(6).map(({ page }) => page)).toEqual([1, 2])
  await asked[6].answer(rows(2, 3))
  await asked[7].answer(rows(4))
  await vi.waitFor(() => expect([list.rows, list.state]).toEqual([[2, 3, 4], 'ended']))

  const refused = remove(3)
  expect(list.rows).toEqual([2, 4])
  answer(failure)
  await refused
  expect(list.rows).toEqual([2, 3, 4])
})
