import type { Category } from '../../../src/features/goods/categories'
import type { GoodsRecord, SkuRecord } from '../../../src/features/goods/records'
import type { Row, TableOf } from '../../store'

export interface MallCategory extends Category {
  parentId: number
  /** Present in one that a shop made for its own goods. */
  ShopID?: number
  level?: number
  /** The mall's categories that a shop's own one covers, and of these only goods with this word, if there is one. */
  covers?: number[]
  word?: string
}

/** A goods item with the fields that lists filter by. */
export interface MallGoods extends GoodsRecord {
  ShopID: number
  first_id: number
  second_id: number
  third_id: number
  cate_gory_name: string
  /** Empty for a service. */
  brand: string
  /** City of a service; empty for what is sent anywhere. */
  city_name: string
  /** In the operator's zero-price promotion. */
  IsOper: boolean
  CreatedAt: string
}

/** What a shop alone reads of an item. */
export interface GoodsNote extends Row {
  goods_id: number
  sellerNote: string
  /** Why the operator has refused it. */
  reason: string
}

interface Favourite extends Row {
  uid: number
  goodId: number
  shopId: number
}

export const goodsTables = (tableOf: TableOf) => ({
  categories: tableOf<MallCategory>(),
  goods: tableOf<MallGoods>(),
  skus: tableOf<SkuRecord>(),
  goodsNotes: tableOf<GoodsNote>(),
  favourites: tableOf<Favourite>(),
})
