import { daysAgo } from '../../../time'

/** Buyers and the shops that they follow. */
export const follows = [
  { user_id: 5, shop_id: 305, days: 90 },
  { user_id: 7, shop_id: 301, days: 64 },
  { user_id: 5, shop_id: 301, days: 31 },
  { user_id: 6, shop_id: 301, days: 12 },
  { user_id: 5, shop_id: 311, days: 3 },
].map(({ days, ...follow }, index) => ({ ...follow, ID: index + 1, focus_time: Date.parse(daysAgo(days)) }))
