import type { TableOf } from '../store'
import { accountTables } from './account/tables'
import { chainTables } from './chain/tables'
import { chatTables } from './chat/tables'
import { couponTables } from './coupon/tables'
import { goodsTables } from './goods/tables'
import { homeTables } from './home/tables'
import { invoiceTables } from './invoice/tables'
import { merchantTables } from './merchant/tables'
import { noticeTables } from './notice/tables'
import { orderTables } from './order/tables'
import { pointsTables } from './points/tables'
import { reviewTables } from './review/tables'
import { shopTables } from './shop/tables'
import { storefrontTables } from './storefront/tables'
import { supplierTables } from './supplier/tables'

/** The tables of all areas. */
export const areaTables = (tableOf: TableOf) => ({
  ...accountTables(tableOf),
  ...shopTables(tableOf),
  ...goodsTables(tableOf),
  ...homeTables(tableOf),
  ...chatTables(tableOf),
  ...couponTables(tableOf),
  ...pointsTables(tableOf),
  ...chainTables(tableOf),
  ...orderTables(tableOf),
  ...invoiceTables(tableOf),
  ...reviewTables(tableOf),
  ...storefrontTables(tableOf),
  ...noticeTables(tableOf),
  ...merchantTables(tableOf),
  ...supplierTables(tableOf),
})
