/*
 * Builds the sample orders when the module loads, then derives payments, refunds and dispatches
 * from them. `tell` makes one order from a state, an item and the state's story; it runs for all
 * states with the shop's own goods, again with supplied goods, and last for the special cases.
 * Positions become IDs that the derived tables refer to, so the sequence of these steps matters.
 */
import { unsetTime } from '../../../src/common/dates'
import { approved } from '../../../src/features/goods/records'
import { byCourier, type OrderState, orderStatus } from '../../../src/features/order/records'
import { orderAmounts } from '../../../src/features/order/summary'
import type { Seed } from '../../mall'
import { daysAgo } from '../../time'
import { addresses, assistants, buyers, supplier } from '../account/seed/people'
import { goods, visitingGoods } from '../goods/seed/goods'
import { skus } from '../goods/seed/skus'
import { earned, pointsStart } from '../points/ledger'
import { pointsRules } from '../points/seed/points'
import { shops } from '../shop/seed/shops'
import { goodsFields, newOrder, orderNumber } from './record'
import type { Order, Payment, Refund } from './tables'

const shop = shops.find(({ ID }) => ID === 301)!
const [customer] = buyers
const [home] = addresses

/**
 * The number follows from the days: parcel(1) gives 77801000. Rounding keeps it whole for parts of
 * a day.
 */
const parcel = (days: number): Partial<Order> => ({
  deliver_method: byCourier,
  deliver_company: 'ZTO',
  deliver_express_numbers: `7780${Math.round(days * 1000)}`,
  deliver_time: daysAgo(days),
  deliver_user_type: 2,
  deliver_user_id: shop.ID,
})
/**
 * A parcel travels for one day: received(2) was shipped three days ago and arrived two days ago.
 */
const received = (days: number) => ({ ...parcel(days + 1), receive_time: daysAgo(days) })
const sendsBack = {
  ...received(3),
  return_change_time: daysAgo(2),
  return_change_reason: '商品与页面描述不符',
  return_change_describe: '收到的个头比图片小。',
}
const wantsMoney = { refundDesc: '拍错了规格' }

/** What an order in each state has been through. Two orders stand in each: one of the shop's own, one supplied. */
const stories: Record<OrderState, Partial<Order>> = {
  unpaid: {},
  paid: {},
  shipped: parcel(1),
  received: received(2),
  returnAsked: sendsBack,
  returning: sendsBack,
  refunding: wantsMoney,
  refunded: { ...wantsMoney, refundTime: daysAgo(1) },
  cancelled: {},
  done: received(4),
  exchangeAsked: sendsBack,
  exchanging: sendsBack,
  exchanged: sendsBack,
  returnRefused: { ...sendsBack, return_change_fail_reason: '已超出商品的退货范围。' },
  exchangeRefused: { ...sendsBack, return_change_fail_reason: '该规格已售完，无法换货。' },
  refundAsked: wantsMoney,
  refundRefused: { ...wantsMoney, return_change_fail_reason: '商品已经发出，请收货后再申请。' },
  refundFailed: wantsMoney,
  refundClosed: wantsMoney,
  paying: { pay_status: '6' },
  paymentFailed: { pay_status: '7' },
  paymentClosed: { pay_status: '4' },
  toPickUp: { way: 1, code: '306118', detailed_address: '杭州市西湖区橙屿路1号 果然鲜生门店' },
}
/**
 * These states keep the unset time as their time of payment, which also keeps them out of the
 * payments below. A new state without payment belongs here.
 */
const neverPaid: OrderState[] = ['unpaid', 'cancelled', 'paying', 'paymentFailed', 'paymentClosed']

const sells = goods.filter(
  ({ ShopID, status, is_serve }) => ShopID === shop.ID && status === approved && !is_serve,
)
/**
 * The special orders take own[0] to own[3], so at least four goods have to pass this filter.
 */
const own = sells.filter(({ supplierID }) => !supplierID)
const supplied = sells.filter(({ supplierID }) => supplierID === supplier)

/**
 * Later orders are older, up to six days: index 3 gives 3.4 days, which leaves room for a parcel
 * shipped three days ago. A story that reaches back further needs its own `days`, as the one
 * received nine days ago has with 13.
 */
