import { askMarket } from '@/common/market'
import type { PageOf, Paging } from '@/common/usePagedList'
import type { Reply } from '@/common/request'
import { buyer, signedIn } from '@/common/session'
import { type GoodsCard, toGoodsCards } from '@/features/goods/card'
import { onSale, searchGoods } from '@/features/goods/categoryGoods'
import { services } from '@/features/goods/categoryHosts'
import type { GoodsRecord } from '@/features/goods/records'
import type { Parameters, Query } from '@/runtime/address'
import type { Brand } from './filter'

/** Where a search looks for goods. */
export interface GoodsSource {
  /** Goods that match the word, or all of them; `choice` sorts and narrows where the source can. */
  load: (word: string, paging: Paging, choice: Parameters) => Promise<Reply<PageOf<GoodsCard>>>
  /** Present where goods can be sorted and narrowed. */
  choices?: {
    brands: (word: string) => Promise<Brand[]>
    highestPrice: (word: string) => Promise<number>
  }
  /** Goes along to the goods page. */
  share?: Parameters
}

const getGoods = (filter: Parameters) => searchGoods({ ...onSale, ...filter })

/** For help with searching, such as brands: a failure shows no message. */
async function ask<T>(path: string, data: Parameters) {
  const reply = await askMarket<{ list?: T }>(path, data, 'GET', { retry: true, hideToast: true })
  return reply.ok ? reply.data.list : undefined
}

const ofShop = (ShopID: string): GoodsSource => ({
  load: (word, paging) => getGoods({ ...paging, ShopID, name: word || undefined }),
})

const ofChain = ({ UserID, ChainID }: Query): GoodsSource => ({
  load: async (word, paging) =>
    toGoodsCards(
      await askMarket<PageOf<GoodsRecord>>(
        'getChainGoodsRecommendation',
        { ...paging, UserID, ChainID, goods_name: word },
        'GET',
        {},
      ),
    ),
  share: { userid: UserID },
})

/** The whole mall, or the services of one shop. */
function ofMall(ShopID?: string): GoodsSource {
  const category = ShopID && services.first.ID
  return {
    load(word, paging, choice) {
      const user = signedIn()
      return getGoods({
        ...paging,
        remainCountNotZero: true,
        name: word || undefined,
        user_id: user?.userType === buyer ? user.uid : undefined,
        ShopID,
        cateGoryID: category,
        ...choice,
      })
    },
    choices: {
      brands: async Name => (await ask<Brand[]>('getShopGoodSearchBrandList', { Name, ShopID })) ?? [],
      highestPrice: async Name =>
        (await ask<number>('getShopGoodsMaxPrice', { Name, ShopID, CateID: category })) ?? 0,
    },
  }
}

export function sourceOf(query: Query): GoodsSource {
  if (query.UserID) return ofChain(query)
  return query.shopid ? ofShop(query.shopid) : ofMall(query.service)
}
