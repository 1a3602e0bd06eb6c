import { askPoints } from '@/common/market'

/** A buyer's points of one points activity. */
interface PointsRow {
  have_integral?: number
  use_integral?: number
  /** Given, but not signed for yet. */
  SumSurplusNumber?: number
}

/** What a buyer can spend, and what waits for their signature; nothing when it can't be learned. */
export async function getUserStatistics(user_id: number) {
  const reply = await askPoints<{ result?: PointsRow[] | null }>('getUserStatistics', { user_id })
  if (!reply.ok) return
  const sum = (of: (row: PointsRow) => number) =>
    (reply.data.result ?? []).reduce((total, row) => total + of(row), 0)
  return {
    score: sum(({ have_integral = 0, use_integral = 0 }) => have_integral - use_integral),
    unscore: sum(row => row.SumSurplusNumber ?? 0),
  }
}
