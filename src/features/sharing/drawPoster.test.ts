import { expect, test } from 'vitest'
import { breakLines } from './drawPoster'

test.each([
  ['一二三四五', ['一二三', '四五']],
  ['一二三\n\n四', ['一二三', '', '四']],
  ['🍊🍊🍊🍊', ['🍊🍊🍊', '🍊']],
  ['', ['']],
])('"%s" in lines of three', (text, lines) =>
  expect(breakLines(text, 3, line => Array.from(line).length)).toEqual(lines),
)
