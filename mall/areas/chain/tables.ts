import type { TableOf } from '../../store'

export const chainTables = (_tableOf: TableOf) => ({})
