import { type CouponRecord, expanding, published } from '../../../src/features/coupon/records'
import { friendsMissing, isExpired, worthOf } from '../../../src/features/coupon/rules'
import { isOnOffer } from '../../../src/features/goods/records'
import type { Mall, Store } from '../../mall'
import { Refusal } from '../../replies'
import type { CouponHolding } from './tables'

/** Whether anybody can see a coupon, and use it while there are some left. */
export const isOpen = (coupon: CouponRecord, now: number) =>
  coupon.examine_status === published && !isExpired(coupon, now)

/** What a coupon is worth to its holder: each new buyer whom they have brought counts. */
function withProgress({ couponHelps }: Store, holding: CouponHolding) {
  const { terms: coupon, user_id, coupon_id } = holding
  const activate_number = couponHelps
    .all()
    .filter(help => help.share_id === user_id && help.coupon_id === coupon_id).length
  const grown = coupon.mix_denomination + activate_number * coupon.expansion_denomination
  const expanded_amount = coupon.use_type === expanding ? Math.min(grown, coupon.denomination) : 0
  return {
    holding,
    coupon,
    activate_number,
    expanded_amount,
    worth: worthOf({ ...coupon, expanded_amount }),
    isUsable: holding.status === 0 && !friendsMissing({ ...coupon, activate_number }),
  }
}

/** What a buyer has claimed, the newest first. */
export const couponsOf = (store: Store, user: number) =>
  store.couponHoldings
    .all()
    .filter(({ user_id }) => user_id === user)
    .reverse()
    .map(holding => withProgress(store, holding))

/** A coupon as its buyer holds it; nothing when it was never claimed. */
export const heldCoupon = (store: Store, user: number, coupon_id: number) =>
  couponsOf(store, user).find(({ holding }) => holding.coupon_id === coupon_id)

/** Each buyer claims a coupon once. Asking again, since the answer was lost, changes nothing. */
export function claimCoupon({ store, now }: Mall, user_id: number, coupon_id: number) {
  const known = heldCoupon(store, user_id, coupon_id)
  if (known) return known.holding
  const coupon = store.coupons.find(coupon_id)
  if (!coupon || !isOpen(coupon, now())) throw new Refusal('优惠券不存在或已过期')
  if (coupon.remaining < 1) throw new Refusal('优惠券已领光')
  coupon.remaining -= 1
  return store.couponHoldings.create({ user_id, coupon_id, status: 0, terms: { ...coupon } })
}

/** A row of a list: the coupon under the name and with the pictures of its item. */
export function rowOf({ goods }: Store, coupon: CouponRecord) {
  const { name, GoodsBannerImgs, goodsDetailsImgs } = goods.find(coupon.able_goods_id) ?? {}
  return { ...coupon, coupon_id: coupon.ID, name, GoodsBannerImgs, goodsDetailsImgs }
}

/** Coupons that a buyer, or a guest, can claim and use. */
export function claimable({ store, now }: Mall, user = 0) {
  const held = couponsOf(store, user).map(({ holding }) => holding.coupon_id)
  return store.coupons.all().filter(coupon => {
    const item = store.goods.find(coupon.able_goods_id)
    return (
      isOpen(coupon, now()) && coupon.remaining > 0 && item && isOnOffer(item) && !held.includes(coupon.ID)
    )
  })
}
