import { open } from '@/runtime/page'
import { settings } from '@/store/settings'

/** The route and query that a scanned text leads to; nothing unless it is a link of this mall. */
export function scannedRoute(text: string): string | undefined {
  const [origin, route] = text.split('/#/')
  return origin === settings.webOrigin && route ? `/${route}` : undefined
}

export function openScanned(text: string) {
  const route = scannedRoute(text)
  if (route) open(route)
}
