/*
 * Serves reviews, follow-ups and replies, which share the one `comments` table and are told apart
 * by `parent_id` and `target_id`. To create a comment, the handler picks `reply`, `followUp` or
 * `review` by the id that the request carries; that function checks the speaker's right and
 * returns the fields of its kind, and the handler joins them with the text and pictures. The
 * reading routes count grades, list the reviews of an item, and find the comments that belong to a
 * given review.
 */
import type { FastifyInstance } from 'fastify'
import { buyer, owner } from '../../../src/common/session'
import type { CommentRecord } from '../../../src/features/goods/reviews/records'
import { orderStatus } from '../../../src/features/order/records'
import type { AreaRoutes } from '../../area'
import { type Input, inputOf, number, text } from '../../input'
import type { Mall } from '../../mall'
import { Refusal } from '../../replies'
import type { Speaker } from '../../speaker'
import { list, type ListRules, type New } from '../../store'

/**
 * The wanted value arrives as text, and a strict comparison with a numeric field would never match
 * without the conversion.
 */
const is = (field: keyof CommentRecord) => (row: CommentRecord, wanted: string) =>
  row[field] === number(wanted)

const listRules: ListRules<CommentRecord> = {
  filters: { good_id: is('good_id'), evaluation_grade: is('evaluation_grade') },
}
const findRules: ListRules<CommentRecord> = {
  filters: {
    good_id: is('good_id'),
    ID: is('ID'),
    order_id: is('order_id'),
    parent_id: is('parent_id'),
    target_id: is('target_id'),
  },
}

/**
 * An id of 0 counts as none, just like a missing one.
 */
const isReview = ({ parent_id, target_id }: CommentRecord) => !parent_id && !target_id
/**
 * A follow-up without text, picture or video is treated as not yet written, both in the list and
 * in `followUp`.
 */
const saysNothing = ({
  content,
  img_url,
  video_url,
}: Pick<CommentRecord, 'content' | 'img_url' | 'video_url'>) => !content && !img_url && !video_url

