import type { Notice } from '../../../src/features/notice/records'
import type { TableOf } from '../../store'

export const noticeTables = (tableOf: TableOf) => ({
  /** `key` is that of the request that made it. */
  notices: tableOf<Notice & { key?: string }>(),
})
