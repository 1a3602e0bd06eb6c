import { askMarket } from '@/common/market'
import { teamWorth } from './levels'

/** What a buyer's team has done; amounts are in cents. */
export interface TeamFigures {
  sum_team_count?: number
  sum_team_total?: number
  sum_cash_back?: number
}

/** Nothing when it can't be learned. */
export async function getChainUserSumCashBack(user_id: number): Promise<TeamFigures | undefined> {
  const reply = await askMarket<{ number?: TeamFigures | null }>('getChainUserSumCashBack', { user_id })
  return reply.ok ? (reply.data.number ?? {}) : undefined
}

/** The parts of a buyer's assets, in cents. A point is worth a cent; figures below 0 count as none. */
export function assetParts(score: number, team: TeamFigures) {
  const figure = (value = 0) => Math.max(0, value)
  const { people, sales } = teamWorth({
    team_count: figure(team.sum_team_count),
    turnover: figure(team.sum_team_total),
  })
  return { points: score, people, sales: Math.round(sales), cashBack: figure(team.sum_cash_back) }
}

export function assetSum(score: number, team: TeamFigures) {
  const { points, people, sales, cashBack } = assetParts(score, team)
  return points + people + sales + cashBack
}
