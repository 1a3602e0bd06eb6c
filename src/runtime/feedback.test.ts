/*
 * Checks how toast, loading indicator and page changes share one state, and that a repeated
 * question is put once. Fake timers move the toast's time by hand. The state lives in the module,
 * so each test ends with it cleared.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  dialog,
  hideLoading,
  hideToast,
  questions,
  showLoading,
  shown,
  take,
  toast,
  turnTo,
} from './feedback'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

test('a toast shown while the loading indicator is up has its whole time after it', () => {
  showLoading()
  toast('已保存', { duration: 1000 })
  // These 5000 ms pass behind the indicator and don't count. The toast's 1000 start at
  // hideLoading: 900 leave it up, 100 more end it.
  vi.advanceTimersByTime(5000)
  hideLoading()
  vi.advanceTimersByTime(900)
  expect(shown.toast?.text).toBe('已保存')
  vi.advanceTimersByTime(100)
  expect(shown.toast).toBeUndefined()
})

test('a toast that was taken back does not return after the indicator', () => {
  showLoading()
  toast('旧')
  hideToast()
  hideLoading()
  expect(shown.toast).toBeUndefined()
})

test('the loading indicator stays with its page, and is gone from there too when it has ended', () => {
  showLoading('上传中')
  turnTo('next', 'form')
  // turnTo has already hidden the indicator, so this toast's 1500 ms start at once.
  toast('关注成功!')
  vi.advanceTimersByTime(1500)
  expect(shown).toMatchObject({ loading: undefined, toast: undefined })
  turnTo('form', 'next')
  expect(shown.loading).toBe('上传中')
  turnTo('next', 'form')
  hideLoading()
  turnTo('form', 'next')
  expect(shown.loading).toBeUndefined()
})

test('a double tap asks once, and what it leads to is done once', async () => {
  // The second dialog is dismissed at once and resolves to false.
  const answers = [dialog({ message: '确认删除吗？' }), dialog({ message: '确认删除吗？' })]
  expect(questions).toHaveLength(1)
  const [question] = questions
  if (take(question) && question.kind === 'dialog') question.answer(true)
  expect(await Promise.all(answers)).toEqual([true, false])
})
