import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { hideLoading, hideToast, showLoading, shown, toast } from './feedback'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

test('a toast shown while the loading indicator is up has its whole time after it', () => {
  showLoading()
  toast('已保存', { duration: 1000 })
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
