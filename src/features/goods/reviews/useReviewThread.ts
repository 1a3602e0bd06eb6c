import { computed, reactive } from 'vue'
import { useRecord } from '@/common/useRecord'
import type { CommentRecord } from './records'
import { findCommentList } from './requests'

interface Thread {
  review: CommentRecord
  /** What its writer added; nothing while that is not known. */
  followUps?: CommentRecord[]
  replies?: CommentRecord[]
}

const isSaid = ({ content, img_url, video_url }: CommentRecord) => Boolean(content || img_url || video_url)

/** A review with what followed it, found by its own id or by its order. */
export function useReviewThread(wanted: { good_id: number; ID?: number; order_id?: number }) {
  async function answers(to: { parent_id: number } | { target_id: number }, of?: string) {
    const texts = of ? { refused: `获取${of}失败`, failed: `获取${of}出错` } : { hideToast: true }
    const reply = await findCommentList({ good_id: wanted.good_id, ...to }, texts)
    return reply.ok ? (reply.data.list ?? []) : undefined
  }

  const thread = useRecord<Thread>(async () => {
    const found = await findCommentList(wanted, { refused: '查询评论失败', failed: '查询评论出错' })
    if (!found.ok) return found
    const review = found.data.list?.[0]
    if (!review) return { ok: true, data: undefined }
    const [followUps, replies] = await Promise.all([
      answers({ parent_id: review.ID }),
      answers({ target_id: review.ID }, '商家评论'),
    ])
    return { ok: true, data: { review, followUps, replies } }
  })

  return reactive({
    list: thread.list,
    renew: thread.renew,
    follow: thread.follow,
    review: computed(() => thread.value?.review),
    followUp: computed(() => thread.value?.followUps?.find(isSaid)),
    reply: computed(() => thread.value?.replies?.[0]),
    /** Whether it is known that nothing has followed yet. */
    mayFollowUp: computed(() => thread.value?.followUps?.some(isSaid) === false),
    mayReply: computed(() => thread.value?.replies?.length === 0),
    /** It is not known what has followed. */
    isCut: computed(() => Boolean(thread.value && !(thread.value.followUps && thread.value.replies))),
  })
}
