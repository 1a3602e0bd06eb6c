import type { ShopRecord } from '../../../src/common/session'
import type { Row, TableOf } from '../../store'

/** How a shop is bound to the payment provider; it is paid under `merchant_id` while its `status` is 1. */
interface WxShop extends Row {
  shop_id: number
  status: number
  merchant_id: string
  wx_pay_apply_id?: string
  task_apply_id?: string
  is_authorization?: number
  auth_address?: string
  encryption_address?: string
}

interface ShopStar extends Row {
  shop_id: number
  star_level: number
}

interface Follow extends Row {
  user_id: number
  shop_id: number
  /** In milliseconds. */
  focus_time: number
}

export const shopTables = (tableOf: TableOf) => ({
  shops: tableOf<ShopRecord>(),
  wxShops: tableOf<WxShop>(),
  shopStars: tableOf<ShopStar>(),
  follows: tableOf<Follow>(),
})
