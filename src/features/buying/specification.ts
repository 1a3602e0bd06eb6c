import type { SkuRecord } from '@/features/goods/records'

/** The specification at the shown price, else the first that is left. */
export function defaultSku(skus: SkuRecord[], marketPrice?: number) {
  const shown = skus.find(({ price }) => price === marketPrice)
  return shown?.Stock ? shown : skus.find(({ Stock }) => Stock > 0)
}

const parts = (text?: string) => text?.split(',') ?? []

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
