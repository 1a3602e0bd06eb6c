import { askPoints } from '@/common/market'

/** A buyer's points of one points activity. */
interface PointsRow {
  have_integral?: number | null
  use_integral?: number | null
  /** Given, but not signed for yet. */
  SumSurplusNumber?: number | null
}

/** What a buyer can spend, and what waits for their signature; nothing when it can't be learned. */
export async function getUserStatistics(user_id: number) {
  const reply = await askPoints<{ result?: PointsRow[] | null }>('getUserStatistics', { user_id })
  if (!reply.ok) return
  const sum = (of: (row: PointsRow) => number) =>
    (reply.data.result ?? []).reduce((total, row) => total + of(row), 0)
  return {
    score: sum(row => (row.have_integral ?? 0) - (row.use_integral ?? 0)),
    unscore: sum(row => row.SumSurplusNumber ?? 0),
  }
}
