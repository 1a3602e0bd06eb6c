/** Integer cents as they are shown: 1250 is "12.50". */
export function yuan(cents: number): string {
  return (cents / 100).toFixed(2)
}

/** Whether a text is one amount, whose sign the class "money" draws close to its figure. */
export const isSum = (text = '') => /^-?￥/.test(text)

/** A typed amount in yuan as integer cents; nothing when the text is no amount or names parts of a cent. */
export function cents(text: string): number | undefined {
  const amount = text.trim()
  return /^(\d+\.?\d{0,2}|\.\d{1,2})$/.test(amount) ? Math.round(Number(amount) * 100) : undefined
}

type Decimal = string | number | null | undefined

/** The yuan of a price text, to be drawn larger than its cents. */
export function radixPointBefore(price: Decimal): Decimal {
  return price ? String(price).split('.')[0] : price
}

/** The cents of a price text with their point. */
export function radixPointAfter(price: Decimal): string {
  return String(price ?? '').match(/\..*/)?.[0] ?? '.00'
}
