/*
 * Holds the notices that a new mall starts with. Each entry states its age in days and what
 * differs from the defaults, and the map below turns it into a full record for the seed.
 */
import type { Notice } from '../../../src/features/notice/records'
import type { Seed } from '../../mall'
import { daysAgo } from '../../time'

/**
 * Anything but these three texts and the age may be left out, and then falls back to the defaults
 * below.
 */
type Told = Pick<Notice, 'accept' | 'title' | 'content'> & Partial<Notice> & { days: number }

const told: Told[] = [
  { accept: '5', title: '橙屿商城全新上线', content: '新版首页、到家服务与活动专区已开放。', days: 20 },
  { accept: '1', title: '商家入驻资料更新', content: '请在月底前核对营业执照有效期。', days: 12 },
  {
    shop_id: '301',
    accept: '6',
    title: '营业时间调整',
    content: '本店客服在线时间改为每天 8:00 至 21:00，夜间留言次日一早回复。',
    days: 9,
  },
  { accept: '2', title: '周末鲜果专场', content: '周六上午十点，产地鲜果第二件半价。', days: 6 },
  {
    shop_id: '301',
    accept: '4',
    title: '会员专享：丹东草莓开园',
    content: '会员下单立减十元。',
    imgUrl: '/pictures/goods/strawberry.svg',
    days: 4,
  },
  {
    shop_id: '301',
    accept: '3',
    title: '中秋礼盒预告',
    content: '礼盒还在打样，确定后再告诉大家。',
    is_show: false,
    days: 3,
  },
  {
    shop_id: '301',
    accept: '3',
    title: '今日新到阳光玫瑰',
    content: '清晨采摘，傍晚发出。关注本店的朋友，今天下单多送一串。',
    days: 2,
  },
  { accept: '5', title: '春季配送时效说明', content: '部分地区物流延迟一至两天。', days: 1 },
]

/**
 * The defaults stand before the spread so that an entry can override them, as the hidden gift box
 * does with is_show. ID and create_time stand after it, so an entry can't set them. The first
 * entry gets ID 1, and create_time is in seconds, not milliseconds.
 */
export const notices: Notice[] = told.map(({ days, ...notice }, index) => ({
  shop_id: '0',
  imgUrl: '',
  hrefs: '',
  is_show: true,
  ...notice,
  ID: index + 1,
  create_time: Math.floor(Date.parse(daysAgo(days)) / 1000),
}))

export const noticeSeed: Seed = { notices }
