import { expect, test } from 'vitest'
import { getEmojiArr } from './emoji'

test('the table is one list or pages in its order', () => {
  const all = getEmojiArr()
  expect(all[0]).toEqual({ url: '100.gif', alt: '[微笑]' })
  expect(all[99]).toEqual({ url: '199.gif', alt: '[挥手]' })
  const pages = getEmojiArr(24)
  expect(pages.map(page => page.length)).toEqual([24, 24, 24, 24, 4])
  expect(pages.flat()).toEqual(all)
})
