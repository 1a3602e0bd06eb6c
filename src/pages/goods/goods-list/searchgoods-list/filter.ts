import type { Sorting } from '@/common/SortBar.vue'
import type { Parameters } from '@/runtime/address'

export interface Brand {
  brand: string
  /** 0 for a brand that sells in several. */
  goods_cateGoryID: number
}

/** What narrows a search; prices are in cents. */
export interface Filter {
  low?: number
  high?: number
  /** Names of the services below. */
  services: string[]
  brand?: Brand
}

export const noFilter: Filter = { services: [] }

/** Each with the field that asks for it; all goods come with an invoice. */
export const services: Record<string, string | undefined> = {
  包邮: 'FreeShipping',
  七天无理由: 'IsReturn',
  '24小时发货': 'IsFast',
  正品发票: undefined,
}

export const columns = [
  { key: 'recommended', name: '推荐' },
  { key: 'sales', name: '销量' },
  { key: 'newest', name: '上新' },
  { key: 'price', name: '价格', first: 'ascending' },
] as const

export type Sort = Sorting<(typeof columns)[number]['key']>

/** Four price ranges for goods that cost up to `highest`; dearer goods have wider ones. */
export function priceRanges(highest: number) {
  const bounds =
    highest < 400 ? [10, 15, 25] : [1, 2, 3].map(quarter => Math.round((quarter * highest) / 400))
  const [first, second, third] = bounds
  return [
    { low: undefined, high: first * 100, text: `0-${first}` },
    { low: first * 100, high: second * 100, text: `${first}-${second}` },
    { low: second * 100, high: third * 100, text: `${second}-${third}` },
    { low: third * 100, high: undefined, text: `${third}以上` },
  ]
}

export function filterFields({ low, high, services: chosen, brand }: Filter): Parameters {
  const promised = chosen.flatMap(name => services[name] ?? [])
  return {
    ...(brand && { Brand: brand.brand, GoodsCateGoryID: brand.goods_cateGoryID || undefined }),
    ...(low !== undefined && { MixPriceNotNull: true, MixPrice: low }),
    ...(high !== undefined && { MaxPrice: high }),
    ...Object.fromEntries(promised.map(field => [field, true])),
  }
}

function priceText({ low, high }: Filter) {
  if (high === undefined) return low === undefined ? '' : `${low / 100}元以上`
  return `${(low ?? 0) / 100}-${high / 100}元`
}

/** Everything that is set, each with the filter that remains without it. */
export function setFilters(filter: Filter): { text: string; without: Filter }[] {
  const { services, brand, ...price } = filter
  return [
    { text: priceText(filter), without: { services, brand } },
    ...services.map(name => ({
      text: name,
      without: { ...filter, services: services.filter(other => other !== name) },
    })),
    { text: brand?.brand ?? '', without: { ...price, services } },
  ].filter(({ text }) => text)
}
