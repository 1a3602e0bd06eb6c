import type { GoodsRecord } from '@/features/goods/records'

/** What is left to pay when the most points pay their part; one point pays a cent. */
export function pointsPrice(price: number, most = 0) {
  return most ? `¥${Math.max(0, price - most) / 100}+${most}积分` : ''
}

const ways: Record<string, string> = { 1: '仅线上', 2: '仅线下', 3: '仅线上和线下' }
export const serviceWay = ({ serve_way }: GoodsRecord) => ways[serve_way ?? ''] ?? ''

/** A time such as "09:05" as it stands on an older page: "9:5". */
const shortTime = (time = '') => time.split(':').slice(0, 2).map(Number).join(':')
export const openingTimes = ({ serve_start_time, serve_end_time }: GoodsRecord) =>
  `${shortTime(serve_start_time)}-${shortTime(serve_end_time)}`
