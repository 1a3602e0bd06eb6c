/** What is said of an item: a buyer's review, what the same buyer adds to it later, or the shop's reply. */
export interface CommentRecord {
  ID: number
  good_id: number
  shop_id?: number
  /** Of a review. */
  order_id?: number
  /** The buyer who wrote it; some services send it as text. */
  self_id?: number | string
  name?: string
  avatar?: string
  spec_id?: number
  spec?: string
  content: string
  /** Addresses joined by commas. */
  img_url: string
  video_url: string
  /** See `grades`. */
  evaluation_grade?: number
  /** Stars from 1 to 5 for the description, the delivery and the service, joined by commas. */
  Service_evaluation?: string
  /** The review that its writer adds to. */
  parent_id?: number | ''
  /** The review that the shop replies to. */
  target_id?: number | ''
  /** Milliseconds. */
  order_create_time?: number
  /** Seconds. */
  create_time: number
  /** In a list: the buyer has added to it. */
  is_children?: boolean | number
}

/** By `evaluation_grade`, the best first; their counts come in this order too. */
export const grades = [
  { key: 3, name: '好评' },
  { key: 2, name: '中评' },
  { key: 1, name: '差评' },
] as const

export const writerOf = ({ self_id }: Pick<CommentRecord, 'self_id'>) => Number.parseInt(String(self_id)) || 0

/** Counts such as "0,5,2,1": of no grade, then of each grade. */
export const readCounts = (text?: string) =>
  grades.map((_grade, index) => Number.parseInt(text?.split(',')[index + 1] ?? '') || 0)

/** Whole days between a review and what its writer added. */
export function daysLater(
  review: Pick<CommentRecord, 'create_time'>,
  later: Pick<CommentRecord, 'create_time'>,
) {
  return Math.floor(((later.create_time || 0) - (review.create_time || 0)) / 86_400)
}