function tell(
  state: OrderState,
  index: number,
  item: (typeof goods)[number],
  more: Partial<Order> = {},
  days = ['unpaid', 'paying'].includes(state) ? 0.1 : Math.min(0.4 + index, 6),
) {
  const sku = skus.find(({ goodsID }) => goodsID === item.ID)!
  // A hundredth of a day, about 14 minutes, lies between ordering and paying.
  const paid = neverPaid.includes(state) ? unsetTime : daysAgo(days - 0.01)
  // Later spreads win: the story replaces the general fields, as pay_status '6' does for 'paying',
  // and `more` replaces the story.
  const order: Order = {
    ...newOrder({
      status: orderStatus[state],
      UpdatedAt: daysAgo(days / 2),
      userID: customer.ID,
      nickname: customer.nickname,
      user_shop_id: customer.shop_id,
      ...goodsFields(item, sku, shop),
      GoodsService: '1',
      total: 1 + (index % 3),
      latest_time: 24,
      is_serve: item.is_serve ?? 0,
      pay_status: paid === unsetTime ? '' : state === 'refunded' ? '2' : '1',
      paidTime: paid,
      paid_time: paid,
      address_id: home.ID,
      realName: home.name,
      mobile: home.address_mobile,
      address: `${home.formattedAddress} ${home.address}`,
      ...stories[state],
      ...more,
    }),
    ID: index + 1,
    CreatedAt: daysAgo(days),
  }
  const rule = pointsRules.find(({ sku_id }) => sku_id === sku.ID)
  // Has to follow the merge, because `more` may change the number of pieces: two pieces earn twice
  // the rebate.
  if (rule) Object.assign(order, earned(rule, order.total))
  // Points start at the first Beijing midnight once seven days have passed since receipt. Goods
  // received nine days ago are past that; those received two days ago still wait.
  if (order.receive_time !== unsetTime) order.points_start = pointsStart(order.receive_time)
  order.order_id = orderNumber(order)
  // The payments below add up this field, so it must be set before they are built.
  order.totalFee = orderAmounts(order).due
  return order
}

const [worker] = assistants
/**
 * Somebody goes in person, so the empty number replaces the one from the 'shipped' story. The
 * dispatch_id is what gives the order its row in `dispatches`.
 */
const sent = { deliver_method: 1, dispatch_id: worker.ID, dispatch_status: 1, deliver_express_numbers: '' }

/** Beside the states: one whose points are being collected, services to dispatch and under way, a pick-up, a mini-program's, and two goods paid together. */
const special: [OrderState, (typeof goods)[number], Partial<Order>?, days?: number][] = [
  ['paid', visitingGoods],
  ['done', supplied.find(({ integral_res }) => integral_res)!, { ...received(9), total: 2 }, 13],
  ['shipped', visitingGoods, sent],
  ['paid', own[0], { way: 1, detailed_address: stories.toPickUp.detailed_address }],
  ['paid', own[3], { is_x: true, transactionID: '4200000099', wx_openid: 'xiaoman-mini' }],
  ['paid', own[1]],
  ['paid', own[2]],
]

/**
 * The sequence of the keys decides the IDs: 'unpaid' gets 1, 'toPickUp' 23, and the supplied round
 * starts at 24. A state added in between shifts those behind it.
 */
const states = Object.keys(stories) as OrderState[]
export const orders = [
  ...states.map(state => [state, own] as const),
  ...states.map(state => [state, supplied] as const),
].map(([state, choice], index) => tell(state, index, choice[index % choice.length]))
// The length is read before each push, so the IDs run on from 47. An entry without `days` passes
// undefined, and the default of `tell` applies.
for (const [state, item, more, days] of special) orders.push(tell(state, orders.length, item, more, days))

/**
 * Relies on the last two special entries being the goods paid together; a new special case has to
 * go before them.
 */
const together = orders.slice(-2)
const paidFor = orders.filter(order => order.paid_time !== unsetTime && !together.includes(order))

/**
 * Each paid order gets a payment of its own, and the pair shares the last one, whose total is the
 * sum of both.
 */
export const payments: Payment[] = [...paidFor.map(order => [order]), together].map((covered, index) => ({
  ID: index + 1,
  prepay_id: `seed-${index + 1}`,
  order_ids: covered.map(({ ID }) => ID),
  total: covered.reduce((sum, { totalFee }) => sum + totalFee, 0),
  trade_state: 'SUCCESS',
  success_time: covered[0].paid_time,
}))

/** The refund that is under way takes another day. */
export const refunds: Refund[] = orders
  .filter(({ status }) => [orderStatus.refunding, orderStatus.refunded].includes(status))
  .map((order, index) => ({
    ID: index + 1,
    order_id: order.ID,
    create_time: daysAgo(1.1),
    success_time: order.refundTime,
    ends: Date.parse(daysAgo(-1)),
  }))

export const dispatches = orders
  .filter(({ dispatch_id }) => dispatch_id)
  .map((order, index) => ({
    ID: index + 1,
    order_id: order.ID,
    receiver_id: worker.ID,
    name: worker.real_name || worker.nickname || '',
    sex: worker.sex ?? 0,
    phone_number: worker.mobile ?? '',
    reason: '',
  }))

export const orderSeed: Seed = { orders, payments, refunds, dispatches }
