/** Shows an 11-digit phone number without its middle digits. */
export function phoneHide(phone?: string): string | undefined {
  return phone?.replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')
}

export const mobileRule = /^1[3-9]\d{9}$/

/** A mobile number as people copy it, such as "+86 138-0000-0001", in plain digits; any other text as it is. */
export function plainMobile(text: string) {
  const digits = text
    .normalize('NFKC')
    // A dash at the end begins an extension.
    .replace(/[\s\p{Cf}()]|[\p{Pd}−](?=.*\d)/gu, '')
    .replace(/^(\+|00)?86/, '')
  return mobileRule.test(digits) ? digits : text
}

export function getMobileBehind4(mobile?: string): string {
  return mobile?.slice(-4) ?? ''
}

/** The first characters of a text; an emoji counts as one and stays whole. */
export function cutText(text: string | undefined, count: number): string | undefined {
  return text && Array.from(text).slice(0, count).join('')
}

/** The name of a specification for display. Of "红色," only "红色" is left. */
export function handlerGoodSkuNameDispaly(name?: string): string {
  if (!name) return ''
  const parts = name.split(',')
  return parts.length === 2 && parts.includes('') ? parts.join('') : name
}

/** Reads a value as a certain type; `undefined` when it is of another one. */
export type Reader<T> = (value: unknown) => T | undefined

export const asText: Reader<string> = value =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : undefined

/** Reads a number, also one that is written as text. */
export const asNumber: Reader<number> = value => {
  const text = asText(value)?.trim()
  return text && Number.isFinite(Number(text)) ? Number(text) : undefined
}

export const asRecord: Reader<Record<string, unknown>> = value =>
  typeof value === 'object' && value !== null && !Array.isArray(value) ? { ...value } : undefined

/** Reads a list; items of another kind are left out. */
export const listOf =
  <T>(as: Reader<T>): Reader<T[]> =>
  value =>
    Array.isArray(value) ? value.map(as).filter(item => item !== undefined) : undefined

/** A record by its fields; one that is missing or of another kind is left out. */
export const fields =
  <T extends object>(shape: { [K in keyof T]: Reader<T[K]> }): Reader<Partial<T>> =>
  value => {
    const record = asRecord(value)
    if (!record) return
    const read = Object.entries<Reader<unknown>>(shape).map(([name, as]) => [name, as(record[name])])
    return Object.fromEntries(read.filter(([, field]) => field !== undefined)) as Partial<T>
  }

/** What a JSON text of others holds; `otherwise` when it is no JSON, or holds something else. */
export function readJson<T>(text: string | null | undefined, as: Reader<T>, otherwise: NoInfer<T>): T {
  try {
    return as(JSON.parse(text ?? '')) ?? otherwise
  } catch {
    return otherwise
  }
}

/** Records keep their pictures as addresses joined by commas. */
export function pictures(text: string | null | undefined): string[] {
  return text?.split(',').filter(Boolean) ?? []
}

/** A large figure in units of ten thousand, such as "1.23万". */
export function tenThousands(value: number, decimals = 2): string {
  return value > 10_000 ? `${(value / 10_000).toFixed(decimals)}万` : String(value)
}

/** A number of bytes as people read it, such as "1.50KB". */
export function fileSize(bytes: number): string {
  const units = ['B', 'KB', 'MB', 'GB']
  const step = units.findIndex((_, index) => bytes < 1024 ** (index + 1))
  const power = step < 0 ? units.length - 1 : step
  return (power ? (bytes / 1024 ** power).toFixed(2) : bytes) + units[power]
}
