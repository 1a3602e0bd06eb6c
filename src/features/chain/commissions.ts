/** The operator's own shop may give more to those who share. */
const generousShop = 224

/**
 * The most that both commissions of a specification come to, in whole cents. The price, less what its payment costs,
 * keeps its fractions until the end; the result is rounded to tenths of a cent and cut there.
 * A specification that is sent again after a refusal was priced without that fee.
 */
export function commissionLimit(price: number, shop: number, hasFee = true) {
  const fee = hasFee ? Math.max(1, price * 0.006) : 0
  const share = shop === generousShop ? 0.3 : 0.26
  return Math.max(0, Math.floor(Math.round((price - fee) * share * 10) / 10))
}

/** The value that was just typed is kept, up to the limit, and the other one of the pair is lowered to fit. */
export function balanced(set: number, other: number, limit: number): [set: number, other: number] {
  const kept = Math.min(set, limit)
  return [kept, Math.min(other, limit - kept)]
}

export type Unit = 'yuan' | 'points'

/** A typed amount as cents or whole points; nothing when it is none. */
export function readShare(text: string, unit: Unit): number | undefined {
  const value = Number(text)
  if (!text.trim() || !Number.isFinite(value) || value < 0) return
  return unit === 'points' ? Math.floor(value) : Math.round(Number((value * 100).toFixed(6)))
}
