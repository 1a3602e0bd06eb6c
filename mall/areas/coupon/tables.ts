import type { TableOf } from '../../store'

export const couponTables = (_tableOf: TableOf) => ({})
