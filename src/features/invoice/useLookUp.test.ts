// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { shown } from '@/runtime/feedback'
import { useLookUp } from './useLookUp'

test.each([
  ['another row takes the place of the first', 2, [undefined, 'second']],
  ['the same row gets one answer, the first', 1, ['first', undefined]],
])('a second tap on %s', async (_name, row, answers) => {
  const lookUp = useLookUp()
  const answer: ((found: string) => void)[] = []
  const ask = () => new Promise<string>(resolve => answer.push(resolve))
  const taps = [lookUp(1, ask), lookUp(row, ask)]
  answer[0]('first')
  expect(await taps[0]).toBe(answers[0])
  expect(Boolean(shown.loading)).toBe(!answers[0])
  answer[1]('second')
  expect(await taps[1]).toBe(answers[1])
  expect(shown.loading).toBeUndefined()
})
