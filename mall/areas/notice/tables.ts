import type { TableOf } from '../../store'

export const noticeTables = (_tableOf: TableOf) => ({})
