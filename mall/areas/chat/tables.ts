import type { TableOf } from '../../store'

export const chatTables = (_tableOf: TableOf) => ({})
