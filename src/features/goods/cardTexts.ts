import { cutText, tenThousands } from '@/common/text'
import type { GoodsCard } from './card'

/**
 * How a list shows its goods: two to a row, two to a row with the price in points first or with points written
 * out, or one to a row.
 * The layouts differ in these values and in the card's style.
 */
const layouts = {
  grid: { nameLength: 20, gift: '赠', unit: '分', count: showmoun },
  points: { nameLength: 20, gift: '赠', unit: '分', count: showmoun },
  written: { nameLength: 20, gift: '返', unit: '积分', count: String },
  row: { nameLength: Infinity, gift: '返', unit: '积分', count: String },
}

export type CardLayout = keyof typeof layouts

/** A number of points, short enough for a mark. */
export function showmoun(points: number): string {
  return tenThousands(points, 1)
}

/** A number of sales, ever rougher as it grows. */
export function sell(count: number): string {
  if (count > 100000) return `${Math.round(count / 100000) * 10}万+`
  return count === 10000 ? '1.0万' : tenThousands(Math.max(0, count), 1)
}

export const salesText = (count: number) => (count > 0 ? `已售${sell(count)}` : '热销中')

/** The image host draws the picture at this height. */
export const changeheight = (picture: string, height = 200) => `${picture}?h=${height}`

export function cardName({ name = '' }: GoodsCard, layout: CardLayout) {
  return cutText(name.trim(), layouts[layout].nameLength)
}

interface Mark {
  text: string
  kind: 'points' | 'promise' | 'guide' | 'city'
  colour?: string
}

export function cardMarks(goods: GoodsCard, layout: CardLayout, hidesReturns = false): Mark[] {
  const { gift, unit, count } = layouts[layout]
  const { price, freight, max_value: most = 0 } = goods
  // A service is only of use in its own city, so its card names that.
  const marks: Mark[] = goods.city_name ? [{ kind: 'city', text: goods.city_name }] : []

  const given = goods.integral_res || goods.rebate
  if (given) marks.push({ kind: 'points', text: `${gift}${count(given)}${unit}` })
  // The points layout says in the price itself when points alone can pay.
  if (most && (layout !== 'points' || price > most)) {
    marks.push({ kind: 'points', text: `¥${Math.max(0, price - most) / 100}+${count(most)}${unit}` })
  }
  if (freight === 0) marks.push({ kind: 'promise', text: '包邮' })
  if (layout === 'row' && !hidesReturns && goods.service !== '0')
    marks.push({ kind: 'promise', text: '7天无理由退换货' })
  if (goods.shopping_guide && (!most || (freight && layout !== 'row'))) {
    const [text, colour] = goods.shopping_guide.split(',')
    marks.push({ kind: 'guide', text, colour })
  }
  return marks
}

/** The price that is struck through, in cents; 0 is none. Beside points written out, free delivery takes its place. */
export const referencePrice = ({ virtually_price = 0, freight }: GoodsCard, layout: CardLayout) =>
  layout === 'written' && freight === 0 ? 0 : virtually_price

/** What is to pay, and the points that come to it where points alone can pay. */
export function cardPrice({ price, max_value: most = 0 }: GoodsCard, layout: CardLayout) {
  const pointsPay = layout === 'points' && most > 0 && price <= most
  return { cents: pointsPay ? 0 : price, points: pointsPay ? `+${showmoun(most)}分` : '' }
}
