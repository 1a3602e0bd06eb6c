/*
 * Checks the price ranges, the request fields made from a filter and the removal of single
 * filters. Prices go in as cents, while the labels are in yuan.
 */
import { expect, test } from 'vitest'
import { type Filter, filterFields, priceRanges, setFilters } from './filter'

// 399 still has the fixed bounds and 400 is the first to be calculated. For 600 the quarters are
// 1.5, 3 and 4.5, rounded to 2, 3 and 5.
test.each([
  [0, ['0-10', '10-15', '15-25', '25以上']],
  [399, ['0-10', '10-15', '15-25', '25以上']],
  [400, ['0-1', '1-2', '2-3', '3以上']],
  [600, ['0-2', '2-3', '3-5', '5以上']],
  [1000, ['0-3', '3-5', '5-8', '8以上']],
])('goods up to %i cents have the ranges %j', (highest, texts) =>
  expect(priceRanges(highest).map(({ text }) => text)).toEqual(texts),
)

/**
 * At 400 the bounds are 1, 2 and 3 yuan, so index 1 runs from 100 to 200 cents.
 */
const range = (index: number): Filter => ({ ...priceRanges(400)[index], services: [] })

// `toEqual` ignores undefined fields, which is how category 0 passes as absent. The invoice
// service adds no field.
test.each<[string, Filter, object]>([
  ['nothing', { services: [] }, {}],
  ['the lowest range', range(0), { MaxPrice: 100 }],
  ['a middle range', range(1), { MixPriceNotNull: true, MixPrice: 100, MaxPrice: 200 }],
  ['the highest range', range(3), { MixPriceNotNull: true, MixPrice: 300 }],
  ['services', { services: ['包邮', '24小时发货', '正品发票'] }, { FreeShipping: true, IsFast: true }],
  [
    'a brand',
    { services: [], brand: { brand: '极光', goods_cateGoryID: 7 } },
    { Brand: '极光', GoodsCateGoryID: 7 },
  ],
  [
    'a brand of many categories',
    { services: [], brand: { brand: '极光', goods_cateGoryID: 0 } },
    { Brand: '极光' },
  ],
])('the mall is asked for %s', (_what, filter, fields) => expect(filterFields(filter)).toEqual(fields))

test('each set filter is named and can be taken away alone', () => {
  const brand = { brand: '极光', goods_cateGoryID: 7 }
  const filter: Filter = { low: 1999, services: ['包邮', '七天无理由'], brand }
  // The order is price, services, brand.
  expect(setFilters(filter)).toEqual([
    { text: '19.99元以上', without: { services: filter.services, brand } },
    { text: '包邮', without: { ...filter, services: ['七天无理由'] } },
    { text: '七天无理由', without: { ...filter, services: ['包邮'] } },
    { text: '极光', without: { low: 1999, services: filter.services } },
  ])
  expect(setFilters({ services: [] })).toEqual([])
})
