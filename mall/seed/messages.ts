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
