import { askCoupons } from '@/common/market'
import type { PageOf, Paging } from '@/common/usePagedList'
import { signedIn } from '@/common/session'
import type { CouponRow } from './records'

const ask = (path: string, query: object) =>
  askCoupons<PageOf<CouponRow>>(path, { ...query }, 'GET', { hideToast: true })

/** What a buyer, or a guest, could claim. */
export const getUserNewCoupon = (paging: Paging) =>
  ask('getUserNewCoupon', { ...paging, user_id: signedIn()?.uid ?? 0 })

/** What the buyer holds: 0 usable, 1 used, 2 expired. */
export const getCouponProcessList = (status: number, paging: Paging) =>
  ask('getCouponProcessList', { ...paging, status, user_id: signedIn()!.uid, StatusIsNotNull: true })

/** What a shop has issued. */
export const getCouponList = (paging: Paging) =>
  ask('getCouponList', { ...paging, shop_id: signedIn()!.shopID })

/** A buyer claims a coupon; a toast says why it could not be done. */
export const claimCoupon = (coupon_id: number) =>
  askCoupons<{ ID: number }>(
    'createCouponProcess',
    { user_id: signedIn()!.uid, coupon_id, status: 0 },
    'POST',
    { refused: msg => msg || '领取失败', failed: '领取出错，请重试' },
  )
