/*
 * Follows an address through parsing, the reading of its flags and the building of the bar, then
 * turns each entry back into an address. Comparing whole lists of strings pins the order of the
 * entries and of their parameters too.
 */
import { expect, test } from 'vitest'
import { buildAddress, parseAddress } from '@/runtime/address'
import { barEntries, readFront } from './front'

/** Each entry as the end of its address. */
const bar = (query: string) =>
  barEntries(readFront(parseAddress(`/?${query}`).query)).map(
    ({ name, path, query }) => `${name} ${buildAddress(path, query).replace('/pages/shop/shophome/', '')}`,
  )

// With `flagship` set, `shopcss` no longer picks the home, and `havesuper` is dropped from the
// links. An empty `flagship=` counts as unset; `havesuper` then reaches the other entries but not
// the home.
test.each([
  [
    'shopid=9',
    [
      '首页 samehome?shopid=9',
      '全部商品 shophome?shopid=9',
      '店铺消息 shopmsg?shopid=9',
      '我的 shopuser?shopid=9',
    ],
  ],
  [
    'id=9&shopcss=true&haveservices=true',
    [
      '首页 apphome?id=9&shopcss=true&haveservices=true',
      '服务 shopservices?shopid=9&haveservices=true&shopcss=true',
      '全部商品 shophome?shopid=9&haveservices=true&shopcss=true',
      '店铺消息 shopmsg?shopid=9&haveservices=true&shopcss=true',
      '我的 shopuser?shopid=9&haveservices=true&shopcss=true',
    ],
  ],
  [
    'shopid=9&flagship=true&havesuper=1&shopcss=1',
    [
      '首页 jingdongs?shopid=9&flagship=true',
      '全部商品 shophome?shopid=9&flagship=true',
      '店铺消息 shopmsg?shopid=9&flagship=true',
      '我的 shopuser?shopid=9&flagship=true',
    ],
  ],
  [
    'shopid=9&flagship=&havesuper=true',
    [
      '首页 samehome?shopid=9',
      '全部商品 shophome?shopid=9&havesuper=true',
      '店铺消息 shopmsg?shopid=9&havesuper=true',
      '我的 shopuser?shopid=9&havesuper=true',
    ],
  ],
])('the bar of a page opened with %s', (query, entries) => {
  expect(bar(query)).toEqual(entries)
})
