import type { TableOf } from '../../store'

export const storefrontTables = (_tableOf: TableOf) => ({})
