/** The query of an address, with its "?"; the values are encoded. */
export function getUrlParam(params: Record<string, string | number | boolean>): string {
  const pairs = Object.entries(params).map(([key, value]) => `${key}=${encodeURIComponent(value)}`)
  return pairs.length ? `?${pairs.join('&')}` : ''
}

/** Reads key=value pairs joined by "&" as they stand, without decoding. */
export function urlParamConvertObj(text: string): Record<string, string | undefined> {
  const pairs = text.split('&').filter(Boolean)
  return Object.fromEntries(pairs.map(pair => pair.split('=')).map(([key, value]) => [key, value]))
}
