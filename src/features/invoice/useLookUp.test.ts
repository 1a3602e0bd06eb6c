// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { shown } from '@/runtime/feedback'
import { useLookUp } from './useLookUp'

test.each([
  ['another row takes the place of the first', 2, 'first', [undefined, 'second']],
  ['the same row gets one answer, the first', 1, 'first', ['first', undefined]],
  ['the same row counts where the first was lost', 1, undefined, [undefined, 'second']],
])('a second tap on %s', async (_name, row, first, answers) => {
  const lookUp = useLookUp()
  const answer: ((found?: string) => void)[] = []
  const ask = () => new Promise<string | undefined>(resolve => answer.push(resolve))
  // Both taps run before any answer comes, so ask has been called twice and answer[0] and
  // answer[1] belong to the taps in order.
  const taps = [lookUp(1, ask), lookUp(row, ask)]
  answer[0](first)
  expect(await taps[0]).toBe(answers[0])
  // An answer for a replaced row returns before hideLoading, so with row 2 the loading sign waits
  // for the second answer.
  expect(Boolean(shown.loading)).toBe(row !== 1)
  answer[1]('second')
  expect(await taps[1]).toBe(answers[1])
  expect(shown.loading).toBeUndefined()
})
