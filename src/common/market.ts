import { buildAddress, type Parameters } from '@/runtime/address'
import { settings } from '@/store/settings'
import { apiaxios2, formHeaders, type Reply, type RequestOptions } from './request'
import { buyer, signedIn } from './session'

/**
 * Asks a part of the market service, which takes all parameters in the address, and expects the form header also on
 * a PUT or DELETE without a body. It says only what `texts` do.
 */
const askAt =
  (service: string) =>
  <T>(
    path: string,
    query: Parameters = {},
    method = 'GET',
    texts: Partial<RequestOptions> = { hideToast: true },
  ) =>
    apiaxios2<T>({
      url: buildAddress(`${service}/user/${path}`, query),
      method,
      header: method === 'GET' || texts.data ? undefined : formHeaders,
      ...texts,
    })

export const askMarket = askAt(settings.aggregatedlinkServiceAddress)
export const askCoupons = askAt(settings.couponAddress)
export const askPoints = askAt(settings.integralAddress)

/** Asks for what a buyer has of their own. Nobody else has any; what a guest has is not known before they sign in. */
export async function askOwn<T>(ask: (uid: number) => Promise<Reply<T>>): Promise<Reply<Partial<T>>> {
  const user = signedIn()
  if (!user) return { ok: false, why: 'refused', msg: '' }
  return user.userType === buyer ? ask(user.uid) : { ok: true, data: {} }
}
