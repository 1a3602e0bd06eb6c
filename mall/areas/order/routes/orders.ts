import type { FastifyInstance, FastifyRequest } from 'fastify'
import { randomInt } from 'node:crypto'
import { role } from '../../../../src/common/roles'
import { buyer, owner, staff } from '../../../../src/common/session'
import { byCourier, type OrderState, stateOf } from '../../../../src/features/order/records'
import { fields, flag, type Input, inputOf, number, type Shape, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import type { Speaker } from '../../../speaker'
import { list } from '../../../store'
import { leave, nodesOf } from '../../chain/tree'
import { changeOrder } from '../change'
import { countOrders, listOrders } from '../lists'
import { passTime } from '../passTime'
import { placeOrder, receiver } from '../place'
import { changedOrder, ownOrder, seenFrom, shownTo } from '../sides'
import type { Order } from '../tables'
import { tracesOf } from '../traces'

/** What a request may write as it brings an order into a state. */
const written: Partial<Record<OrderState, Shape<Partial<Order>>>> = {
  shipped: {
    deliver_method: number,
    deliver_company: text,
    deliver_express_numbers: text,
    deliver_extra: text,
  },
  returnAsked: { return_change_reason: text, return_change_describe: text, describe_imgs: text },
  exchangeAsked: { return_change_reason: text, return_change_describe: text, describe_imgs: text },
  returning: { return_change_numbers: text },
  returnRefused: { return_change_fail_reason: text },
  exchangeRefused: { return_change_fail_reason: text },
  refundAsked: { refundDesc: text },
  refundRefused: { return_change_fail_reason: text },
  refunding: { refundDesc: text },
}

/** Who ships, as the order names them. */
const shipper = ({ userType, id, shop }: Speaker) => ({
  deliver_user_type: userType,
  deliver_user_id: userType === owner ? shop : id,
})

/** An order keeps the address that it was made with, whatever has become of that in the address book since. */
const keepsReceiver = (order: Order, input: Input) =>
  (['address_id', 'realName', 'mobile', 'address'] as const).every(
    name => text(input[name]) === text(order[name]),
  )

function checkShipment({ deliver_method, deliver_company, deliver_express_numbers }: Partial<Order>) {
  if (![1, 2, 3].includes(deliver_method ?? 0)) throw new Refusal('请选择发货方式')
  if (deliver_method === byCourier && !(deliver_company && deliver_express_numbers))
    throw new Refusal('请填写快递公司和单号')
}

function checkReason(reason?: string) {
  if (!reason) throw new Refusal('请输入退款原因')
  if (reason.length > 254) throw new Refusal('文字长度不能超过255')
}

/** Orders, from the choice to the end. */
async function orderRoutes(app: FastifyInstance, mall: Mall) {
  const { store, speaker } = mall
  app.addHook('preHandler', async () => passTime(mall))

  app.post('/order/createOrder', async request => {
    const asking = speaker(request)
    if (asking.userType !== buyer) throw new Refusal('当前用户不是买家')
    const order = placeOrder(mall, asking, inputOf(request))
    // The cart finds the ordered line by `goods_id`, which is the specification's id there.
    return { ...order, goods_id: order.SkuID }
  })

  app.get('/order/findOrder', async request => {
    const asking = speaker(request)
    const order = store.orders.find(inputOf(request).ID)
    return { reorder: order && seenFrom(asking, order) ? shownTo(asking, order) : {} }
  })

  function seen(request: FastifyRequest) {
    const asking = speaker(request)
    return store.orders
      .all()
      .filter(order => seenFrom(asking, order))
      .map(order => shownTo(asking, order))
  }
  app.get('/order/getOrderList', async request => listOrders(seen(request), inputOf(request)))
  app.get('/order/getSimpleOrderList', async request => listOrders(seen(request), inputOf(request)))
  app.get('/order/getOrderQuantity', async request => ({
    sum_count: countOrders(seen(request), inputOf(request)),
  }))

  const isMember = ({ chain_id, userID }: Order) =>
    Boolean(chain_id) && nodesOf(store, userID, chain_id).length > 0

  function update(request: FastifyRequest, own: Partial<Order> = {}) {
    const input = inputOf(request)
    const asking = speaker(request)
    const to = stateOf({ status: number(input.status) })
    if (!to || text(input.status) === '') throw new Refusal('订单状态不正确')
    // Everybody in the shop may hand over what is picked up.
    const { order, side } = (to === 'done' ? ownOrder : changedOrder)(mall, asking, input.ID)

    if (to === 'done' && stateOf(order) === 'toPickUp' && !order.is_code_used)
      throw new Refusal('请输入取货码')

    const given = { ...fields(input, written[to] ?? {}), ...own }
    if (to === 'shipped') {
      checkShipment(given)
      Object.assign(given, shipper(asking))
    }
    if (to === 'refundAsked') checkReason(given.refundDesc)
    if ((to === 'returnAsked' || to === 'exchangeAsked') && !given.return_change_reason)
      throw new Refusal('没有选择申请原因')
    const changed = changeOrder(mall, order, to, side, given)
    // A buyer who has agreed to leave the chain leaves it now, even if the refund is refused later.
    if (side === 'buyer' && flag(input.reConfirmQuitChain) && isMember(order))
      leave(store, order.chain_id!, order.userID)
    return shownTo(asking, changed)
  }
  app.put('/order/updateOrderStatus', async request => update(request))

  /** Before payment the buyer may still send it elsewhere, and change its note: one that is not sent is gone. */
  app.put('/order/updateOrderStatusAndProcess', async request => {
    const input = inputOf(request)
    const { order, side } = ownOrder(mall, speaker(request), input.ID)
    if (side !== 'buyer' || stateOf(order) !== 'unpaid') return update(request)
    return update(request, {
      ...(!keepsReceiver(order, input) && receiver(mall, order.userID, input)),
      buyer_comments: text(input.buyer_comments),
    })
  })

  app.get('/order/findChainOrderQuitQualification', async request => ({
    reconfirm: isMember(ownOrder(mall, speaker(request), inputOf(request).ID).order),
  }))

  pickUp(app, mall)
  services(app, mall)

  /** The courier's service: a question after a parcel, or the wish to hear of it. */
  app.post('/logistics/kdnHandler', async request => {
    const { RequestType, OrderCode } = inputOf(request)
    const order = store.orders.all().find(({ order_id }) => order_id === text(OrderCode))
    ownOrder(mall, speaker(request), order?.ID)
    return text(RequestType) === '8008' ? { Success: true, msg: '' } : tracesOf(order!, mall.now())
  })
}

/** So many wrong codes in this time, and no more are taken for an order. */
const mostWrongCodes = 5
const guessingTime = 10 * 60_000

/** Orders that the buyer picks up with a code. */
function pickUp(app: FastifyInstance, mall: Mall) {
  /** By the order's id: when its wrong codes were given. */
  const wrongCodes = new Map<number, number[]>()

  app.post('/order/createOrderCode', async request => {
    const { order, side } = ownOrder(mall, mall.speaker(request), inputOf(request).id)
    if (side !== 'buyer' || order.way !== 1) throw new Refusal('该订单不需要取货码')
    if (stateOf(order) === 'paid') order.code ||= String(randomInt(100_000, 1_000_000))
    if (!order.code) throw new Refusal('当前订单状态不能生成取货码')
    return { code: order.code }
  })

  /** Whoever has seen the buyer's code may hand the goods over: the next request ends the order. */
  app.delete('/order/deleteOrderCode', async request => {
    const input = inputOf(request)
    const { order, side } = ownOrder(mall, mall.speaker(request), input.id)
    if (side !== 'shop') throw new Refusal('权限不足')
    const wrong = (wrongCodes.get(order.ID) ?? []).filter(time => mall.now() - time < guessingTime)
    if (wrong.length >= mostWrongCodes) throw new Refusal('取货码错误次数过多，请稍后再试')
    if (!order.code || text(input.code) !== order.code) {
      wrongCodes.set(order.ID, [...wrong, mall.now()])
      throw new Refusal('取货码不符')
    }
    if (!['toPickUp', 'done'].includes(stateOf(order)!)) throw new Refusal('当前订单状态不能进行该操作')
    // The code stays known, so that a handover that broke off here can be begun again.
    order.is_code_used = true
    return {}
  })
}

/** Services: somebody of the shop is sent, then both sides confirm that it is done. */
function services(app: FastifyInstance, mall: Mall) {
  const { store, speaker, people } = mall

  app.put('/order/updateDispatchOrderStatus', async request => {
    const input = inputOf(request)
    const asking = speaker(request)
    const { order, side } = changedOrder(mall, asking, input.ID)
    const chosen = people.of[staff].find(input.dispatch_id)
    if (side !== 'shop' || order.is_serve !== 1) throw new Refusal('该订单不能派单')
    if (!chosen || chosen.shop_id !== order.ShopID) throw new Refusal('没有选择分配员工')
    return changeOrder(mall, order, 'shipped', side, {
      ...shipper(asking),
      deliver_method: 1,
      dispatch_id: chosen.ID,
      dispatch_status: 1,
      order_confirmation_status: 0,
    })
  })

  app.post('/regional_service_process/createRegionalServiceProcess', async request => {
    const input = inputOf(request)
    const { order, side } = changedOrder(mall, speaker(request), input.order_id)
    const sent = people.of[staff].find(order.dispatch_id)
    if (side !== 'shop' || !sent) throw new Refusal('该订单还没有派单')
    const known = store.dispatches.all().find(({ order_id }) => order_id === order.ID)
    return (
      known ??
      store.dispatches.create({
        order_id: order.ID,
        receiver_id: sent.ID,
        name: sent.real_name || sent.nickname || '',
        sex: sent.sex ?? 0,
        phone_number: sent.mobile ?? '',
        reason: text(input.reason),
      })
    )
  })

  app.get('/regional_service_process/getRegionalServiceProcessList', async request => {
    const input = inputOf(request)
    const { order } = ownOrder(mall, speaker(request), input.order_id)
    return list(
      store.dispatches.all().filter(({ order_id }) => order_id === order.ID),
      input,
    )
  })

  app.put('/order/updateOrderConfirmationStatus', async request => {
    const input: Input = inputOf(request)
    const asking = speaker(request)
    const { order, side } = ownOrder(mall, asking, input.ID)
    const confirmed = number(input.order_confirmation_status)
    if (order.is_serve !== 1 || stateOf(order) !== 'shipped') throw new Refusal('当前订单状态不能确认')

    const isTheirs = side === 'buyer' ? confirmed === 1 : asking.userType === staff && asking.may(role.area)
    if (!isTheirs || (side === 'shop' && confirmed !== 2)) throw new Refusal('权限不足')
    if (order.order_confirmation_status === confirmed) return order
    if (order.order_confirmation_status !== confirmed - 1) throw new Refusal('请等待客户先确认')
    order.order_confirmation_status = confirmed
    order.UpdatedAt = new Date(mall.now()).toISOString()
    if (confirmed === 2) changeOrder(mall, order, 'received', 'mall', { dispatch_status: 2 })
    return order
  })
}

/** A part of its own: time passes before each of its answers. */
export const orders = (app: FastifyInstance, mall: Mall) =>
  void app.register(async part => orderRoutes(part, mall))
