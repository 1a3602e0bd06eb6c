/*
 * Checks how the emoji table is cut into pages, and which bracketed names in a text become emojis.
 */
import { expect, test } from 'vitest'
import { getEmojiArr, readEmojis } from './emoji'

test('the table is one list or pages in its order', () => {
  const all = getEmojiArr()
  expect(all[0]).toEqual({ url: '100.gif', alt: '[微笑]' })
  expect(all[99]).toEqual({ url: '199.gif', alt: '[挥手]' })
  const pages = getEmojiArr(24)
  // 100 emojis fill four pages of 24 and leave 4.
  expect(pages.map(page => page.length)).toEqual([24, 24, 24, 24, 4])
  expect(pages.flat()).toEqual(all)
})

test.each([
  ['你好[微笑][微笑]x', ['你好', '100', '100', 'x']],
  ['[abc][微|笑][微(笑)]', ['[abc]', '[微|笑][微(笑)]']],
  ['[[微笑]]<b>', ['[', '100', ']<b>']],
  ['', []],
])('the text %j has emojis where it names them', (text, pieces) => {
  const read = readEmojis(text, getEmojiArr())
  // An emoji is cut to its file's three digits; words stay whole.
  expect(read.map(piece => (typeof piece === 'string' ? piece : piece.url.slice(0, 3)))).toEqual(pieces)
})
