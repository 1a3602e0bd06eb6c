import type { TableOf } from '../store'
import { chainTables } from './chain/tables'
import { chatTables } from './chat/tables'
import { couponTables } from './coupon/tables'
import { merchantTables } from './merchant/tables'
import { noticeTables } from './notice/tables'
import { pointsTables } from './points/tables'
import { storefrontTables } from './storefront/tables'
import { supplierTables } from './supplier/tables'

export const areaTables = (tableOf: TableOf) => ({
  ...chatTables(tableOf),
  ...noticeTables(tableOf),
  ...storefrontTables(tableOf),
  ...couponTables(tableOf),
  ...merchantTables(tableOf),
  ...supplierTables(tableOf),
  ...pointsTables(tableOf),
  ...chainTables(tableOf),
})
