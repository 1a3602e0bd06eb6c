import { buildAddress, type Parameters } from '@/runtime/address'

/** The query of an address, with its "?"; it is written encoded. */
export const getUrlParam = (parameters: Parameters) => buildAddress('', parameters)

/** Reads key=value pairs joined by "&" as they stand, without decoding. */
export function urlParamConvertObj(text: string): Record<string, string | undefined> {
  const pairs = text.split('&').filter(Boolean)
  return Object.fromEntries(pairs.map(pair => pair.split('=')).map(([key, value]) => [key, value]))
}
