/**
 * Supplies four fixed coupons whose amounts and conditions are ready-made text, such as '10' with
 * '满50使用'; the conditions are wording for display, not numbers to calculate with.
 */
interface Coupon {
  id: number
  title: string
  termStart: string
  termEnd: string
  /** Yuan. */
  ticket: string
  criteria: string
}

/**
 * Spread into each coupon, so all four share one term.
 */
const term = { termStart: '2019-04-01', termEnd: '2019-05-30' }

/** What the page shows, in both of its lists. */
export const sample: Coupon[] = [
  { id: 1, title: '日常用品立减10元', ...term, ticket: '10', criteria: '满50使用' },
  { id: 2, title: '家用电器立减100元', ...term, ticket: '100', criteria: '满500使用' },
  { id: 3, title: '全场立减10元', ...term, ticket: '10', criteria: '无门槛' },
  { id: 4, title: '新鲜水果立减50元', ...term, ticket: '50', criteria: '满300使用' },
]
