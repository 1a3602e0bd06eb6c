// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest'
import { rememberSearch, searchHistory } from './useSearchHistory'
import { setStorage } from './session'

beforeEach(() => localStorage.clear())

const full = ['j', 'i', 'h', 'g', 'f', 'e', 'd', 'c', 'b', 'a']

test.each([
  ['the first word', [], 'a', ['a']],
  ['a repeated word moves to the front', ['b', 'a'], 'a', ['a', 'b']],
  ['letter case counts', ['a'], 'A', ['A', 'a']],
  ['a new word pushes the oldest out', full, 'k', ['k', ...full.slice(0, 9)]],
  ['a repeated word in a full history takes the oldest with it', full, 'j', full.slice(0, 9)],
  ['the repeated oldest word', full, 'a', ['a', ...full.slice(0, 9)]],
])('%s', (_, history, word, after) => {
  setStorage({ 'order-hislist': history, hislist: ['other'] })
  rememberSearch('order-hislist', word)
  expect(searchHistory('order-hislist')).toEqual(after)
  expect(searchHistory('hislist')).toEqual(['other'])
})
