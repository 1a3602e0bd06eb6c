/*
 * Pins what groundForWhite gives back for a ground kept, darkened or not written as six hex
 * digits.
 */
import { expect, test } from 'vitest'
import { groundForWhite } from './contrast'

// Red falls by 2% a step, rounded down: 255, 249, 244, 239, 234, which is ea.
test.each([
  ['is dark enough', '#5563cf', '#5563cf'],
  ['is too light', '#ffffff', '#757575'],
  ['keeps its hue', '#ff0000', '#ea0000'],
  ['is written in words', 'red', 'red'],
])('a ground that %s', (_, chosen, ground) => expect(groundForWhite(chosen)).toBe(ground))
