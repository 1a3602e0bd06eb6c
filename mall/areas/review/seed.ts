/*
 * Writes the seeded comments while the module loads. For each review `tell` appends one row and,
 * at some indexes, a follow-up and a reply right behind it. The first loop does this for the
 * goods, the second for the finished orders. Grade, text, pictures and age all come from the index
 * by arithmetic, so every load tells the same story.
 */
import type { UserRecord } from '../../../src/common/session'
import { pictures } from '../../../src/common/text'
import { approved } from '../../../src/features/goods/records'
import type { CommentRecord } from '../../../src/features/goods/reviews/records'
import { orderStatus } from '../../../src/features/order/records'
import type { Seed } from '../../mall'
import { daysAgo } from '../../time'
import { buyers } from '../account/seed/people'
import { goods } from '../goods/seed/goods'
import { skus } from '../goods/seed/skus'
import { orders } from '../order/seed'

/** Buyers who are known by their reviews alone. */
const reviewers: UserRecord[] = [
  '风吹麦浪',
  '阿柚',
  '老陈头',
  'Momo酱',
  '一只小鹿',
  '西湖边的猫',
  '木木',
].map((nickname, index) => ({
  ID: 21 + index,
  username: `reviewer0${index + 1}`,
  nickname,
  avatar: `/pictures/avatar/face-${index + 4}.svg`,
  mobile: `1350000000${index + 1}`,
  shop_id: 0,
  parent_id: 0,
  CreatedAt: daysAgo(200 + index),
}))

/**
 * Keyed by grade. The empty string stands for a review without words.
 */
const said: Record<number, string[]> = {
  3: [
    '包装很用心，打开和图片一模一样，家里人都说好，已经推荐给同事了。',
    '第二次买了，品质一如既往，发货也快。',
    '比想象中还要好！隔天就到，客服回复也很及时。',
    '',
    '送给爸妈的，他们很喜欢，说下次还要。做工细致，没有异味，细节处理得很到位，这个价格真的很值。',
    '满意，值得回购。',
  ],
  2: ['东西还可以，就是快递慢了两天。', '中规中矩，对得起这个价格。'],
  1: ['收到时外盒压坏了，联系客服后补发了一份。'],
}
const added = ['用了一阵子再来说说：依然很满意，没有任何问题。', '又补了一单，家里人抢着用。']
const replied = ['感谢您的支持，欢迎再来！', '抱歉给您带来不便，我们会继续改进包装，有问题随时联系客服。']

const all: CommentRecord[] = []
const seconds = (days: number) => Math.floor(Date.parse(daysAgo(days)) / 1000)
/**
 * The id is the position plus one, so rows may only be appended, never removed or reordered.
 */
const add = (comment: Omit<CommentRecord, 'ID'>) => all.push({ ID: all.length + 1, ...comment })

function tell(
  item: (typeof goods)[number],
  index: number,
  writer: UserRecord,
  order?: (typeof orders)[number],
) {
  // Indexes 0 to 8 get the grades 3, 3, 3, 2, 3, 3, 3, 2, 1.
  const grade = index % 9 === 8 ? 1 : index % 4 === 3 ? 2 : 3
  // Relies on specification ids being ten times the goods id plus 0 or 1: goods 12 at index 3 gets
  // 121. Both must exist for every item reviewed at an odd and an even index.
  const sku = skus.find(({ ID }) => ID === item.ID * 10 + (index % 2))!
  const images = pictures(item.GoodsBannerImgs).slice(0, index % 4)
  // Higher indexes are older. Index 1 is 4 days old and its follow-up 1 day; index 2 is 6.7 days
  // old and its reply 6.3, so answers come after their review.
  const days = 1.3 + index * 2.7
  const about = { good_id: item.ID, shop_id: item.ShopID, img_url: '', video_url: '' }
  add({
    ...about,
    order_id: order?.ID ?? 0,
    self_id: writer.ID,
    name: writer.nickname,
    avatar: writer.avatar,
    spec_id: sku.ID,
    spec: sku.skuName,
    content: said[grade][index % said[grade].length],
    img_url: images.join(','),
    evaluation_grade: grade,
    Service_evaluation: grade === 3 ? '5,5,5' : '4,3,4',
    create_time: seconds(days),
  })
  // Must be read before anything else is added, as the last row would then be another.
  const { ID } = all.at(-1)!
  if (index % 5 === 1) {
    add({
      ...about,
      parent_id: ID,
      self_id: writer.ID,
      content: added[index % 2],
      img_url: images.slice(0, 1).join(','),
      create_time: seconds(days / 4),
    })
  }
  if (index % 3 === 2) {
    add({ ...about, target_id: ID, content: replied[grade === 3 ? 0 : 1], create_time: seconds(days - 0.4) })
  }
}

/** One item has been reviewed by many, the others by a few or nobody. */
export const muchReviewed = goods.find(({ ShopID, status }) => ShopID === 301 && status === approved)!
for (const item of goods) {
  // Elsewhere the count is 0 to 3; goods whose id divides by four have no reviews.
  const count = item === muchReviewed ? 24 : item.ID % 4
  for (let index = 0; index < count; index++) {
    // The first buyer writes the newest review of this item, which the tests look for. The others
    // take turns, so seven neighbouring reviews have seven different writers.
    const writer = item === muchReviewed && index === 0 ? buyers[0] : reviewers[(item.ID + index) % 7]
    tell(item, index, writer)
  }
}
// The fixed index 4 gives grade 3, no pictures, no follow-up and no reply, which leaves the
// follow-up open to the buyer.
for (const order of orders.filter(({ status }) => status === orderStatus.done)) {
  tell(
    goods.find(({ ID }) => ID === order.GoodsID)!,
    4,
    buyers.find(({ ID }) => ID === order.userID)!,
    order,
  )
}

export const comments = all

export const reviewSeed: Seed = { buyers: reviewers, comments }
