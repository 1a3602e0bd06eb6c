/** A region as addresses keep it: in words, and as its place in the lists of provinces, cities and districts. */
export interface Region {
  label: string
  value: number[]
}

/** 西藏自治区, 青海省 and 新疆维吾尔自治区 */
const unsupported = [25, 28, 30]

export function regionFault({ label, value }: Region) {
  if (!label) return '请选择收件地址'
  if (unsupported.includes(value[0])) return '当前地区暂时不支持'
}

export const readRegion = (label: string, code: string): Region => ({
  label,
  value: code ? code.split(',').map(Number) : [],
})
