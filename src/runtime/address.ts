export type Query = Record<string, string>
export type Parameters = Record<string, string | number | boolean | null | undefined>

/** Route and parameters of an address such as "/pages/goods/goods?id=5". */
export function parseAddress(address: string): { path: string; query: Query } {
  const text = address.replace(/^#?\/*/, '')
  const split = text.includes('?') ? text.indexOf('?') : text.length
  return {
    path: `/${text.slice(0, split).replace(/\/$/, '')}`,
    query: Object.fromEntries(new URLSearchParams(text.slice(split + 1))),
  }
}

/** Writes parameters encoded; one without a value is left out. */
export function buildAddress(path: string, parameters: Parameters = {}) {
  const query = Object.entries(parameters)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
    .join('&')
  return query ? `${path}?${query}` : path
}

/** An address that leads out of the app, and to no script. */
export const isWebAddress = (address: string) => /^https?:\/\//i.test(address)
