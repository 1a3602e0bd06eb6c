import { apiaxios2 } from '@/common/request'
import { buildAddress, type Parameters } from '@/runtime/address'
import { settings } from '@/store/settings'

/** Asks the coupon service, which takes all parameters in the address. It says nothing of its own: the page does. */
export function askCoupons<T>(path: string, query: Parameters, method = 'GET') {
  return apiaxios2<T>({
    url: buildAddress(`${settings.couponAddress}/user/${path}`, query),
    method,
    hideToast: true,
  })
}
