import type { Store } from '../../mall'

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
