import { expect, test } from 'vitest'
import { breakLines, zoomFor } from './drawPoster'

test.each([
  ['一二三四五', ['一二三', '四五']],
  ['一二三\n\n四', ['一二三', '', '四']],
  ['🍊🍊🍊🍊', ['🍊🍊🍊', '🍊']],
  ['', ['']],
])('"%s" in lines of three', (text, lines) =>
  expect(breakLines(text, 3, line => Array.from(line).length)).toEqual(lines),
)

test.each([
  ['fills a square frame', 200, 200, 100, 0.5],
  ['fills it with the middle of a wider one', 180, 100, 100, 1],
  ['stays whole where most of it would be lost', 400, 100, 100, 0.25],
  ['stays whole when it is high', 100, 400, 100, 0.25],
])('a picture %s', (_, width, height, side, zoom) =>
  expect(zoomFor({ width, height }, { width: side, height: side })).toBe(zoom),
)
