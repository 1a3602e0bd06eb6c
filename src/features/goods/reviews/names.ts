import { cutText } from '@/common/text'
import type { UserRecord } from '@/common/session'
import type { CommentRecord } from './records'

/** How the writer of a review is called; masked, only the first character shows. */
export function writerName(review: Pick<CommentRecord, 'self_id'>, summary?: UserRecord, masked = false) {
  const unnamed = `用户${review.self_id}`
  const name = summary ? summary.nickname || summary.username : unnamed
  if (!masked) return name || unnamed
  return name ? `${cutText(name, 1)}***` : '-'
}
