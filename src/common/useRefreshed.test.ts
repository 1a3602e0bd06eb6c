import { expect, test, vi } from 'vitest'
import { useRefreshed } from './useRefreshed'

const shown: (() => unknown)[] = []
vi.mock('@/runtime/page', () => ({
  onShow: (listener: () => unknown) => shown.push(listener),
  onPullDownRefresh: () => {},
}))

test('a late answer does not replace a newer one, and a lost one replaces nothing', async () => {
  const answers: ((rows?: number[]) => void)[] = []
  const part = useRefreshed<number>(() => new Promise(resolve => answers.push(resolve)))
  const loads = [shown[0](), shown[0]()]
  answers[1]([2])
  answers[0]([1])
  await Promise.all(loads)
  expect(part.rows).toEqual([2])
  const lost = shown[0]()
  answers[2]()
  await lost
  expect([part.rows, part.failed]).toEqual([[2], false])
})

test.each([
  ['before', [0, 1]],
  ['after', [1, 0]],
])('an answer that comes %s a later request is lost is shown', async (_, order) => {
  const answers: ((rows?: number[]) => void)[] = []
  const part = useRefreshed<number>(() => new Promise(resolve => answers.push(resolve)))
  const loads = [shown.at(-1)!(), shown.at(-1)!()]
  for (const request of order) {
    answers[request](request ? undefined : [1])
    await loads[request]
  }
  expect([part.rows, part.failed]).toEqual([[1], false])
})
