import { expect, test } from 'vitest'
import type { Reply } from './request'
import { useAnswer } from './useAnswer'

const lost: Reply<never> = { ok: false, why: 'failed', msg: '' }
const found = (data?: string): Reply<string | undefined> => ({ ok: true, data })

/** Answers in turn, and counts how often it was asked. */
function answering(...replies: Reply<string | undefined>[]) {
  const asked = { times: 0 }
  const answer = useAnswer(
    async () => replies[asked.times++],
    text => text,
  )
  return { answer, asked }
}

test.each([
  ['one that was never asked for', false, [found('a')], [true, 'a', 1]],
  ['one on its way', true, [found('a')], [true, 'a', 1]],
  ['that there is none', true, [found()], [true, undefined, 1]],
  ['one that was lost', true, [lost, found('a')], [true, 'a', 2]],
  ['one lost twice: it stays unknown', true, [lost, lost], [false, undefined, 2]],
])('a step waits for an answer: %s', async (_, isAsked, replies, expected) => {
  const { answer, asked } = answering(...replies)
  if (isAsked) answer.renew()
  await answer.settle()
  expect([answer.isKnown, answer.value, asked.times]).toEqual(expected)
})

test('what is known stays when a renewal is lost', async () => {
  const { answer } = answering(found('a'), lost)
  await answer.renew()
  await answer.renew()
  expect(answer.value).toBe('a')
})

test('the answer to an earlier question is dropped', async () => {
  const { answer } = answering(found('red'), found('blue'))
  const first = answer.renew()
  answer.clear()
  await Promise.all([first, answer.renew()])
  expect(answer.value).toBe('blue')
})

test('a step is not content with an answer that a newer request has made obsolete', async () => {
  const arrivals: (() => void)[] = []
  const ask = () =>
    new Promise<Reply<string | undefined>>(resolve => arrivals.push(() => resolve(found('now'))))
  const answer = useAnswer(ask, text => text)
  answer.renew()
  const step = answer.settle().then(() => answer.value)
  answer.renew()
  arrivals[0]()
  setTimeout(arrivals[1])
  expect(await step).toBe('now')
})
