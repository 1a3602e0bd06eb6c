/*
 * Builds the chat's seed rows from a few scripted talks. Each talk is flattened into messages,
 * which are sorted by time and then numbered; conversations are derived from those messages, so
 * they must come second. Service notices are built separately, from seeded orders. Times are
 * counted back from the present through daysAgo.
 */
import { role } from '../../../../src/common/roles'
import { buyer, owner, staff } from '../../../../src/common/session'
import { customerService } from '../../../../src/features/chat/roomId'
import { returnBaseNoticeFromOrder } from '../../../../src/features/order/notice'
import { orderStatus } from '../../../../src/features/order/records'
import type { Seed } from '../../../mall'
import { daysAgo } from '../../../time'
import { orders } from '../../order/seed'
import type { Addressee, Conversation, Message, ServiceNotice } from '../tables'
import { longStory, type Said, type Who } from './story'

/**
 * Date.parse gives milliseconds, while the chat tables hold Unix seconds.
 */
const seconds = (days: number) => Math.floor(Date.parse(daysAgo(days)) / 1000)

const customer: Who = [5, buyer, 0]
const shop: Who = [301, owner, 0]
const snacks: Who = [304, owner, 0]
const platform: Who = [1, owner, 0]
/**
 * Staff carry their shop as the third member, while owners and buyers have 0 there.
 */
const clerk: Who = [5, staff, 301]
const colleague: Who = [6, staff, 301]

const talks: Said[] = [
  longStory,
  {
    between: [customer, snacks],
    type: customerService,
    days: 4,
    unread: 2,
    said: [
      [0, '坚果礼盒有提袋吗？'],
      [1, '有的，每盒送一个。'],
      [1, '您需要几个？'],
    ],
  },
  {
    between: [shop, platform],
    type: customerService,
    days: 6,
    unread: 2,
    said: [
      [0, '请问营业执照要重新上传吗？'],
      [1, '您好，月底前核对一下有效期就可以。'],
      [1, '有问题随时联系我们。'],
    ],
  },
  {
    between: [clerk, colleague],
    type: 1,
    days: 1,
    unread: 1,
    said: [[1, '青姐，冷库温度已经调好了。']],
  },
]

/**
 * The long story's parties give dc_5-1-0_301-2-0. The order of the two matters: swapped, they
 * would name another channel.
 */
const channelOf = (between: Who[]) => `dc_${between.map(who => who.join('-')).join('_')}`

/** The last words follow one another by minutes; what was said long before lies hours apart. */
const spokenAt = (days: number, before: number) =>
  seconds(days) - Math.round(90 * before + (before > 5 ? (before - 5) * 2.5 * 3600 : 0))

/**
 * Sorting comes before numbering, so that a higher ID means a later message, which the read marks
 * rely on. The last of three lines is placed 90 seconds before the talk's day mark, the first 270
 * seconds before it.
 */
export const messages: Message[] = talks
  .flatMap(({ between, type, days, said }) =>
    said.map(([speaker, payload, biz_type = 1], index) => {
      const [id, kind, org] = between[speaker]
      return {
        channel: channelOf(between),
        channel_type: type,
        from_account: id,
        from_type: kind,
        from_organize: org,
        actual_from_account: id,
        actual_from_type: kind,
        actual_from_organize: org,
        biz_type,
        payload,
        timestamp: spokenAt(days, said.length - index),
      }
    }),
  )
  .sort((a, b) => a.timestamp - b.timestamp)
  .map((message, index) => ({ ...message, ID: index + 1 }))

/**
 * Two rows per talk, one for each side.
 */
export const conversations: Conversation[] = talks
  .flatMap(({ between, type, unread }) =>
    between.map(side => {
      const channel = channelOf(between)
      const heard = messages.filter(message => message.channel === channel)
      // Only the ids are compared, so the two parties of a talk must have different ones.
      const isLastSpeaker = heard.at(-1)!.from_account === side[0]
      // Whoever spoke last has read everything. For the other side, the snack talk has three
      // messages and unread 2, so at(-3) marks the first as read. Were all of them unread, at
      // would find nothing and the mark would be 0.
      const read = heard.at(isLastSpeaker ? -1 : -1 - unread)?.ID ?? 0
      const { timestamp } = heard.at(-1)!
      return { channel, channel_type: type, side: side.join('-'), read, entered: timestamp, left: timestamp }
    }),
  )
  .map((conversation, index) => ({ ...conversation, ID: index + 1 }))

const toBuyer: Addressee = { userType: buyer, userId: 5 }
/**
 * The role decides which of the shop's staff the notice concerns.
 */
const toShop = (looksAfter: number): Addressee => ({ userType: owner, userId: 301, role: looksAfter })

/**
 * Takes the first seeded order of that status; service orders are left out unless isServe is 1.
 */
const ordered = (status: number, isServe = 0) =>
  orders.find(order => order.status === status && order.is_serve === isServe)

/** Each names an order as it stands. */
export const serviceNotices: ServiceNotice[] = [
  { to: toBuyer, kind: 1, days: 5, title: '订单已发货', order: ordered(orderStatus.shipped) },
  { to: toBuyer, kind: 2, days: 3, title: '包裹已签收', order: ordered(orderStatus.received) },
  {
    to: toShop(role.area),
    kind: 5,
    days: 2,
    title: '有待派的服务',
    order: ordered(orderStatus.paid, 1),
  },
  { to: toShop(role.orders), kind: 1, days: 1, title: '有新的订单', order: ordered(orderStatus.paid) },
].map(({ to, kind, days, title, order }, index) => ({
  ...to,
  ID: index + 1,
  m_type: 3,
  m_sub_type: kind,
  title,
  payload: JSON.stringify({ ...returnBaseNoticeFromOrder(order), message: title }),
  timestamp: seconds(days),
}))

export const chatSeed: Seed = { messages, conversations, serviceNotices }
