/*
 * Checks the short texts on a goods card in each layout: sales, points, marks, price,
 * struck-through price and name. Cards are built by `toGoodsCard` from a small record, so the
 * price under test begins as `marketPrice`.
 */
import { expect, test } from 'vitest'
import { toGoodsCard } from './card'
import {
  type CardLayout,
  cardMarks,
  cardName,
  cardPrice,
  referencePrice,
  salesText,
  sell,
  showmoun,
} from './cardTexts'
import type { GoodsRecord } from './records'

/**
 * The freight of 800 keeps the mark for free delivery away unless a case sets it to 0.
 */
const card = (fields: Partial<GoodsRecord>) =>
  toGoodsCard({ ID: 1, name: '云南蓝莓', marketPrice: 1990, freight: 800, ...fields })

const marks = (fields: Partial<GoodsRecord>, layout: CardLayout) =>
  cardMarks(card(fields), layout).map(mark => mark.text)

const price = (fields: Partial<GoodsRecord>, layout: CardLayout) => {
  const { cents, points } = cardPrice(card(fields), layout)
  return `${cents}${points}`
}

// Above 100000 the count is rounded to whole steps of 100000: 150000 / 100000 rounds to 2 and
// reads 20万+. Exactly 10000 is a case of its own in `sell`; as points, the same number stays
// 10000.
test.each([
  [-1, '0', '热销中'],
  [0, '0', '热销中'],
  [1, '1', '已售1'],
  [9999, '9999', '已售9999'],
  [10000, '1.0万', '已售1.0万'],
  [100000, '10.0万', '已售10.0万'],
  [100001, '10万+', '已售10万+'],
  [150000, '20万+', '已售20万+'],
])('%i sales read %s', (count, short, text) => {
  expect([sell(count), salesText(count)]).toEqual([short, text])
})

test.each([
  [10000, '10000'],
  [10001, '1.0万'],
  [12345, '1.2万'],
])('%i points read %s', (points, text) => expect(showmoun(points)).toBe(text))

// Each point pays one cent: 1990 - 500 leaves ¥14.9, and 2000 points leave ¥0 rather than less. A
// row promises returns unless `service` is '0', hence that value in cases about other marks. A
// guide label beside `max_value` needs a freight above 0 and a layout other than the row.
test.each<[string, Partial<GoodsRecord>, CardLayout, string[]]>([
  ['nothing special', {}, 'grid', []],
  ['points given, before points given back', { integral_res: 12345, rebate: 5 }, 'grid', ['赠1.2万分']],
  ['points given back', { integral_res: 0, rebate: 12345 }, 'row', ['返12345积分', '7天无理由退换货']],
  ['points that pay in part', { max_value: 500 }, 'grid', ['¥14.9+500分']],
  ['points that pay for all', { max_value: 2000 }, 'grid', ['¥0+2000分']],
  ['points that pay for all, where the price says so', { max_value: 2000 }, 'points', []],
  ['points that pay in part, on a points page', { max_value: 500 }, 'points', ['¥14.9+500分']],
  ['the city of a service', { city_name: '上海市', integral_res: 5 }, 'grid', ['上海市', '赠5分']],
  ['free delivery', { freight: 0, service: '0' }, 'row', ['包邮']],
  ['a guide label', { shopping_guide: '上新,#f60' }, 'grid', ['上新']],
  [
    'a guide label that gives way',
    { shopping_guide: '上新,#f60', max_value: 500, freight: 0 },
    'grid',
    ['¥14.9+500分', '包邮'],
  ],
  [
    'a guide label beside points that pay in part',
    { shopping_guide: '上新,#f60', max_value: 500 },
    'grid',
    ['¥14.9+500分', '上新'],
  ],
  [
    'a guide label that a row has no room for',
    { shopping_guide: '上新,#f60', max_value: 500, service: '0' },
    'row',
    ['¥14.9+500积分'],
  ],
])('marks for %s', (_, fields, layout, texts) => expect(marks(fields, layout)).toEqual(texts))

test('a guide label has its own colour', () => {
  expect(cardMarks(card({ shopping_guide: '上新,#f60' }), 'grid')[0].colour).toBe('#f60')
})

// Only the points layout lets points replace the price, and only if they cover all of it: 1989
// points are one short of 1990.
test.each<[Partial<GoodsRecord>, CardLayout, string]>([
  [{}, 'grid', '1990'],
  [{ max_value: 1990 }, 'grid', '1990'],
  [{ max_value: 1989 }, 'points', '1990'],
  [{ max_value: 1990 }, 'points', '0+1990分'],
])('the price of %o in a %s list is %s', (fields, layout, text) => expect(price(fields, layout)).toBe(text))

test('a grid shows twenty characters of a name, a row all', () => {
  // The spaces around the name are trimmed before the cut, so they take none of the twenty places.
  const goods = card({ name: ` ${'甲'.repeat(25)} ` })
  expect(cardName(goods, 'grid')).toBe('甲'.repeat(20))
  expect(cardName(goods, 'row')).toBe('甲'.repeat(25))
})

// Free delivery hides the old price only where points are written out; a grid still shows it.
test.each([
  ['written', 800, 2500],
  ['written', 0, 0],
  ['grid', 0, 2500],
] as const)('a %s list with freight of %i strikes through %i', (layout, freight, cents) =>
  expect(referencePrice(card({ freight, virtually_price: 2500 }), layout)).toBe(cents),
)
