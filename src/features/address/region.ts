import type { PickerOption } from 'vant'

/** A region as addresses keep it: in words, and as its place in the lists of provinces, cities and districts. */
export interface Region {
  label: string
  value: number[]
  /** Its national code, where it was picked or is kept by it. */
  code?: string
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

export const loadProvinces = async (): Promise<PickerOption[]> =>
  (await import('@vant/area-data')).useCascaderAreaData()

/** Finds a region by its national code, whose pairs of digits are province, city and district. */
export function regionOf(code: string, provinces: PickerOption[]): Region {
  const region: Region = { label: '', value: [], code }
  const names: unknown[] = []
  let options: PickerOption[] = provinces
  for (const length of [2, 4, 6]) {
    const place = options.findIndex(({ value }) => value === code.slice(0, length).padEnd(6, '0'))
    if (place < 0) break
    names.push(options[place].text)
    region.value.push(place)
    options = options[place].children ?? []
  }
  return { ...region, label: names.join(' ') }
}
