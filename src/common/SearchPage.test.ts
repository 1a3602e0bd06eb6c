// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { pageKey } from '@/runtime/page'
import type { Page } from '@/runtime/stack'
import { searchHistory } from './useSearchHistory'
import SearchPage from './SearchPage.vue'

// Without a factory, vitest puts a mock in place of the module; the two below get hand-made ones,
// an icon that draws nothing and an empty style.
vi.mock('@/runtime/useLayer')
vi.mock('vant/es', () => ({ Icon: () => null }))
vi.mock('vant/es/icon/style/index', () => ({}))

beforeEach(() => localStorage.clear())

test('searching answers and remembers the word; the history searches again and can be emptied', async () => {
  const onReturn = vi.fn()
  const root = document.createElement('div')
  const app = createApp(SearchPage, { from: 'order', onReturn })
  app.provide(pageKey, {} as Page).mount(root)
  const field = root.querySelector('input')!

  async function search(text: string) {
    // Setting the value from code fires no event, so one is dispatched for the listeners that a
    // typing user would set off.
    field.value = text
    field.dispatchEvent(new Event('input'))
    root.querySelector('form')!.dispatchEvent(new Event('submit'))
    await nextTick()
  }
  const words = () => [...root.querySelectorAll('li')].map(word => word.textContent)

  // Blanks before a word are dropped but the one after it stays, and the latest word comes first.
  await search('  脐橙 ')
  await search('苹果')
  // Only blanks: the field ends up empty, nothing joins the history, and onReturn is not called,
  // as the three calls counted below show.
  await search('   ')
  expect(field.value).toBe('')
  expect(words()).toEqual(['苹果', '脐橙 '])

  // The older word stands last; searching it again moves it to the front instead of listing it
  // twice.
  root.querySelector<HTMLElement>('li:last-child button')!.click()
  await nextTick()
  expect(words()).toEqual(['脐橙 ', '苹果'])
  expect(onReturn.mock.calls).toEqual([['脐橙 '], ['苹果'], ['脐橙 ']])

  root.querySelector<HTMLElement>('[aria-label=清除历史搜索]')!.click()
  await nextTick()
  expect(root.textContent).not.toContain('历史搜索')
  expect(searchHistory('order-hislist')).toEqual([])
})
