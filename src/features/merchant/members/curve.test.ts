/*
 * Checks that the curve's scale ends at a round number and that counts land on the matching lines.
 */
import { expect, test } from 'vitest'
import { curveOf, roundUp } from './curve'

test.each([
  [0, 4],
  [3, 4],
  [7, 10],
  [11, 20],
  [401, 500],
])('a curve up to %i ends at %i', (value, most) => expect(roundUp(value)).toBe(most))

test('the highest count stands at the top line, and none at the ground', () => {
  // The scale ends at 10, so the lines stand for 0, 5 and 10.
  const { points, lines } = curveOf([0, 10, 5])
  const [ground, middle, ceiling] = lines.map(({ y }) => y)
  expect(points.map(({ y }) => y)).toEqual([ground, ceiling, middle])
  expect(points[0].x).toBeLessThan(points[1].x)
  expect(curveOf([])).toMatchObject({ points: [] })
})
