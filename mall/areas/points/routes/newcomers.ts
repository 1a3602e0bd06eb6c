/*
 * Lets a new buyer claim the gift that is switched on, and later start collecting its points.
 * Claiming creates an order that costs nothing but carries the gift's points; signing puts a start
 * time on that order. Both steps find the buyer's gift orders through the gift's ID, so the order
 * record is the sole trace of a claim.
 */
import type { FastifyInstance } from 'fastify'
import { buyer } from '../../../../src/common/session'
import { settings } from '../../../../src/store/settings'
import { inputOf, number } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { newOrder } from '../../order/record'
import { earned } from '../ledger'

/** Market service: the gift for new buyers. */
export function newcomers(app: FastifyInstance, { store, sessions, people, now }: Mall) {
  function refuseOld(id: number) {
    // Judged by the mall's own clock, which can be moved, and not by the system's.
    if (!people.isNewBuyer(id, now())) throw new Refusal('仅限新用户参与')
  }

  const gift = () => store.newUserGifts.all().find(({ is_on }) => is_on)
  const giftOrders = (userID: number) =>
    store.orders.all().filter(order => order.userID === userID && order.integral_id === gift()?.ID)

  app.post('/user/createNewUserOrder', async request => {
    const input = inputOf(request)
    const { id: userID } = sessions.own(request, buyer, input.userID)
    refuseOld(userID)
    const given = gift()
    // The ID sent must be that of the gift now switched on. A page opened before the gift was
    // changed is told that the offer has ended.
    if (!given || given.ID !== number(input.integral_id)) throw new Refusal('活动已结束')
    // Nothing is awaited between this check and the creation below, so two requests at once can't
    // both claim.
    if (giftOrders(userID).length) throw new Refusal('每位新用户只能领取一次')
    const order = store.orders.create(
      newOrder({
        userID,
        ShopID: settings.fallbackShop,
        GoodsName: given.sign_writing,
        GoodsBannerImgs: given.sign_img,
        integral_id: given.ID,
        deliver_method: 3,
        is_fast: true,
        status: 9,
        totalFee: 0,
        ...earned(given, 1),
      }),
    )
    return { id: order.ID }
  })

  app.post('/user/createNewUserSign', async request => {
    const input = inputOf(request)
    const { id: user_id } = sessions.own(request, buyer, input.user_id)
    const order = giftOrders(user_id).find(({ ID }) => ID === number(input.order_id))
    if (!order) throw new Refusal('活动订单不存在')
    if (order.points_start) throw new Refusal('已签到')
    // Set once, as a second request is refused above.
    order.points_start = new Date(now()).toISOString()
    return { ID: order.ID, order_id: order.ID }
  })
}
