/*
 * Pins down which results page a search leads to, and with which parameters, for each way the
 * search page can be opened.
 */
import { expect, test } from 'vitest'
import type { Query } from '@/runtime/address'
import { resultsAddress } from './results'

const goods = '/pages/goods/goods-list/searchgoods-list'
const shops = '/pages/shop/shop-list/search-shop-list'

// The order of precedence shows in the rows: `shopid` overrides the kind and drops the service,
// and `fromshop` overrides `cfu`. Parameters without a value must not appear in the address.
test.each<[string, Query, number, string]>([
  ['goods', {}, 0, `${goods}?search=a`],
  ['shops', {}, 1, `${shops}?search=a`],
  ['the services of a shop', { service: '314' }, 0, `${goods}?search=a&service=314`],
  ['shops, from the services of a shop', { service: '314' }, 1, `${shops}?search=a&service=314`],
  ['a shop, whatever the kind', { shopid: '301', service: '314' }, 1, `${goods}?search=a&shopid=301`],
  ["somebody's chain", { cfu: '5', chainid: '2' }, 0, `${goods}?search=a&UserID=5&ChainID=2`],
  ['a chain from its shop', { cfu: '5', fromshop: '301' }, 0, `${goods}?search=a&shopid=301`],
])('%s', (_what, query, kind, address) => expect(resultsAddress(query, kind, 'a')).toBe(address))
