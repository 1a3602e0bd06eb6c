import { buildAddress, type Parameters } from '@/runtime/address'
import { settings } from '@/store/settings'

/** The web home, which QR codes and shared messages lead to. */
export const webHome = `${settings.webOrigin}/`

/** The web address that opens a page of the mall. */
export function shareLink(path: string, parameters?: Parameters) {
  return `${settings.webOrigin}/#${buildAddress(path, parameters)}`
}
