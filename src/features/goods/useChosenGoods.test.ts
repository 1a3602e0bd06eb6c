/*
 * Runs the chosen goods on fake time, with sources that answer after a set delay, to see where the
 * goods end up among the list's own. The first test varies which source misses the 300 ms of
 * patience; the second covers a refresh and a return to the page.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { shallowRef } from 'vue'
import { toGoodsCard } from './card'
import { useChosenGoods } from './useChosenGoods'

beforeEach(() => void vi.useFakeTimers())

/**
 * Holds the listener that `useChosenGoods` gives to `onShow`, so that a test can play the return
 * to the page.
 */
let comeBack = () => {}
vi.mock('@/runtime/page', () => ({ onShow: (listener: () => void) => (comeBack = listener) }))

const goods = (...ids: number[]) => ids.map(ID => toGoodsCard({ ID, name: '', marketPrice: 100 }))
const after = (delay: number, ...ids: number[]) =>
  new Promise<ReturnType<typeof goods>>(resolve => setTimeout(resolve, delay, goods(...ids)))

// Goods 3 and 4 are the list's own. A late group gets the list's length, 2, as its place, so a
// late 1 gives 2, 3, 4, 1. When both are late they share place 2 and still keep the order of their
// sources.
test.each([
  ['in time', 10, 20, [1, 2, 3, 4]],
  ['in time, the second first', 20, 10, [1, 2, 3, 4]],
  ['too late for the first', 8000, 20, [2, 3, 4, 1]],
  ['too late for both', 8000, 9000, [3, 4, 1, 2]],
])('chosen goods that come %s', async (_, first, second, order) => {
  const list = shallowRef(goods())
  const chosen = useChosenGoods([() => after(first, 1), () => after(second, 2)], () => list.value)
  chosen.load()
  chosen.inTime().then(() => (list.value = goods(3, 4)))
  // Past the patience of 300 ms, so the list's own goods must show even while sources are still
  // searching.
  await vi.advanceTimersByTimeAsync(400)
  expect(chosen.rows.map(({ ID }) => ID)).toEqual(expect.arrayContaining([3, 4]))
  await vi.advanceTimersByTimeAsync(10_000)
  expect(chosen.rows.map(({ ID }) => ID)).toEqual(order)
})

test('chosen goods keep their place when they come late to a refresh, and show their new price to who comes back', async () => {
  const list = shallowRef(goods(3, 4))
  let price = 100
  let delay = 10
  // The delay is read when the search starts, but the price only when it ends.
  const find = async () => (await after(delay, 1, 2)).map(item => ({ ...item, price }))
  const chosen = useChosenGoods([find], () => list.value)
  const shown = () => chosen.rows.map(item => `${item.ID}: ${item.price}`)
  chosen.load()
  await vi.advanceTimersByTimeAsync(400)

  price = 200
  delay = 8000
  // Goods 1 and 2 already stand at place 0, and a late answer takes over that place instead of
  // going behind 3 and 4.
  chosen.load()
  chosen.inTime()
  await vi.advanceTimersByTimeAsync(9000)
  expect(shown()).toEqual(['1: 200', '2: 200', '3: 100', '4: 100'])

  price = 300
  comeBack()
  await vi.advanceTimersByTimeAsync(9000)
  expect(shown()).toEqual(['1: 300', '2: 300', '3: 100', '4: 100'])
})
