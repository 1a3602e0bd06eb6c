import type { TableOf } from '../../store'

export const pointsTables = (_tableOf: TableOf) => ({})
