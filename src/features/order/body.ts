import { cutText } from '@/common/text'
import { type Address, fullAddress } from '@/features/address/addresses'
import type { GoodsRecord, SkuRecord } from '@/features/goods/records'
import { settings } from '@/store/settings'
import { type Choice, quote } from '@/features/goods/quote'

/** What is ordered, by whom and where to. Records can be handed over whole. */
export interface Purchase extends Choice {
  goods: Pick<GoodsRecord, 'ID' | 'ShopID' | 'service' | 'supplierID' | 'is_serve' | 'document_url'>
  sku: Pick<SkuRecord, 'ID' | 'skuName' | 'price' | 'purchase_price'>
  coupon?: Choice['coupon'] & { ID: number }
  pointsRule?: Choice['pointsRule'] & { integral_id: number }
  redQuota?: Choice['redQuota'] & { ID: number }
  /** `shop_id` is the shop that the buyer belongs to. */
  buyer: { ID: number; shop_id?: number }
  address?: Partial<Address>
  /** The shop through which the buyer came, when it sells goods of another. */
  sellingShop?: number
  sharer?: number | string
  chain?: number
  chainKey?: number
  isFast?: boolean
  /** The buyer's note to the seller. */
  comments?: string
  /** An idempotency key that outlives the page: a server that honours it answers with the order that it has made already. */
  orderKey?: string
}

/** So many characters of a specification's name are taken by an order. */
const longestName = 20

/** The second value, mostly the size, stays whole as far as possible; the first gives way. */
function shortName(name: string) {
  const second = /,.+/s.exec(name)?.[0] ?? ''
  const first = name.slice(0, name.length - second.length)
  const room = Math.max(longestName - Array.from(second).length, 0)
  return cutText(`${cutText(first, room)}${second}`, longestName)
}

function allFields(purchase: Purchase) {
  const { goods, sku, quantity, buyer, address, coupon, pointsRule, redQuota, chain = 0 } = purchase
  const price = quote(purchase)
  const isForeign = Boolean(purchase.sellingShop) && purchase.sellingShop !== goods.ShopID
  const allByPoints = quantity <= (pointsRule?.remaining ?? 0)
  const receiver = address?.ID ? address : undefined
  return {
    ShopID: isForeign ? purchase.sellingShop : goods.ShopID,
    GoodsID: goods.ID,
    SkuID: sku.ID,
    GoodsService: goods.service,
    UserID: buyer.ID,
    total: quantity,
    sku_name: sku.skuName && shortName(sku.skuName),
    user_shop_id: buyer.shop_id || settings.fallbackShop,
    address_id: receiver?.ID ?? 0,
    mobile: receiver?.address_mobile ?? 0,
    realName: receiver?.name ?? '',
    address: receiver ? fullAddress(receiver) : '',
    purchase_price: sku.purchase_price,
    is_chain_goods: chain ? 1 : 0,
    chain_id: chain,
    chain_key_id: purchase.chainKey || undefined,
    share_user_id: purchase.sharer || 0,
    supplier_id: isForeign ? goods.ShopID : goods.supplierID,
    price: sku.price,
    /** The freight that the buyer saw. The mall refuses the order if it is another by now. */
    freight: price.freight,
    coupon_id: price.coupon ? coupon!.ID : 0,
    use_coupon_money: price.coupon ? price.goods - price.coupon : undefined,
    integral_number: price.points,
    integral_id: pointsRule?.integral_id,
    use_integral_money: price.points || allByPoints ? price.goods - price.points : undefined,
    red_number: redQuota && price.redPacket,
    // An empty red packet uses up no quota.
    red: purchase.redPacket?.balance === 0 ? undefined : redQuota?.ID,
    real_money: price.goods - price.coupon - price.points,
    ...(goods.is_serve === 1 && { dispatch_status: 0, order_confirmation_status: 0, dispatch_id: 0 }),
    document_url: goods.document_url || undefined,
    is_fast: purchase.isFast || undefined,
    buyer_comments: purchase.comments,
    sec_level_id: 0,
    order_key: purchase.orderKey,
  }
}

type Field = keyof ReturnType<typeof allFields>

/** Fields that a page does not send with its orders. */
const leftOut: Record<'goods' | 'olderGoods' | 'cart', Field[]> = {
  goods: ['buyer_comments', 'sec_level_id'],
  olderGoods: [
    'buyer_comments',
    'sec_level_id',
    'chain_key_id',
    'red_number',
    'red',
    'document_url',
    'is_fast',
  ],
  cart: ['share_user_id', 'supplier_id', 'coupon_id', 'integral_number', 'real_money', 'use_integral_money'],
}

/** The order as the mall takes it. It reads who buys, the goods and the price from its own records. */
export function createOrderBody(page: keyof typeof leftOut, purchase: Purchase) {
  const kept = Object.entries(allFields(purchase)).filter(
    ([field, value]) => value !== undefined && !leftOut[page].includes(field as Field),
  )
  return Object.fromEntries(kept) as Partial<ReturnType<typeof allFields>>
}
