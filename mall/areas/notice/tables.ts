/*
 * Gives the notices their typed table in the store.
 */
import type { Notice } from '../../../src/features/notice/records'
import type { TableOf } from '../../store'

export const noticeTables = (tableOf: TableOf) => ({
  notices: tableOf<Notice>(),
})
