/*
 * Works out the two lines at the top of an order's details: the name of its state and what happens
 * next. A table holds a pair of functions per state, the buyer's first and the seller's second,
 * and `headline` picks one by side and runs it on the whole stand. Deadlines are worked out from
 * `now` at each call, so the same order can read differently later.
 */
import { dateformat, day, type Time } from '@/common/dates'
import { yuan } from '@/common/money'
import { courierName } from '../parcel/couriers'
import { byCourier, type OrderRecord, type OrderState, type Side, stateName, stateOf } from '../records'
import { orderAmounts } from '../summary'
import { hoursLeft, hoursLeftText, shipDeadline } from '../times'

/**
 * An `OrderView` has these fields too, so it can be passed as it is.
 */
interface Stand {
  order: OrderRecord
  side: Side
  now: number
}

type Next = (stand: Stand) => string | undefined

const minute = (time?: Time) => dateformat(time, 'M月d日 hh:mm')
const due = ({ order }: Stand) => `￥${yuan(orderAmounts(order).due)}`
/**
 * Without a reason the `&&` hands on the empty value, and there is no text beginning with 原因.
 */
const reason: Next = ({ order }) =>
  order.return_change_fail_reason && `原因：${order.return_change_fail_reason}`

function toBeShipped({ order, now }: Stand) {
  // Comes first, so a service never gets a promised shipping time.
  if (order.is_serve === 1) return '商家正在安排服务人员'
  // Exactly 0 hours left still counts as in time.
  return hoursLeft(order, now) < 0
    ? '已超过承诺的发货时间，可以联系卖家'
    : `商家承诺${minute(shipDeadline(order))}前发货`
}

function onItsWay({ order }: Stand) {
  if (order.is_serve === 1)
    return order.order_confirmation_status ? '等待服务人员确认' : '服务完成后请点“确认服务完成”'
  return order.deliver_method === byCourier
    ? `${courierName(order.deliver_company)}正在派送，收到后请确认收货`
    : '收到商品后请确认收货'
}

/** What comes next for whoever reads it: the buyer first, then who sells. */
const next: Partial<Record<OrderState, [buyer: Next, seller: Next]>> = {
  unpaid: [
    ({ order, now }) => {
      // Milliseconds: an order created at 05:00 on May 2 can be paid until 05:00 on May 3. The
      // very moment of the end is already too late, and a date that can't be parsed gives NaN,
      // which also reads as expired.
      const end = Date.parse(order.CreatedAt) + day
      return now < end ? `请在${minute(end)}前付款，逾期自动取消` : '付款期限已过，订单将自动取消'
    },
    () => '付款后请及时发货',
  ],
  paid: [
    toBeShipped,
    ({ order, now }) => {
      const hours = hoursLeft(order, now)
      if (hours < 0) return `${hoursLeftText(hours)}，请尽快发货`
      return `请在${minute(shipDeadline(order))}前发货，${hoursLeftText(hours)}`
    },
  ],
  toPickUp: [() => '到店出示取货码即可取货', () => '请买家出示取货码后交货'],
  shipped: [onItsWay, () => '等待买家确认收货'],
  received: [() => '写下评价，帮助想买的人', () => undefined],
  done: [() => '感谢你的购买', () => undefined],
  cancelled: [() => '还想要的话，可以重新下单', () => undefined],
  returnAsked: [() => '商家通过后，请寄回商品', () => '请审核买家的退货申请'],
  returning: [
    ({ order }) =>
      order.return_change_numbers ? '商家收到退货后会退款' : '请联系卖家确认寄回地址，寄出后填写快递单号',
    ({ order }) => (order.return_change_numbers ? '收到退货后请确认' : '等待买家寄回商品'),
  ],
  exchangeAsked: [() => '商家通过后会为你换货', () => '请审核买家的换货申请'],
  exchanging: [() => '商家正在为你换货', () => '请为买家换货'],
  returnRefused: [reason, reason],
  exchangeRefused: [reason, reason],
  refundAsked: [stand => `商家通过后，${due(stand)} 会原路退回`, () => '请审核买家的退款申请'],
  refundRefused: [reason, reason],
  refunding: [stand => `${due(stand)} 正在原路退回`, stand => `${due(stand)} 正在退回买家`],
  refunded: [stand => `${due(stand)} 已原路退回`, stand => `${due(stand)} 已退回买家`],
  refundFailed: [() => '退款没有到账，请联系卖家重新申请', () => '退款没有成功，请在“退款详情”中重新申请'],
  refundClosed: [() => '退款没有到账，请联系卖家重新申请', () => '退款没有成功，请在“退款详情”中重新申请'],
}

/** What an order's details say first: how it stands, and what comes next. */
export function headline(stand: Stand) {
  const { order, side } = stand
  // States missing from the table, such as `paymentClosed`, give an empty pair, so `next` is
  // undefined while the state's name is still told.
  const [buyer, seller] = next[stateOf(order)!] ?? []
  return {
    state: stateName(order, side),
    next: (side === 'buyer' ? buyer : seller)?.(stand),
  }
}
