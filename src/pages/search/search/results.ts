import { buildAddress, type Query } from '@/runtime/address'

export const kinds = [
  { name: '商品', placeholder: '请输入商品名称', history: 'hislist' },
  { name: '店铺', placeholder: '请输入店铺名称', history: 'hislist_good' },
] as const

const goodsResults = '/pages/goods/goods-list/searchgoods-list'
const shopResults = '/pages/shop/shop-list/search-shop-list'

/** Somebody's chain is searched: for its goods alone. */
export const isChainSearch = ({ cfu, fromshop }: Query) => !!(cfu || fromshop)

/** Where a word leads, from a search page that was opened with `query`. */
export function resultsAddress(query: Query, kind: number, search: string) {
  const { shopid, service, cfu, chainid, fromshop } = query
  if (shopid) return buildAddress(goodsResults, { search, shopid })
  if (fromshop) return buildAddress(goodsResults, { search, shopid: fromshop, service })
  if (cfu) return buildAddress(goodsResults, { search, UserID: cfu, ChainID: chainid, service })
  return buildAddress(kind === 1 ? shopResults : goodsResults, { search, service })
}
