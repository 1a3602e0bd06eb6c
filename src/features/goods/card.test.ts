/*
 * Checks that rows of both sources become the same kind of card without losing their own fields.
 */
import { expect, test } from 'vitest'
import { toGoodsCard } from './card'
import type { ChainGoodsRecord, GoodsRecord } from './records'

test.each<[string, GoodsRecord | ChainGoodsRecord, object]>([
  [
    'main server',
    {
      ID: 5,
      name: '蓝莓',
      marketPrice: 1990,
      GoodsBannerImgs: 'a.png,b.png',
      totalSellCount: 7,
      integral_res: 3,
    },
    { ID: 5, goods_thumb: 'a.png', price: 1990, total_sell_count: 7, integral_res: 3 },
  ],
  [
    'marketing service',
    { ID: 90, goods_id: 5, name: '蓝莓', marketPrice: 1990, icon: 'chain.png', IntegralRes: 3 },
    { ID: 5, goods_thumb: '', total_sell_count: 0, chain_icon: 'chain.png', integral_res: 3 },
  ],
])('a card of the %s keeps its record', (_, row, fields) => {
  // `fields` comes last because a card may replace what the row says: the marketing row's `ID` 90
  // gives way to its `goods_id` 5.
  expect(toGoodsCard(row)).toMatchObject({ ...row, ...fields })
})
