import { askMessages } from '@/common/messaging'
import type { PageOf, Paging } from '@/common/usePagedList'
import { type RequestOptions, withReason } from '@/common/request'
import { type CommentRecord, readCounts } from './records'

type Texts = Pick<RequestOptions, 'done' | 'refused' | 'failed' | 'hideToast' | 'loading' | 'fingerprint'>

const post = <T>(path: string, data: object, texts: Texts) =>
  askMessages<T>(path, { method: 'POST', data, ...texts })

/** How many reviews of each grade an item has, in the order of `grades`; nothing when that is not known. */
export async function getCommentCount(good_id: number) {
  const reply = await post<{ list?: string }>('getCommentCount', { good_id }, { hideToast: true })
  return reply.ok ? readCounts(reply.data.list) : undefined
}

/** Reviews of an item, the newest first; without a grade, all. */
export const getCommentList = (good_id: number, { page, pageSize }: Paging, evaluation_grade?: number) =>
  post<PageOf<CommentRecord>>(
    'getCommentList',
    { good_id, ct_sort: 'desc', page, rows: pageSize, evaluation_grade },
    { hideToast: true },
  )

type Wanted = Partial<Record<'good_id' | 'ID' | 'order_id' | 'parent_id' | 'target_id', number>>

export const findCommentList = (wanted: Wanted, texts: Texts) =>
  post<{ list?: CommentRecord[] | null }>('findCommentList', wanted, texts)

const replyTexts = { done: '回复成功', refused: withReason('回复失败'), failed: '回复出错' }

export const createComment = (comment: Partial<CommentRecord>, texts: Texts = replyTexts) =>
  post('createComment', comment, { ...texts, loading: true })
