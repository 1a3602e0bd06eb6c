import { byInvitation, expanding } from '../../src/features/coupon/goodsCoupons'
import type { Mall } from '../mall'

type Store = Mall['store']
type Coupon = ReturnType<Store['coupons']['all']>[number]

/** Each new buyer whom a shared coupon has brought lets it grow. */
const growth = 200

/** A coupon as its buyer holds it; nothing when it was never claimed. */
export function heldCoupon({ coupons, couponHoldings, couponHelps }: Store, user: number, coupon_id: number) {
  const holding = couponHoldings.all().find(held => held.user_id === user && held.coupon_id === coupon_id)
  const coupon = coupons.find(coupon_id)
  if (!holding || !coupon) return
  const helped = couponHelps
    .all()
    .filter(help => help.share_id === user && help.coupon_id === coupon_id).length
  const expanded_amount =
    coupon.use_type === expanding
      ? Math.min(coupon.mix_denomination + helped * growth, coupon.denomination)
      : 0
  return {
    holding,
    coupon,
    activate_number: helped,
    expanded_amount,
    worth: coupon.use_type === expanding ? expanded_amount : coupon.denomination,
    isUsable:
      holding.status === 0 && (coupon.use_type !== byInvitation || helped >= coupon.activation_number),
  }
}

export const isOpen = (coupon: Coupon, now: number) => Date.parse(coupon.dead_line) > now

export const pointsOf = ({ shopPoints }: Store, user: number, shop: number) =>
  shopPoints.all().find(({ user_id, shop_id }) => user_id === user && shop_id === shop)

/** The quota of a specification, and the red packet that this buyer has for its goods. */
export function redFor(
  { redQuotas, redPackets, redHoldings }: Store,
  user: number,
  sku: number,
  goods: number,
) {
  const packet = redPackets.all().find(({ goods_id }) => goods_id === goods)
  return {
    quota: redQuotas.all().find(({ sku_id }) => sku_id === sku),
    held: redHoldings.all().find(held => held.user_id === user && held.coupon_id === packet?.ID),
  }
}
