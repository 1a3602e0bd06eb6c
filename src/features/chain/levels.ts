import type { ChainMember, ChainSums } from './members'

/** A level and the least figures for it: people, own spending and turnover, in cents. Lowest level first. */
export interface ChainLevel {
  level_name: string
  level_icon: string
  level_up1: number
  level_up2: number
  level_up3: number
}

/** The figures behind levels and the index. For a shop, `paid` and `turnover` are the same. */
export interface Standing {
  team_count: number
  paid: number
  turnover: number
}

export const memberStanding = ({
  team_count,
  paid,
  team_total,
}: Pick<ChainMember, 'team_count' | 'paid' | 'team_total'>): Standing => ({
  team_count: team_count ?? 0,
  paid: paid ?? 0,
  turnover: team_total ?? 0,
})

export function shopStanding({ Sumcount, Sumpaid }: Pick<ChainSums, 'Sumcount' | 'Sumpaid'>): Standing {
  const paid = Math.max(0, Sumpaid ?? 0)
  return { team_count: Math.max(0, Sumcount ?? 0), paid, turnover: paid }
}

/** The highest level whose figures are all reached, whatever those below it ask. */
export const levelOf = (levels: ChainLevel[], { team_count, paid, turnover }: Standing) =>
  Math.min(team_count, paid, turnover) < 0
    ? levels[0]
    : levels.findLast(
        ({ level_up1, level_up2, level_up3 }) =>
          team_count >= level_up1 && paid >= level_up2 && turnover >= level_up3,
      )

/** The way from one level to the next by a single figure. */
export interface Progress {
  from: string
  to: string
  /** Below 100 until the highest level is reached. */
  percent: number
  /** What is missing for the next level; nothing at the highest. */
  left?: number
}

export function progress(
  levels: ChainLevel[],
  figure: 'level_up1' | 'level_up3',
  value: number,
  isFromZero = false,
): Progress | undefined {
  if (!levels.length) return
  const next = levels.findIndex(level => value < level[figure])
  const at = next < 0 ? levels.length - 1 : Math.max(0, next - 1)
  const [level, above] = [levels[at], levels[at + 1]]
  if (!above) return { from: level.level_name, to: '最高等级', percent: 100 }

  const start = isFromZero && at === 0 ? 0 : level[figure]
  const percent = Math.round(((value - start) / (above[figure] - start)) * 100)
  return {
    from: level.level_name,
    to: above.level_name,
    percent: Math.min(99, Math.max(0, percent)),
    left: above[figure] - Math.max(0, value),
  }
}

/** What a team is worth, in cents: 200 yuan for each person, and 10 % of the turnover in each of 18 months. */
export const teamWorth = ({ team_count, turnover }: Pick<Standing, 'team_count' | 'turnover'>) => ({
  people: team_count * 200_00,
  sales: (turnover * 18) / 10,
})

export function assetIndex(standing: Parameters<typeof teamWorth>[0]) {
  const { people, sales } = teamWorth(standing)
  return people + sales
}

declare module '@/common/session' {
  interface SessionRecord {
    /** Of the dashboard that was opened last, for the page that explains the figures. */
    chainleveltable: ChainLevel[]
    summarized: Standing
  }
}
