import { askMarket, askPoints } from '@/common/market'
import type { Reply } from '@/common/request'
import { handlerGoodSkuNameDispaly, pictures } from '@/common/text'
import type { PageOf } from '@/common/usePagedList'
import type { GoodsRecord } from '@/features/goods/records'
import { findSkus } from '@/features/goods/skus'
import type { PointsRule } from '@/features/points/records'
import { balanced, commissionLimit } from './commissions'
import type { Parts } from './useParts'
import { type ChainGoods, type ChainRecord, type ChainSku, goodsStatus } from './records'

/** A specification on its way into a chain. Amounts that nobody has set yet are absent. */
export interface SkuOffer extends Pick<
  ChainSku,
  'sku_id' | 'sku_name' | 'sku_img' | 'sale_price' | 'purchase_price'
> {
  /** Of the record that the chain has already. */
  ID?: number
  stock: number
  first_proportion?: number
  second_proportion?: number
  first_integral_proportion: number
  second_integral_proportion: number
  /** The most that both commissions come to, in cents. */
  limit: number
  /** The most that both levels get in points: as many as the buyer. */
  mostPoints: number
}

/** An item on its way into a chain. */
export interface Offer {
  goods: OfferedGoods
  /** Its record in this chain, if it has one. */
  binding?: Pick<ChainGoods, 'ID' | 'status'>
  isResubmitted: boolean
  /** Only members can buy it; absent where nobody was asked. */
  is_special?: boolean
  skus: SkuOffer[]
  /** The specifications with the amounts that are stored. */
  before: string
}

export type OfferedGoods = Pick<
  GoodsRecord,
  'ID' | 'name' | 'marketPrice' | 'GoodsBannerImgs' | 'goodsDetailsImgs'
>

/** The chain that an item is in, whether it earns commissions there or not; `chain_goods_id` is its record. */
export const findBinding = (goods_id: number) =>
  askMarket<{ list?: Partial<ChainRecord> & { chain_goods_id?: number; chain_goods_status?: number } }>(
    'getgoodschain',
    { goods_id },
    'POST',
    { failed: '查询商品失败，请重试' },
  )

export const findChainSkus = (good_id: number, rows = 200, page = 1) =>
  askMarket<PageOf<ChainSku>>('getchainsku', { good_id, page, rows }, 'POST')

export interface Asked {
  goods: OfferedGoods
  shop: number
  binding?: Offer['binding']
  isResubmitted?: boolean
  is_special?: boolean
}

/** Stored commissions were set for the price of that time. Where it has fallen, the second level gives way first. */
function withinLimit(sku: SkuOffer): SkuOffer {
  const { first_proportion = 0, second_proportion = 0, limit } = sku
  if (first_proportion + second_proportion <= limit) return sku
  const [first, second] = balanced(first_proportion, second_proportion, limit)
  return { ...sku, first_proportion: first, second_proportion: second }
}

/**
 * Everything that the editor of an item needs; nothing unless all of it came, so that no stored value gets lost.
 * The specifications are those that the shop sells now: new ones join what the chain has already.
 */
export async function loadOffer({
  goods,
  shop,
  binding,
  isResubmitted = false,
  is_special,
}: Asked): Promise<Offer | undefined> {
  const [sold, stored, rules] = await Promise.all([
    findSkus(goods.ID),
    binding && findChainSkus(goods.ID),
    askPoints<{ list?: PointsRule[] | null }>('getIntegralSkus', { goods_id: goods.ID, shop_id: shop }),
  ])
  if (!sold || stored?.ok === false || !rules.ok) return
  const skus = sold.map(({ ID, skuName, sku_thumb = '', price, purchase_price, Stock }): SkuOffer => {
    const known = stored?.data.list?.find(({ sku_id }) => sku_id === ID)
    return {
      ID: known?.ID,
      sku_id: ID,
      sku_name: skuName,
      sku_img: sku_thumb,
      sale_price: price,
      purchase_price,
      stock: Stock,
      first_proportion: known?.first_proportion,
      second_proportion: known?.second_proportion,
      first_integral_proportion: known?.first_integral_proportion ?? 0,
      second_integral_proportion: known?.second_integral_proportion ?? 0,
      limit: commissionLimit(price, shop, !(known && isResubmitted)),
      mostPoints: rules.data.list?.find(({ sku_id }) => sku_id === ID)?.rebate ?? 0,
    }
  })
  return {
    goods,
    binding,
    isResubmitted,
    is_special,
    skus: skus.map(withinLimit),
    before: JSON.stringify(skus),
  }
}

export const isChanged = ({ skus, before }: Offer) => JSON.stringify(skus) !== before

export const isComplete = ({ skus }: Offer) =>
  skus.every(
    ({ first_proportion, second_proportion }) =>
      first_proportion !== undefined && second_proportion !== undefined,
  )

const firstOf = ({ GoodsBannerImgs, goodsDetailsImgs }: OfferedGoods) =>
  pictures(GoodsBannerImgs)[0] ?? pictures(goodsDetailsImgs)[0] ?? ''

/** An item whose commissions have changed goes back to the operator. */
const statusToSend = (offer: Offer) =>
  offer.binding && !offer.isResubmitted && !isChanged(offer) ? offer.binding.status : goodsStatus.waiting

const send =
  (path: string) =>
  (query: Record<string, string | number | boolean | undefined>): Promise<Reply<unknown>> =>
    askMarket(path, query, 'POST')

/** Stores an item with what its specifications pay. */
export async function storeOffer(
  { store }: Parts,
  offer: Offer,
  chain: Pick<ChainRecord, 'ID' | 'version_id' | 'shop_id'>,
) {
  const { goods, binding, isResubmitted, is_special, skus } = offer
  const isStored = await store(
    `goods ${goods.ID}`,
    goods.name,
    {
      ID: binding?.ID,
      goods_id: goods.ID,
      goods_img: firstOf(goods),
      goods_name: goods.name,
      chain_id: chain.ID,
      price: goods.marketPrice,
      status: statusToSend(offer),
      version_id: chain.version_id,
      is_special,
      is_off: 0,
    },
    send(binding ? 'updatachaingoods' : 'insertchaingoods'),
  )
  if (!isStored) return
  await Promise.all(
    skus.map(({ stock, limit, mostPoints, ID, ...sku }) => {
      const known = isResubmitted ? ID : undefined
      return store(
        `sku ${sku.sku_id}`,
        `${goods.name} ${handlerGoodSkuNameDispaly(sku.sku_name)}`,
        {
          ...sku,
          ID: known,
          good_id: goods.ID,
          chain_id: chain.ID,
          shop_id: chain.shop_id,
          is_off: 0,
        },
        send(known ? 'updatachainsku' : 'insertchainsku'),
      )
    }),
  )
}
