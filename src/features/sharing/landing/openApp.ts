import { buildAddress, type Query } from '@/runtime/address'
import { open } from '@/runtime/page'
import { appScheme } from './links'

/**
 * The link that opens the installed app at the page named in a landing page's query. That query reads
 * "pages/goods/goods?id=12&shopid=3", so its first name holds the route and the target's first name.
 */
export function appLink(query: Query) {
  const [[first, value] = ['', ''], ...rest] = Object.entries(query)
  const [route, name] = first.split('?')
  return appScheme + buildAddress(route, { ...(name && { [name]: value }), ...Object.fromEntries(rest) })
}

/**
 * Leads to the landing page, which offers to go on in the app; `params` are key=value pairs joined by "&". It is there
 * for the bars `Tdl` and `Bdl`.
 */
export function openurl(url?: string, params?: string) {
  const target = url && `?${url}${params ? `?${params}` : ''}`
  open(`/pages/tabBar/home/openordown${target ?? ''}`)
}
