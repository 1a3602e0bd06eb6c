/*
 * Checks the wording of first, middle and last levels in both scales, with turnover given in
 * cents.
 */
import { expect, test } from 'vitest'
import { levelRange, scales } from './texts'

const level = (level_up1: number, level_up3: number) => ({
  level_name: '',
  level_icon: '',
  level_up1,
  level_up2: 0,
  level_up3,
})
const levels = [level(0, 0), level(50, 350_000), level(200, 1_500_000)]

test.each([
  ['people', ['市场规模<50', '50≤市场规模<200', '市场规模≥200']],
  ['money', ['营业额<3500.00元', '3500.00元≤营业额<1.50万元', '营业额≥1.50万元']],
] as const)('each level says from where to where it reaches: %s', (scale, ranges) => {
  expect(levels.map((_, index) => levelRange(levels, index, scales[scale]))).toEqual(ranges)
  // A list of one level has its first level also as its last, which must read as open upwards.
  expect(levelRange([levels[1]], 0, scales[scale])).toContain('≥')
})
