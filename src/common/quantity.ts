import { asNumber } from './text'

/** How many pieces one order can have. */
export const mostAtOnce = 999

/** The quantity nearest to the wished one that can be bought, and why it is not the wished one. */
export function fitQuantity(wished: number, stock = Infinity): { quantity: number; why?: string } {
  if (!(wished > 1)) return { quantity: 1 }
  if (wished > stock) return { quantity: Math.max(1, Math.min(stock, mostAtOnce)), why: '数量超过限制' }
  if (wished > mostAtOnce) return { quantity: mostAtOnce, why: `一次性最大购买${mostAtOnce}件` }
  return { quantity: Math.trunc(wished) }
}

/** A typed number without its fraction, also one such as "50,000"; nothing when the text is no number. */
export function readWhole(text: string): number | undefined {
  const value = asNumber(text.replace(/[,，](?=\d{3}(?!\d))/g, ''))
  return value === undefined ? undefined : Math.trunc(value)
}

/** The same as a count: what is no number, or below 0, counts as none. */
export const whole = (text: string) => Math.max(0, readWhole(text) ?? 0)
