import { isWebAddress } from '@/runtime/address'
import { openOutside } from '@/runtime/device'

export const appScheme = 'chengyu://'

const isAppLink = (address: string) => address.startsWith(appScheme)

/** The address when a link may lead there: to a web page, or into the installed app. */
export const safeAddress = (address: string) =>
  isWebAddress(address) || isAppLink(address) ? address : undefined

export function toUrl(address: string) {
  if (isAppLink(address)) window.open(address, '_blank', 'noopener')
  else openOutside(address)
}
