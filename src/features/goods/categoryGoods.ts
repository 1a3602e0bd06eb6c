import type { PageOf, Paging } from '@/common/usePagedList'
import { apiaxios, type RequestOptions } from '@/common/request'
import { buyer, signedIn } from '@/common/session'
import type { Parameters } from '@/runtime/address'
import { type GoodsCard, toGoodsCards } from './card'
import { approved, type GoodsRecord } from './records'

type Filter = Paging & Parameters
type Texts = Pick<RequestOptions, 'refused' | 'failed'>

async function ask(url: string, data: Parameters, texts?: Texts) {
  // The lists show that they wait.
  return toGoodsCards(await apiaxios<PageOf<GoodsRecord>>({ url, data, ...texts }))
}

/** What the mall and its shop let be sold. */
export const onSale = { status: approved, isOnSale: true }
/** What a list offers to go on with: goods that can be bought now. */
export const onOffer = { ...onSale, remainCountNotZero: true }

/** Goods by category, for guests and users alike. */
export const getGoodsList = (filter: Filter, texts?: Texts) =>
  ask('/goods_categories/getGoods_categoriesList', { ...filter }, texts)

/** The goods of one shop by category. */
export const getShopCategoriesGoods = (filter: Filter) => ask('/shop_goods/getShopCategoriesGoods', filter)

/** The goods of one shop by the categories that it made itself. */
export const getOwnCategoryGoods = (filter: Filter) => ask('/goods_categories/getShopCategoriesGoods', filter)

/** Goods by category, for a signed-in buyer with regard to who asks. */
export function getGoodsForUser(filter: Filter) {
  const user = signedIn()
  return user?.userType === buyer
    ? getGoodsList({ ...filter, user_id: user.uid })
    : ask('/goods_categories/NoLogIngetGoods_categoriesList', filter)
}

/** One item; nothing for one that is gone, which the server answers with a record without an ID. */
export async function findGoods(ID: number, texts?: Partial<RequestOptions>) {
  const reply = await apiaxios<{ reshop_goods?: GoodsRecord; diy_adress?: string }>({
    url: '/shop_goods/findShop_goods',
    data: { ID },
    ...texts,
  })
  if (!reply.ok || reply.data.reshop_goods?.ID) return reply
  return { ...reply, data: { ...reply.data, reshop_goods: undefined } }
}

/** Goods by their name, shop, category or ids. */
export const searchGoods = (filter: Parameters) => ask('/shop_goods/getShop_goodsList', filter)

/** Those of these goods that are on sale, in this order; nothing when they could not be had. */
export async function findOffered(ids: number[]): Promise<GoodsCard[] | undefined> {
  if (!ids.length) return []
  const wanted = [...new Set(ids)]
  const reply = await searchGoods({
    ids: wanted.join(),
    page: 1,
    pageSize: wanted.length,
    ...onSale,
  })
  if (!reply.ok) return
  const found = new Map(reply.data.list?.map(goods => [goods.ID, goods]))
  return ids.flatMap(id => found.get(id) ?? [])
}

/** What the operator picked for one of the mall's lists. */
export async function getGoodsListTypeList(searchType: number): Promise<GoodsCard[]> {
  const reply = await ask('/shop_goods/getGoodsListTypeList', { searchType })
  return (reply.ok && reply.data.list) || []
}
