/*
 * Builds the plain data of an order: a full set of starting values, the fields copied from goods
 * and shop, and the visible number. The copies let an order keep its name and price when the goods
 * change later. The number can be made only after storing, since it joins the creation day and the
 * padded ID: day 2024-05-07 and ID 42 give 2024050700000042.
 */
import { unsetTime } from '../../../src/common/dates'
import type { ShopRecord } from '../../../src/common/session'
import type { GoodsRecord, SkuRecord } from '../../../src/features/goods/records'
import type { Order } from './tables'

/** An order with nothing in it yet. */
const blank: Omit<Order, 'ID' | 'CreatedAt'> = {
  order_id: '',
  UpdatedAt: unsetTime,
  status: 0,
  pay_status: '',
  userID: 0,
  ShopID: 0,
  supplier_id: 0,
  GoodsID: 0,
  GoodsName: '',
  SkuID: 0,
  SkuName: '',
  GoodsService: '0',
  document_url: '',
  buyer_comments: '',
  price: 0,
  total: 1,
  freight: 0,
  totalFee: 0,
  paidTime: unsetTime,
  paid_time: unsetTime,
  receive_time: unsetTime,
  refundTime: unsetTime,
  address_id: 0,
  realName: '',
  mobile: '',
  address: '',
  deliver_method: 0,
  deliver_time: unsetTime,
  is_serve: 0,
  dispatch_id: 0,
  dispatch_status: 0,
  order_confirmation_status: 0,
  return_change_time: unsetTime,
}

/** What an order keeps of its goods and their shop, whatever becomes of them. */
export const goodsFields = (item: GoodsRecord, sku: SkuRecord, shop?: ShopRecord) => ({
  ShopID: item.ShopID,
  shopName: shop?.name,
  shopAvatar: shop?.head_img,
  supplier_id: item.supplierID,
  GoodsID: item.ID,
  GoodsName: item.name,
  GoodsBannerImgs: item.GoodsBannerImgs,
  GoodsService: String(item.service),
  SkuID: sku.ID,
  SkuName: sku.skuName,
  sku_thumb: sku.sku_thumb,
  price: sku.price,
  freight: item.freight,
  latest_time: item.latest_time,
})

/**
 * Given fields win over the blank ones, so a total of 3 replaces the 1. A key that is present but
 * undefined also wins, and erases its starting value.
 */
export const newOrder = (fields: Partial<Order>) => ({ ...blank, ...fields })

/** The number that people see, from the day and the record. */
export const orderNumber = ({ ID, CreatedAt }: Pick<Order, 'ID' | 'CreatedAt'>) =>
  `${CreatedAt.slice(0, 10).replaceAll('-', '')}${String(ID).padStart(8, '0')}`
