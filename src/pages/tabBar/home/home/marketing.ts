/*
 * Fetches the goods, pictures and coupons for the marketing boxes of the home page. Chain goods
 * and points goods take the same path: the picks are asked for first, and a second list fills the
 * places that are left. Rows from either source are mapped to one shape before they are joined.
 * Undefined stands for a failed request throughout, an empty list for an answer without rows.
 */
import { askMarket } from '@/common/market'
import type { CouponRow } from '@/features/coupon/records'
import { firstPicture } from '@/features/goods/card'
import type { Parameters } from '@/runtime/address'

interface MarketRow {
  ID: number
  marketPrice: number
  /** Addresses joined by commas, like the next. */
  GoodsBannerImgs?: string
  goodsDetailsImgs?: string
}

interface ChainRow {
  goods_id: number
  goods_img: string
  price: number
}

interface ChainGoods {
  id: number
  picture: string
  price: number
}

export const marketPicture = (row: Pick<MarketRow, 'GoodsBannerImgs' | 'goodsDetailsImgs'>) =>
  firstPicture(row.GoodsBannerImgs) || firstPicture(row.goodsDetailsImgs)

/** Answers nothing when the rows could not be had, which the boxes say themselves. */
async function ask<T>(path: string, parameters: Parameters, method = 'GET'): Promise<T[] | undefined> {
  const reply = await askMarket<{ list?: T[] | null }>(path, parameters, method)
  return reply.ok ? (reply.data.list ?? []) : undefined
}

const typeList = (searchType: number, pageSize: number) =>
  ask<MarketRow>('getGoodsListTypeList', { searchType, page: 1, pageSize })

/** The operator's picks, filled up with other goods when they are too few. */
async function picksAndMore<T>(
  size: number,
  picks: Promise<T[] | undefined>,
  more: (missing: number) => Promise<T[] | undefined>,
) {
  // One request waits for the other, because the size of the second depends on what the first
  // brought.
  const picked = await picks
  const missing = size - (picked?.length ?? 0)
  // Failed picks count as none, so they never end here; a longer answer than asked for is passed
  // on uncut.
  if (missing <= 0) return picked
  const others = await more(missing)
  const found = [...(picked ?? []), ...(others ?? [])]
  // Goods from one source are enough, even if the other failed. With none at all, an empty list is
  // returned just when both answered, since an empty array is truthy.
  return found.length || (picked && others) ? found : undefined
}

export function getchainimg(): Promise<ChainGoods[] | undefined> {
  return picksAndMore(
    2,
    typeList(3, 2).then(rows =>
      rows?.map(row => ({ id: row.ID, picture: firstPicture(row.GoodsBannerImgs), price: row.marketPrice })),
    ),
    async pageSize => {
      const filter = { page: 1, pageSize, chain_id: 0, status: 1, Sale: 1 }
      const rows = await ask<ChainRow>('getchaingoodslist', filter, 'POST')
      return rows?.map(row => ({ id: row.goods_id, picture: firstPicture(row.goods_img), price: row.price }))
    },
  )
}

export function getintegralimg(): Promise<string[] | undefined> {
  return picksAndMore(
    5,
    typeList(2, 5).then(rows => rows?.map(marketPicture)),
    async pageSize =>
      (await ask<MarketRow>('getIntegralGoodsList', { page: 1, pageSize }))?.map(marketPicture),
  )
}

export const getcouponimg = () => ask<CouponRow>('getUserNewCoupon', { page: 1, pageSize: 2 })
