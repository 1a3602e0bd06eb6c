/*
 * Registers the routes through which coupons, red packets and points are listed, claimed and
 * looked up. A claim of either kind enters by one route, which tries the ID as a red packet first
 * and then as a coupon, and ends in a holding row that the lookup routes read. Routes about one
 * buyer pass the given `user_id` through `sessions.own` and work with the ID that comes back. Time
 * comes from `now()`, for open coupons as for new users.
 */
import type { FastifyInstance } from 'fastify'
import { day } from '../../src/common/dates'
import { buyer } from '../../src/common/session'
import { type Input, inputOf, number } from '../input'
import type { Mall } from '../mall'
import { heldCoupon, isOpen, pointsOf } from '../orders/discounts'
import { Refusal } from '../replies'
import { list, type ListRules, type Table } from '../store'

/**
 * Makes a filter for one field. The wanted text is turned into a number and compared strictly, so
 * the field itself must hold numbers.
 */
const is =
  <T>(field: keyof T) =>
  (row: T, wanted: string) =>
    row[field] === number(wanted)

/**
 * Takes the row type out of a table's type, so the rules below follow the store's records without
 * naming each type.
 */
type RowOf<T> = T extends Table<infer R> ? R : never
type Store = Mall['store']

const pointsRules: ListRules<RowOf<Store['pointsRules']>> = {
  filters: { goods_id: is('goods_id'), shop_id: is('shop_id') },
}
const quotaRules: ListRules<RowOf<Store['redQuotas']>> = { filters: { sku_id: is('sku_id') } }

/** Market service: what makes an order cheaper. Whose it is and what it is worth stands in the mall's records. */
export function discounts(app: FastifyInstance, { store, sessions, now }: Mall) {
  const { coupons, couponHoldings, redPackets, redHoldings } = store
  const couponRules: ListRules<RowOf<Store['coupons']>> = {
    filters: {
      shop_id: is('shop_id'),
      // A shop's coupons are good for its own goods, whoever's page these are shown on.
      able_goods_id: ({ shop_id }, wanted) => shop_id === store.goods.find(wanted)?.ShopID,
    },
  }

  // Coupons that are not open are dropped before `list` sees the rows, so they can't take up room
  // in its result.
  app.get('/user/getCouponProcessLists', async request =>
    list(
      coupons.all().filter(coupon => isOpen(coupon, now())),
      inputOf(request),
      couponRules,
    ),
  )

  app.get('/user/getUserGoodsCoupon', async request => {
    const { user_id, shop_id } = inputOf(request)
    const { id } = sessions.own(request, buyer, user_id)
    // The `!` rests on each holding having a coupon that `heldCoupon` can find; the code below
    // takes the result apart unchecked.
    const held = couponHoldings
      .all()
      .filter(holding => holding.user_id === id)
      .map(holding => heldCoupon(store, id, holding.coupon_id)!)
    return {
      goods_coupon: held
        .filter(({ coupon }) => coupon.shop_id === number(shop_id))
        .map(({ holding, coupon, activate_number, expanded_amount }) => ({
          coupon_id: coupon.ID,
          coupon_process_id: holding.ID,
          status: holding.status,
          activation_number: coupon.activation_number,
          activate_number,
          expanded_amount,
        })),
    }
  })

  function claimRedPacket(user_id: number, coupon_id: number) {
    // The caller has already found the packet under this ID, which is what the `!` relies on.
    const { Amount } = redPackets.find(coupon_id)!
    const registered = Date.parse(store.buyers.find(user_id)?.CreatedAt ?? '')
    // Written as a negation on purpose of the missing date: an unknown buyer gives NaN, `NaN <
    // day` is false, and the claim is refused. Turned into `>= day`, the test would let that buyer
    // through.
    if (!(now() - registered < day)) throw new Refusal('该红包仅限新用户领取')
    // Looks at red packets of all kinds, so having claimed one rules out the others too.
    if (redHoldings.all().some(held => held.user_id === user_id)) throw new Refusal('每位新用户只能领取一次')
    // The balance starts at the packet's full amount.
    return redHoldings.create({ user_id, coupon_id, balance: Amount })
  }

  app.post('/user/createCouponProcess', async request => {
    const input = inputOf(request)
    const { id: user_id } = sessions.own(request, buyer, input.user_id)
    // Red packets are tried first, so an ID found in both tables would claim the packet and leave
    // the coupon out of reach.
    if (redPackets.find(input.coupon_id)) return claimRedPacket(user_id, number(input.coupon_id))

    const coupon = coupons.find(input.coupon_id)
    if (!coupon || !isOpen(coupon, now())) throw new Refusal('优惠券不存在或已过期')
    // The answer to an earlier claim may have been lost.
    const held = heldCoupon(store, user_id, coupon.ID)
    // Stands before the stock check, so a repeated claim gets its old holding even when none
    // remain, and the count drops once per buyer.
    if (held) return held.holding
    if (!coupon.remaining) throw new Refusal('优惠券已领光')
    // No `await` lies between the check and this line, so two claims can't both take the last one:
    // the first brings 1 to 0, the next is refused.
    coupon.remaining -= 1
    return couponHoldings.create({ user_id, coupon_id: coupon.ID, status: 0 })
  })

  /** Nothing to do: a coupon is used when its order is made, and free again when that ends unpaid. */
  app.put('/user/updateCouponProcessStatus', async request => {
    const input = inputOf(request)
    const { id } = sessions.own(request, buyer, input.user_id)
    // An unknown holding gives undefined, which differs from the buyer's ID, so it is refused like
    // another buyer's.
    if (couponHoldings.find(input.ID)?.user_id !== id) throw new Refusal('优惠券不存在')
    return {}
  })

  app.get('/user/getUserCouponUse', async request => {
    const { user_id, coupon_id } = inputOf(request)
    const { id } = sessions.own(request, buyer, user_id)
    return { is_have: Boolean(heldCoupon(store, id, number(coupon_id))) }
  })

  app.get('/user/getSpecialChainGoods', async request => {
    const chain = number(inputOf(request).chain_id)
    const first = store.chainGoods.all().find(({ chain_id }) => chain_id === chain)
    // A chain without goods answers with ID 0 instead of a refusal.
    return { spg: { goods_id: first?.goods_id ?? 0 } }
  })

  app.get('/user/getUserIntegral', async request => {
    const { user_id, shop_id } = inputOf(request)
    const { id } = sessions.own(request, buyer, user_id)
    return { list: pointsOf(store, id, number(shop_id))?.points ?? 0 }
  })

  app.get('/user/getIntegralSkus', async request =>
    list(store.pointsRules.all(), inputOf(request), pointsRules),
  )

  app.get('/user/getCouponSkuList', async request =>
    list(store.redQuotas.all(), inputOf(request), quotaRules),
  )

  const packetOf = ({ goods_id }: Input) =>
    redPackets.all().find(packet => packet.goods_id === number(goods_id))
  app.get('/user/getCouponByGoodsID', async request => ({ res: packetOf(inputOf(request)) ?? {} }))

  app.get('/user/getUserCoupon', async request => {
    const { user_id, coupon_id } = inputOf(request)
    const { id } = sessions.own(request, buyer, user_id)
    // Both the buyer and the packet must match; without such a row the answer is a balance of 0.
    const held = redHoldings.all().find(row => row.user_id === id && row.coupon_id === number(coupon_id))
    return { goods_coupon: held ?? { balance: 0 } }
  })
}
