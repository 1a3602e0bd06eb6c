import type { Row, TableOf } from '../../store'

/** A buyer's wish to supply a shop. */
export interface SupplyApplication extends Row {
  user_id: number
  ShopID: number
  status: string
  reason: string
  CreatedAt: string
}

/** A shop that others may supply while its `status` is 1; 2 is refused, 3 waits for the operator. */
interface SupplierShop extends Row {
  shop_id: number
  status: number
}

export const supplierTables = (tableOf: TableOf) => ({
  supplyApplications: tableOf<SupplyApplication>(),
  supplierShops: tableOf<SupplierShop>(),
})
