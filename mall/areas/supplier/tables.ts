import type { TableOf } from '../../store'

export const supplierTables = (_tableOf: TableOf) => ({})
