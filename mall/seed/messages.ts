import { buyer, owner, staff, type UserType } from '../../src/common/session'
import { daysAgo } from './time'

const seconds = (days: number) => Math.floor(Date.parse(daysAgo(days)) / 1000)

/** `accept` says to whom: "1" shops, "2" buyers, "5" everyone, "4" members and "3" followers of a shop. */
export const notices = [
  {
    shop_id: '0',
    accept: '5',
    title: '橙屿商城全新上线',
    content: '新版首页、到家服务与活动专区已开放。',
    days: 20,
  },
  {
    shop_id: '0',
    accept: '1',
    title: '商家入驻资料更新',
    content: '请在月底前核对营业执照有效期。',
    days: 12,
  },
  {
    shop_id: '0',
    accept: '2',
    title: '周末鲜果专场',
    content: '周六上午十点，产地鲜果第二件半价。',
    days: 6,
  },
  { shop_id: '301', accept: '4', title: '会员专享：丹东草莓开园', content: '会员下单立减十元。', days: 4 },
  { shop_id: '301', accept: '3', title: '今日新到阳光玫瑰', content: '清晨采摘，傍晚发出。', days: 2 },
  { shop_id: '0', accept: '5', title: '春季配送时效说明', content: '部分地区物流延迟一至两天。', days: 1 },
].map(({ days, ...notice }, index) => ({ ...notice, ID: index + 1, create_time: seconds(days) }))

/** Who a message is for; a shop's has the staff role that looks after it. */
export interface Addressee {
  userType: UserType
  userId: number
  role?: number
}

const shop = (role: number): Addressee => ({ userType: owner, userId: 301, role })
const [orders, customers, dispatch] = [2, 3, 4]

/** Chats with messages that wait to be read. One that is not `listed` has no conversation yet. */
export const chats = [
  { to: { userType: buyer, userId: 5 }, unread: 2, listed: true },
  { to: { userType: buyer, userId: 5 }, unread: 1, listed: false },
  { to: shop(customers), unread: 3, listed: true },
  { to: shop(orders), unread: 2, listed: true },
  { to: shop(dispatch), unread: 1, listed: false },
  { to: { userType: staff, userId: 5 }, unread: 1, listed: true },
].map(({ to, ...chat }, index) => ({ ...(to as Addressee), ...chat, ID: index + 1 }))

/** Service notices: 1 trade, 2 logistics, 3 invoice, 4 area service. */
export const serviceNotices = [
  { to: { userType: buyer, userId: 5 }, m_sub_type: 2, days: 3, title: '包裹已签收' },
  { to: { userType: buyer, userId: 5 }, m_sub_type: 1, days: 5, title: '订单已发货' },
  { to: shop(orders), m_sub_type: 1, days: 1, title: '有新的订单' },
  { to: shop(dispatch), m_sub_type: 4, days: 2, title: '有待派的服务' },
].map(({ to, days, ...notice }, index) => ({
  ...(to as Addressee),
  ...notice,
  ID: index + 1,
  m_type: 3,
  /** The order's notice as JSON text. */
  payload: '',
  timestamp: seconds(days),
}))
