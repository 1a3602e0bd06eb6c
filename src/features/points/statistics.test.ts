/*
 * Checks the sums over a buyer's activities with a mocked request: 300 - 50 + 10 gives 260, absent
 * numbers count as 0, and so does an absent list.
 */
import { expect, test, vi } from 'vitest'
import { apiaxios2 } from '@/common/request'
import { getUserStatistics } from './statistics'

vi.mock('@/common/request')

test.each([
  [[{ have_integral: 300, use_integral: 50, SumSurplusNumber: 20 }, { have_integral: 10 }], 260, 20],
  [[{ use_integral: 5 }, { SumSurplusNumber: 7 }], -5, 7],
  [undefined, 0, 0],
])('points of %o: %d to spend, %d to sign for', async (result, score, unscore) => {
  vi.mocked(apiaxios2).mockResolvedValue({ ok: true, data: { result } })
  expect(await getUserStatistics(5)).toEqual({ score, unscore })
})
