import type { TableOf } from '../../store'

export const merchantTables = (_tableOf: TableOf) => ({})
