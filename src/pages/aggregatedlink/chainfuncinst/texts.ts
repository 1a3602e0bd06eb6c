/*
 * Holds the texts that explain a chain's levels: ranges worded from the level's own figure and
 * that of the next one up, and fixed advice.
 */
import { figure } from '@/features/chain/figure'
import type { ChainLevel } from '@/features/chain/levels'

interface Scale {
  name: string
  value: (level: ChainLevel) => string
}
export const scales = {
  people: { name: '市场规模', value: ({ level_up1 }) => String(level_up1) },
  money: { name: '营业额', value: ({ level_up3 }) => figure(level_up3 / 100, '元') },
} satisfies Record<string, Scale>

/** From which figure to which a level reaches. */
export function levelRange(levels: ChainLevel[], index: number, { name, value }: Scale) {
  const [level, above] = [levels[index], levels[index + 1]]
  // The last level is looked for before the first, so a single level starting at 50 people reads
  // 市场规模≥50 and never looks for a level above it.
  if (!above) return `${name}≥${value(level)}`
  return index ? `${value(level)}≤${name}<${value(above)}` : `${name}<${value(above)}`
}

export const advice = {
  team: [
    [
      '1.加强培训与支持',
      '为新加入的推广者讲解商品知识、推广技巧和客户服务，并请有经验的推广者带一带，让每个人都能更快上手。',
    ],
    [
      '2.建立良好的团队氛围,明确团队目标与愿景',
      '积极的团队文化让成员有归属感；目标清楚、人人理解，大家才会朝同一个方向努力。',
    ],
  ],
  money: [
    ['1.建立完善的推广体系', '制定清楚的推广政策、佣金分配和下级成员的管理规则，让每一份付出都有回报。'],
    ['2.提供培训和支持', '为成员提供培训、技术和客户支持，帮助他们解决推广中遇到的问题。'],
    ['3.提供优质和多样化的产品', '好而丰富的商品带来满意和口碑，也带来更多推广的机会。'],
  ],
} as const
