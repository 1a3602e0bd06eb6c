/*
 * Starts payments and refunds for orders and hands out the records of both. A request names its
 * order by number, id or transaction; ownOrder or changedOrder then decides whether the asker may
 * go on, and only after that do the payment and refund functions touch anything. The
 * mini-program's routes share the refund handler and the hook that lets time pass.
 */
import type { FastifyInstance, FastifyRequest, RouteHandlerMethod } from 'fastify'
import { buyer } from '../../../../src/common/session'
import { isPayable, stateOf } from '../../../../src/features/order/records'
import { orderAmounts } from '../../../../src/features/order/summary'
import { type Input, inputOf, number, originOf, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import type { Speaker } from '../../../speaker'
import { list } from '../../../store'
import { changeOrder } from '../change'
import { paymentRecord, refundRecord, startRefund } from '../money'
import { passTime } from '../passTime'
import { markPaid, preparePayment } from '../payments'
import { changedOrder, ownOrder } from '../sides'

/** What the mall asks the payment provider, and what it hears from there. */
async function paymentRoutes(app: FastifyInstance, mall: Mall) {
  const { store, speaker } = mall
  // Runs before each handler registered on this instance, those of miniProgram too, so they judge
  // an order's state after passTime and not before.
  app.addHook('preHandler', async () => passTime(mall))

  app.get('/wx_shop/getWxShopList', async request =>
    list(
      store.wxShops
        .all()
        .map(({ ID, shop_id, status, merchant_id }) => ({ ID, shop_id, status, merchant_id })),
      inputOf(request),
      {
        filters: {
          shop_id: (row, id) => row.shop_id === number(id),
          status: (row, status) => row.status === number(status),
        },
      },
    ),
  )

  /** Orders that the asker, a buyer, has to pay. */
  function payable(asking: Speaker, ids: string) {
    const found = ids.split(',').map(id => ownOrder(mall, asking, id))
    if (asking.userType !== buyer || found.some(({ side }) => side !== 'buyer'))
      throw new Refusal('订单不存在')
    // An order named twice, as in '7,8,7', is kept once, so that nothing later handles it twice.
    return [...new Set(found.map(({ order }) => order))]
  }
  const byNumber = ({ out_trade_no }: Input) =>
    store.orders.all().find(({ order_id }) => order_id === text(out_trade_no))

  /** One payment for several orders names them all in `attach`. */
  app.post('/payment_form/wechatTransactionsH5', async request => {
    const input = inputOf(request)
    // Without `attach` the order number decides. An unknown number becomes id 0, which leaves the
    // refusal to ownOrder.
    const orders = payable(speaker(request), text(input.attach) || String(byNumber(input)?.ID ?? 0))
    const merchant = store.wxShops
      .all()
      .find(({ shop_id, status }) => shop_id === orders[0].ShopID && status === 1)
    // The first test also refuses a shop without an active merchant or with an empty merchant id,
    // which could otherwise equal an empty sub_mchid.
    if (!merchant?.merchant_id || merchant.merchant_id !== text(input.sub_mchid))
      throw new Refusal('商户号与店铺不符')
    const { total } = (input.amount ?? {}) as Input
    const { prepay_id } = preparePayment(mall, orders, number(total))
    return { resp: { h5_url: `${originOf(request)}/outside/pay?prepay_id=${prepay_id}` } }
  })

  /** Orders that cost nothing are settled without the provider. */
  app.post('/payment_notify/callbackForNoWeChat', async request => {
    const orders = payable(speaker(request), text(inputOf(request).ID))
    // Looks at the whole list before anything is marked: one order with money due stops them all.
    if (orders.some(order => orderAmounts(order).due)) throw new Refusal('订单仍需付款')
    // An answer may have been lost: what is settled already stays so.
    for (const order of orders.filter(isPayable)) markPaid(mall, order)
    // Comes after the marking, since isPayable passes over orders for two reasons. One that is
    // settled already is fine and lets a repeated call succeed; one still unpaid or cancelled
    // refuses the call, though nothing here takes back the marks just made.
    if (orders.some(order => ['unpaid', 'cancelled'].includes(stateOf(order)!)))
      throw new Refusal('订单已关闭')
    return {}
  })

  // Makes a handler out of a lookup. ownOrder runs before the lookup, so a stranger is refused,
  // while the order's own people get an empty list when there is no record yet.
  const records = <T>(find: (mall: Mall, order: ReturnType<typeof ownOrder>['order']) => T | undefined) => {
    return async (request: FastifyRequest) => {
      const { order } = ownOrder(mall, speaker(request), byNumber(inputOf(request))?.ID)
      const record = find(mall, order)
      return list(record ? [record] : [], {})
    }
  }
  app.get('/payment_order/getPaymentOrderWeChatList', records(paymentRecord))
  app.get('/refund_order/getRefundOrderWeChatList', records(refundRecord))

  /** Gives back what was charged, once the seller has granted it. Asking again starts no second refund. */
  const refund = async (request: FastifyRequest) => {
    const input = inputOf(request)
    const { order, side } = changedOrder(mall, speaker(request), byNumber(input)?.ID)
    const hasFailed = ['refundFailed', 'refundClosed'].includes(stateOf(order)!)
    // After a failure the old record is ignored on purpose, so that a new refund starts below. In
    // state 'refunding' the first call finds no record and starts one; the second finds it and
    // just returns it.
    const known = hasFailed ? undefined : refundRecord(mall, order)
    if (side === 'buyer' || (!known && !hasFailed && stateOf(order) !== 'refunding'))
      throw new Refusal('该订单没有待退款项')
    // Stands before the first change, so a wrong amount leaves order and refund as they were.
    if (number(((input.amount ?? {}) as Input).refund) !== orderAmounts(order).due)
      throw new Refusal('退款金额与支付金额不符')
    // The failed order goes back to 'refunding' in the name of the mall, not of the asker, before
    // the new refund starts.
    if (hasFailed) changeOrder(mall, order, 'refunding', 'mall')
    if (!known) startRefund(mall, order)
    return refundRecord(mall, order)
  }
  app.post('/payment_form/wechatRequestRefund', refund)
  miniProgram(app, mall, refund)
}

/** Orders placed in the mini-program have its merchant, who wants to hear when they are shipped. */
function miniProgram(app: FastifyInstance, mall: Mall, refund: RouteHandlerMethod) {
  const { store, speaker } = mall
  const merchant = { app_id: 'wx-orbmart-mini', mchID: '1700000001' }

  app.get('/order/findOrderX', async request => {
    const { order } = ownOrder(mall, speaker(request), inputOf(request).ID)
    if (!order.is_x) throw new Refusal('该订单不是小程序订单')
    return { list: merchant }
  })
  app.get('/order/getCallBack', async request => {
    if (text(inputOf(request).mchID) !== merchant.mchID) throw new Refusal('商户号不存在')
    return { list: '/refund_notify/callbackForWeChatX' }
  })
  app.post('/payment_form/wechatRequestRefundX', refund)
  app.post('/payment_form/uploadShippingInfo', async request => {
    const { transaction_id } = (inputOf(request).order_key ?? {}) as Input
    // Only mini-program orders are compared, so an ordinary order with the same transaction is not
    // found. With no match the id is undefined, and changedOrder has to answer for it.
    const found = store.orders
      .all()
      .find(({ is_x, transactionID }) => is_x && transactionID === transaction_id)
    const { order } = changedOrder(mall, speaker(request), found?.ID)
    // Nothing is stored here: the call just confirms an order that is already in state 'shipped'.
    if (stateOf(order) !== 'shipped') throw new Refusal('该订单还没有发货')
    return {}
  })
}

/**
 * Registering a function gives it a Fastify context of its own, which keeps the preHandler hook
 * away from routes outside it.
 */
export const payments = (app: FastifyInstance, mall: Mall) =>
  void app.register(async part => paymentRoutes(part, mall))
