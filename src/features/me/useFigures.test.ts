/*
 * Checks which answers useFigure keeps when they arrive out of order, fail, or belong to a user
 * who has been replaced.
 */
import { expect, test } from 'vitest'
import { shallowRef } from 'vue'
import type { User } from '@/common/session'
import { useFigure } from './useFigures'

/** Answers come when the test gives them, by the order of their requests. */
function setUp() {
  const user = shallowRef<User | undefined>({ utoken: 'first' } as User)
  const answers: ((value?: number) => void)[] = []
  const figure = useFigure(user, () => new Promise<number | undefined>(resolve => answers.push(resolve)))
  return { user, figure, answers }
}

test('the answer to the latest request stays, unless that one failed', async () => {
  const { figure, answers } = setUp()
  const loads = [figure.load(), figure.load(), figure.load()]
  // Answer 2 sets shown to 2, so the late answer 1 is dropped, and the undefined third leaves the
  // 2 standing.
  answers[1](2)
  await loads[1]
  answers[0](1)
  answers[2](undefined)
  await Promise.all(loads)
  expect(figure.value).toBe(2)
})

test('another user starts without the figures of the one before', async () => {
  const { user, figure, answers } = setUp()
  const late = figure.load()
  user.value = { utoken: 'second' } as User
  // The token change has already raised shown to 1, so this answer of turn 1 no longer counts.
  answers[0](1)
  await late
  expect(figure.value).toBeUndefined()
})
