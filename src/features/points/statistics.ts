import { apiaxios2 } from '@/common/request'
import { settings } from '@/store/settings'

/** A buyer's points of one points activity. */
interface PointsRow {
  have_integral: number
  use_integral: number
  /** Given, but not signed for yet. */
  SumSurplusNumber: number
}

/** What a buyer can spend, and what waits for their signature; nothing when it can't be learned. */
export async function getUserStatistics(user_id: number) {
  const reply = await apiaxios2<{ result?: PointsRow[] | null }>({
    url: `${settings.integralAddress}/user/getUserStatistics`,
    data: { user_id },
    hideToast: true,
  })
  if (!reply.ok) return
  const sum = (of: (row: PointsRow) => number) =>
    (reply.data.result ?? []).reduce((total, row) => total + of(row), 0)
  return {
    score: sum(row => row.have_integral - row.use_integral),
    unscore: sum(row => row.SumSurplusNumber),
  }
}
