/*
 * Lets buyers claim and look up what lowers a price: red packets for new buyers, and ordinary
 * coupons. Both come in under coupon_id, so a handler looks among the red packets first and turns
 * to coupons when none is found. New buyers can also help a coupon that another user has shared.
 */
import type { FastifyInstance } from 'fastify'
import { buyer } from '../../../../src/common/session'
import { type Input, inputOf, number } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list, type ListRules } from '../../../store'
import { claimCoupon, heldCoupon, rowOf } from '../coupons'
import type { RedQuota } from '../tables'

/**
 * Builds a filter for one field. The wanted value comes as text, so '7' is turned into 7 before
 * the strict comparison.
 */
const is =
  <T>(field: keyof T) =>
  (row: T, wanted: string) =>
    row[field] === number(wanted)

const quotaRules: ListRules<RedQuota> = { filters: { sku_id: is('sku_id') } }

/** Market service: what makes an order cheaper. Whose it is and what it is worth stands in the mall's records. */
export function redPackets(app: FastifyInstance, mall: Mall) {
  const { store, sessions, people, now } = mall
  const { redHoldings } = store
  function claimRedPacket(user_id: number, coupon_id: number) {
    // The caller has just found this packet, which is why the result is taken as present.
    const { Amount } = store.redPackets.find(coupon_id)!
    if (!people.isNewBuyer(user_id, now())) throw new Refusal('该红包仅限新用户领取')
    // Compares the user alone: a claim of one red packet rules out all the others.
    if (redHoldings.all().some(held => held.user_id === user_id)) throw new Refusal('每位新用户只能领取一次')
    return redHoldings.create({ user_id, coupon_id, balance: Amount })
  }

  app.post('/user/createCouponProcess', async request => {
    const input = inputOf(request)
    const { id: user_id } = sessions.own(request, buyer, input.user_id)
    // IDs of red packets and coupons must not overlap, or the coupon could not be claimed. The
    // seed counts packets from 901 and coupons from 1.
    if (store.redPackets.find(input.coupon_id)) return claimRedPacket(user_id, number(input.coupon_id))

    return claimCoupon(mall, user_id, number(input.coupon_id))
  })

  app.get('/user/getCouponSkuList', async request =>
    list(store.redQuotas.all(), inputOf(request), quotaRules),
  )

  const packetOf = ({ goods_id }: Input) =>
    store.redPackets.all().find(packet => packet.goods_id === number(goods_id))
  // An undefined res would vanish from the JSON, so an item without a packet gets an empty object.
  app.get('/user/getCouponByGoodsID', async request => ({ res: packetOf(inputOf(request)) ?? {} }))

  app.get('/user/getUserCoupon', async request => {
    const { user_id, coupon_id } = inputOf(request)
    const { id } = sessions.own(request, buyer, user_id)
    if (!store.redPackets.find(coupon_id)) {
      const own = heldCoupon(store, id, number(coupon_id))
      if (!own) throw new Refusal('没有领取该优惠券')
      const { holding, coupon, activate_number, expanded_amount } = own
      return { goods_coupon: { ...rowOf(store, coupon), ID: holding.ID, activate_number, expanded_amount } }
    }
    // An unclaimed red packet is no error, unlike an unclaimed coupon: it answers with a balance
    // of 0.
    const held = redHoldings.all().find(row => row.user_id === id && row.coupon_id === number(coupon_id))
    return { goods_coupon: held ?? { balance: 0 } }
  })

  /** A new buyer counts once for the coupon of the user who shared it. */
  app.put('/user/updateNewUserHelp', async request => {
    // The asker comes from the header because user_id in the input names the one who shared.
    const { id: user_id } = sessions.own(request, buyer, request.headers['x-user-id'])
    const input = inputOf(request)
    if (!people.isNewBuyer(user_id, now())) throw new Refusal('仅限新用户参与')
    const help = { coupon_id: number(input.coupon_id), share_id: number(input.user_id), user_id }
    if (help.share_id === user_id || !store.coupons.find(help.coupon_id))
      throw new Refusal('不能为该优惠券助力')
    // One help per new buyer, whichever coupon it was for.
    if (store.couponHelps.all().some(other => other.user_id === user_id)) throw new Refusal('已助力过')
    return store.couponHelps.create(help)
  })
}
