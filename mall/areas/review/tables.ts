/*
 * Keeps reviews, follow-ups and replies together in one table.
 */
import type { CommentRecord } from '../../../src/features/goods/reviews/records'
import type { TableOf } from '../../store'

export const reviewTables = (tableOf: TableOf) => ({ comments: tableOf<CommentRecord>() })
