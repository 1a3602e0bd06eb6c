import type { Time } from '@/common/dates'
import { byCourier, type OrderRecord, type OrderState, orderStatus, type Side, stateOf } from './records'
import { orderAmounts } from './summary'
import { afterSaleLimit, afterSaleTexts } from './times'

/** Who changes an order; `mall` stands for payments, refunds and the passing of time. */
export type Actor = Side | 'mall'

const seller: Actor[] = ['shop', 'supplier']

/** Every change of an order's state there is, and who may make it. A state that leads to itself takes new fields. */
const moves: Partial<Record<OrderState, Partial<Record<OrderState, Actor[]>>>> = {
  unpaid: {
    unpaid: ['buyer'],
    paid: ['mall'],
    done: ['mall'],
    cancelled: ['buyer', ...seller, 'mall'],
  },
  paid: { shipped: seller, toPickUp: ['buyer'], refundAsked: ['buyer'] },
  toPickUp: { done: ['shop'], refundAsked: ['buyer'] },
  shipped: { received: ['buyer', 'mall'] },
  received: { done: ['buyer'], returnAsked: ['buyer'], exchangeAsked: ['buyer'] },
  done: { returnAsked: ['buyer'], exchangeAsked: ['buyer'] },
  returnAsked: { returning: seller, returnRefused: seller },
  returning: { returning: ['buyer'], refunding: seller },
  exchangeAsked: { exchanging: seller, exchangeRefused: seller },
  exchanging: { exchanged: ['mall'] },
  refundAsked: { refunding: seller, refundRefused: seller },
  refundRefused: { refundAsked: ['buyer'], shipped: seller },
  refunding: { refunded: ['mall'] },
  refundFailed: { refunding: ['mall'] },
  refundClosed: { refunding: ['mall'] },
}

export const mayMove = (order: { status: number }, to: OrderState, by: Actor) =>
  moves[stateOf(order)!]?.[to]?.includes(by) ?? false

/** Whether somebody asks again for a change that was made, because its answer was lost: for the very same one. */
export const isRepeated = <Order extends { status: number }>(
  order: Order,
  to: OrderState,
  by: Actor,
  fields: Partial<Order>,
) =>
  order.status === orderStatus[to] &&
  !mayMove(order, to, by) &&
  Object.values(moves).some(next => next[to]?.includes(by)) &&
  Object.entries(fields).every(([name, value]) => order[name as keyof Order] === value)

/** Why these goods can't be sent back or exchanged, however fresh the order is. */
export function keepsGoods(order: OrderRecord): string | undefined {
  if (order.is_serve === 1) return '服务订单不支持退换货'
  if (order.is_fast) return '快速交易的订单无法退货和退款'
  if (String(order.GoodsService) === '0') return '该商品不支持退换货'
  if (order.integral_number) return '积分商品无法退货'
  if (order.invoice_audit_status === 1) return '该订单已申请发票并审核通过，无法退货'
}

/** Whether a buyer may have an invoice for it: what is on its way, or on its way back, may still cost less. */
export const mayHaveInvoice = (order: OrderRecord) =>
  ['received', 'done'].includes(stateOf(order)!) && orderAmounts(order).due > 0

const nothingPaid = (order: OrderRecord) => (orderAmounts(order).due ? undefined : '订单金额为0，无法退款')

function tooLate(order: OrderRecord, step: Parameters<typeof afterSaleLimit>[1], now: Time) {
  const limit = afterSaleLimit(order, step, now)
  return limit && afterSaleTexts[limit]
}

/** What a state asks of an order beside the right way into it; `before` is the order without what is written now. */
const hurdles: Partial<
  Record<OrderState, (order: OrderRecord, by: Actor, now: Time, before: OrderRecord) => string | undefined>
> = {
  shipped: ({ is_serve, dispatch_id, way, deliver_method }) => {
    if (is_serve === 1 && !dispatch_id) return '服务订单需要先派单'
    // Its buyer comes to the shop, where it can still be handed over without a code.
    if (way === 1 && deliver_method === byCourier) return '自提订单不能发快递'
  },
  received: ({ is_serve }, by) => (is_serve === 1 && by !== 'mall' ? '服务完成后由双方确认' : undefined),
  toPickUp: ({ way, code }) => (way === 1 && code ? undefined : '该订单没有取货码'),
  refundAsked: (order, _by, now) =>
    (order.document_url ? '文档商品不支持退款' : undefined) ??
    nothingPaid(order) ??
    tooLate(order, 'refund', now),
  returnAsked: (order, _by, now) =>
    keepsGoods(order) ??
    nothingPaid(order) ??
    tooLate(order, 'return', now) ??
    (order.is_money === 1 ? '该订单已分账，无法退货' : undefined),
  exchangeAsked: keepsGoods,
  returning: ({ return_change_numbers }, _by, _now, before) =>
    before.return_change_numbers && return_change_numbers !== before.return_change_numbers
      ? '退货快递单号提交后不可更改'
      : undefined,
  refunding: (order, by, now) =>
    nothingPaid(order) ?? (by === 'mall' ? undefined : tooLate(order, 'payBack', now)),
}

/** Why this order can't take this state now, with these fields; nothing when it can. */
export function moveFault(
  order: OrderRecord,
  to: OrderState,
  by: Actor,
  now: Time,
  fields: Partial<OrderRecord> = {},
): string | undefined {
  if (mayMove(order, to, by)) return hurdles[to]?.({ ...order, ...fields }, by, now, order)
  return to === 'shipped' && stateOf(order) === to ? '该订单已发货' : '当前订单状态不能进行该操作'
}
