/*
 * Works the pure functions for poster texts and background placement through small numbers that
 * can be checked by hand.
 */
import { expect, test } from 'vitest'
import { firstBoxes, firstPlace, kept, resized, withBox, withoutBox, zoomedAt } from './greeting'

test('texts are numbered on, and the last one stays', () => {
  const only = firstBoxes()
  expect(withoutBox(only, 1)).toBe(only)
  // The boxes are now 1, 2 and 3. Removing 2 only hides it, so the next number is taken from the
  // last box: 3 + 1 = 4.
  const three = withBox(withBox(only))
  const left = withBox(withoutBox(three, 2))
  expect(left.filter(({ isshow }) => isshow).map(({ ID }) => ID)).toEqual([1, 3, 4])
})

test.each([
  [18, 1, 20],
  [120, 1, 120],
  [10, -1, 10],
] as const)('a text of %i, one step %i: %i', (size, direction, result) =>
  expect(resized(size, direction)).toBe(result),
)

const screen = { width: 400, height: 800 }

test('a high picture fills the screen, a wide one lies whole in its middle', () => {
  // At full width the picture is 640 high. 800 / 640 = 1.25 lies between 1 and 1.5, so it is
  // zoomed, and its 500 pixels of width overhang by 50 on either side.
  expect(firstPlace({ width: 400, height: 640 }, screen)).toEqual({ zoom: 1.25, left: -50, top: 0 })
  expect(firstPlace({ width: 800, height: 400 }, screen)).toEqual({ zoom: 1, left: 0, top: 300 })
})

test('a picture is enlarged around the fingers, up to five times, and stays on the screen', () => {
  const picture = { width: 400, height: 800 }
  const start = { zoom: 1, left: 0, top: 0 }
  const larger = zoomedAt(start, 2, 100, 200)
  expect(larger).toEqual({ zoom: 2, left: -100, top: -200 })
  expect(zoomedAt(larger, 10, 0, 0).zoom).toBe(5)
  // Doubled, the picture is 800 by 1600, so left may run from -400 to 0 and top from -800 to 0.
  expect(kept({ zoom: 2, left: 50, top: -2000 }, picture, screen)).toEqual({ zoom: 2, left: 0, top: -800 })
})
