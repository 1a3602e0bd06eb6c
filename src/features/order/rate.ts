/*
 * Collects a buyer's rating of an order, turns it into a goods review and stores it.
 * `ratingFields` describes and checks the input, `reviewOf` joins the answers with the order and
 * the signed-in user, and `createReview` sends the result. `useIsRated` and `createReview` both
 * search by goods and order ID, so a stored review is found again by that pair.
 */
import { watch } from 'vue'
import type { Fields } from '@/common/form/useForm'
import type { Photo } from '@/common/photos'
import type { Reply } from '@/common/request'
import { signedIn } from '@/common/session'
import { useAnswer } from '@/common/useAnswer'
import type { CommentRecord } from '@/features/goods/reviews/records'
import { createComment, findCommentList } from '@/features/goods/reviews/requests'
import { toast } from '@/runtime/feedback'
import { onShow } from '@/runtime/page'
import type { Operation } from './operate'
import type { OrderRecord } from './records'
import { skuText } from './summary'

interface Rating {
  /** Stars. */
  describe: number
  /** See `grades`. */
  evaluation_grade: number
  content: string
  photos: Photo[]
  logistics: number
  service: number
}

/**
 * Zero means nothing is picked yet, so a field that starts at 0 fails until a value is chosen.
 */
const chosen = (fault: string) => (value: number) => (value ? undefined : fault)

export const ratingFields: Fields<Rating> = {
  describe: { value: 0, label: '描述相符', check: chosen('请评判描述相符星级') },
  evaluation_grade: {
    value: 0,
    label: '评价',
    control: 'choice',
    options: [
      { value: 1, text: '差评' },
      { value: 2, text: '中评' },
      { value: 3, text: '好评' },
    ],
    check: chosen('请选择评价'),
  },
  content: { value: '', control: 'area', placeholder: '从多个角度评价,帮助想买的人', limit: 255 },
  photos: { value: [], control: 'photos', most: 5 },
  logistics: { value: 0, label: '物流服务', check: chosen('请评判物流服务星级') },
  service: { value: 0, label: '服务态度', check: chosen('请评判服务态度星级') },
}

/** An order is done before it is reviewed: only what the mall has accepted gets a review. */
export const complete: Operation = { to: 'done' }

export const unknownRating = '查询评价失败，请重试'

/** Whether an order has its review already. Its state doesn't tell: it may be done without one. */
export function useIsRated(order: () => OrderRecord | undefined) {
  // The `!` needs an order to be there; `renew` below checks that before it asks.
  const isRated = useAnswer(
    () => findCommentList({ good_id: order()!.GoodsID, order_id: order()!.ID }, { hideToast: true }),
    ({ list }) => Boolean(list?.length),
  )
  const renew = () => order() && isRated.renew()
  // Without `immediate` this misses an order that is there from the start; `onShow` asks about
  // that one.
  watch(() => order()?.ID, renew)
  onShow(renew)
  return isRated
}

/** The review that goods pages show. */
export function reviewOf(order: OrderRecord, rating: Rating, img_url: string): Partial<CommentRecord> {
  // Needs a signed-in user; without one this throws.
  const { userInfo } = signedIn()!
  // The three star counts end up in one string: 5, 4 and 3 become "5,4,3", in the order of the
  // join below.
  const { describe, logistics, service, evaluation_grade, content } = rating
  return {
    parent_id: '',
    target_id: '',
    name: userInfo.nickname,
    avatar: userInfo.avatar,
    self_id: userInfo.ID,
    spec_id: order.SkuID,
    spec: skuText(order),
    content,
    img_url,
    evaluation_grade,
    Service_evaluation: [describe, logistics, service].join(','),
    good_id: order.GoodsID,
    order_id: order.ID,
    shop_id: order.ShopID,
    order_create_time: Date.parse(order.CreatedAt),
  }
}

/** Stores a review, unless an earlier try is found to have stored it: not every server recognises a repeat. */
export async function createReview(
  review: ReturnType<typeof reviewOf>,
  fingerprint: string,
  mayExist: boolean,
): Promise<Reply<unknown>> {
  const done = '发布成功'
  if (mayExist) {
    const { good_id, order_id } = review
    const texts = { refused: unknownRating, failed: unknownRating }
    const found = await findCommentList({ good_id, order_id }, texts)
    // A search without an answer leaves open whether the review exists, so nothing is sent, and
    // `why` is 'failed' even after a refusal.
    if (!found.ok) return { ...found, why: 'failed' }
    if (found.data.list?.length) {
      toast(done)
      return found
    }
  }
  return createComment(review, {
    done,
    refused: msg => msg || '发布失败',
    failed: '发布出错，请重试',
    fingerprint,
  })
}
