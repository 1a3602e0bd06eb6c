import type { SkuRecord } from '../records'

export const mostAtOnce = 999

/** The specification at the shown price, else the first that is left. */
export function defaultSku(skus: SkuRecord[], marketPrice?: number) {
  const shown = skus.find(({ price }) => price === marketPrice)
  return shown?.Stock ? shown : skus.find(({ Stock }) => Stock > 0)
}

/** The quantity nearest to the wished one that can be bought, and why it is not the wished one. */
export function fitQuantity(wished: number, stock: number): { quantity: number; why?: string } {
  if (!(wished > 1)) return { quantity: 1 }
  if (wished > stock) return { quantity: Math.max(1, Math.min(stock, mostAtOnce)), why: '数量超过限制' }
  if (wished > mostAtOnce) return { quantity: mostAtOnce, why: `一次性最大购买${mostAtOnce}件` }
  return { quantity: Math.trunc(wished) }
}

const parts = (text: string) => text.split(',')

/** A specification with the names of its dimensions: "颜色: 雾蓝 尺码: M". */
export function describeSku({ skuName, skuDescribe }: Pick<SkuRecord, 'skuName' | 'skuDescribe'>) {
  const values = parts(skuName)
  return parts(skuDescribe)
    .map((name, index) => name && values[index] && `${name}: ${values[index]}`)
    .filter(Boolean)
    .join(' ')
}

/** The values alone, as they stand on a button. */
export const skuValues = ({ skuName }: Pick<SkuRecord, 'skuName'>) => parts(skuName).filter(Boolean).join(' ')