/** Messaging service: what buyers say of goods, what they add later, and what shops reply. */
function reviews(app: FastifyInstance, { store, speaker, now }: Mall) {
  const { comments } = store
  const reviewsOf = (goods: unknown) =>
    comments.all().filter(comment => isReview(comment) && comment.good_id === number(goods))

  app.post('/user/getCommentCount', async request => {
    const grades = reviewsOf(inputOf(request).good_id).map(({ evaluation_grade }) => evaluation_grade)
    const count = (wanted: number) => grades.filter(grade => grade === wanted).length
    // The order of the counts is fixed: grades 0, 3, 2, 1. Reviews graded 3, 3 and 2 give
    // "0,2,1,0".
    return { list: [0, 3, 2, 1].map(count).join(',') }
  })

  app.post('/user/getCommentList', async request => {
    const input = inputOf(request)
    // `reviewsOf` filters into a new array, so sorting here does not reorder the table.
    const rows = reviewsOf(input.good_id).sort((a, b) => b.create_time - a.create_time)
    const found = list(rows, input, listRules)
    const isFollowed = ({ ID }: CommentRecord) =>
      comments.all().some(other => other.parent_id === ID && !saysNothing(other))
    return { ...found, list: found.list.map(review => ({ ...review, is_children: isFollowed(review) })) }
  })

  app.post('/user/findCommentList', async request => {
    const input = inputOf(request)
    // Only a request that names a parent or a target may see follow-ups and replies; any other
    // gets reviews alone.
    const asksForAnswers = text(input.parent_id) || text(input.target_id)
    const rows = comments.all().filter(comment => asksForAnswers || isReview(comment))
    const found = list(rows, input, findRules).list
    // An empty result is sent as null, not as an empty list.
    return { list: found.length ? found : null }
  })

  /** A buyer reviews what has arrived, once an order. */
  function review({ userType, id, user }: Speaker, input: Input): Partial<CommentRecord> {
    const order = store.orders.find(input.order_id)
    // A missing order and somebody else's order get the same answer, since `order?.userID` is then
    // undefined and matches no id.
    if (userType !== buyer || order?.userID !== id) throw new Refusal('订单不存在')
    if (![orderStatus.received, orderStatus.done].includes(order.status)) throw new Refusal('订单还不能评价')
    // Follow-ups and replies made here carry no `order_id`, so only a review can match.
    if (comments.all().some(({ order_id }) => order_id === order.ID)) throw new Refusal('该订单已评价')
    const evaluation_grade = number(input.evaluation_grade)
    if (![1, 2, 3].includes(evaluation_grade)) throw new Refusal('请选择评价等级')
    return {
      good_id: order.GoodsID,
      order_id: order.ID,
      shop_id: order.ShopID,
      self_id: id,
      name: user.nickname ?? '',
      avatar: user.avatar ?? '',
      spec_id: order.SkuID,
      spec: order.SkuName,
      evaluation_grade,
      Service_evaluation: text(input.Service_evaluation),
      order_create_time: Date.parse(order.CreatedAt),
    }
  }

  /** Its writer adds to a review once. */
  function followUp({ userType, id }: Speaker, parent: CommentRecord): Partial<CommentRecord> {
    if (userType !== buyer || parent.self_id !== id) throw new Refusal('只能追加自己的评价')
    const earlier = comments.all().find(({ parent_id }) => parent_id === parent.ID)
    if (earlier && !saysNothing(earlier)) throw new Refusal('已追加过评价')
    // The empty follow-up gives way to the new one, so that a review keeps a single follow-up.
    if (earlier) comments.delete(earlier.ID)
    // The flag on the order is set here and not in `review`: it tells that the buyer has added to
    // the review.
    store.orders.update(parent.order_id, { review: true })
    return { parent_id: parent.ID, self_id: id, good_id: parent.good_id, shop_id: parent.shop_id }
  }

  /** The owner of the goods' shop replies once; staff do not. */
  function reply(
    { userType, shop }: Speaker,
    target: CommentRecord,
    content: string,
  ): Partial<CommentRecord> {
    if (userType !== owner || store.goods.find(target.good_id)?.ShopID !== shop)
      throw new Refusal('只能回复本店商品的评价')
    // Only replies must have text; reviews and follow-ups may come without any.
    if (!content) throw new Refusal('商家回复内容不能为空')
    if (comments.all().some(({ target_id }) => target_id === target.ID)) throw new Refusal('已回复过该评价')
    return { target_id: target.ID, good_id: target.good_id, shop_id: shop }
  }

  // Finds the review to be answered. Follow-ups and replies are refused as well, so answers never
  // nest deeper than one level.
  function reviewFor(id: unknown) {
    const found = comments.find(id)
    if (!found || !isReview(found)) throw new Refusal('评价不存在')
    return found
  }

  app.post('/user/createComment', async request => {
    const input = inputOf(request)
    const asking = speaker(request)
    const content = text(input.content)
    if (content.length > 255) throw new Refusal('最多 255 个字')

    // If both ids are given, the target wins and the comment is a reply. The checks throw before
    // anything is created.
    const about = number(input.target_id)
      ? reply(asking, reviewFor(input.target_id), content)
      : number(input.parent_id)
        ? followUp(asking, reviewFor(input.parent_id))
        : review(asking, input)
    // `create_time` is in whole seconds, while `now()` gives milliseconds. `about` is spread last,
    // so its fields win over the common ones.
    const comment = {
      content,
      img_url: text(input.img_url),
      video_url: text(input.video_url),
      create_time: Math.floor(now() / 1000),
      ...about,
    }
    return comments.create(comment as New<CommentRecord>)
  })
}

export const reviewRoutes: AreaRoutes = { mq: [reviews] }
