import type { Notice } from '../../../src/features/notice/records'
import type { TableOf } from '../../store'
import { notices } from './seed'

export const noticeTables = (tableOf: TableOf) => ({
  /** `key` is that of the request that made it. */
  notices: tableOf<Notice & { key?: string }>(notices),
})
