import type { GoodsCard } from '@/features/goods/card'

/** How a box presents its goods. */
export interface Box {
  heading: string
  icon: string
  /** The best three wear a badge and show what they cost before. */
  ranked?: boolean
  /** Stands before the price. */
  label?: string
  tag?: string
  hot?: boolean
  /** Names the goods by their category. */
  byCategory?: boolean
}

const topBoxes: Box[] = [
  { heading: '降价榜单 零元购', icon: 'medal', ranked: true },
  { heading: '大牌正品 官方补贴 零元购', icon: 'gem' },
  { heading: '人气爆款', icon: 'fire', tag: '热卖', hot: true, byCategory: true },
  { heading: '限时大促', icon: 'clock', tag: '限时', label: '大促价' },
  { heading: '积分好物', icon: 'gold-coin', tag: '精选' },
]
export const lowerBox: Box = { heading: '天天低价', icon: 'like', tag: '好价', label: '低价' }

const boxSize = 3
const topSize = topBoxes.length * boxSize
/** The index of the first item for the lower boxes; those between are not shown. */
const lowerStart = 20

export function sortIntoBoxes(goods: GoodsCard[]) {
  return {
    top: topBoxes.map((box, index) => ({
      box,
      goods: goods.slice(index * boxSize, (index + 1) * boxSize),
    })),
    /** Fewer goods are shown without ranks. */
    isFull: goods.length >= topSize,
    lower: goods.slice(lowerStart),
  }
}
