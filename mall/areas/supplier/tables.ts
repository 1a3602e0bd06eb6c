import type { TableOf } from '../../store'
import { applications, supplierShops } from './seed'

export const supplierTables = (tableOf: TableOf) => ({
  supplyApplications: tableOf(applications),
  supplierShops: tableOf(supplierShops),
})
