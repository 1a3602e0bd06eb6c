import { beijing, hasHappened } from '../../../src/common/dates'
import { stateOf } from '../../../src/features/order/records'
import { orderAmounts } from '../../../src/features/order/summary'
import type { Order } from '../order/tables'

/** Money that came in with an order, or went back with it. */
export interface Flow {
  ID: number
  /** When it moved. */
  CreatedAt: string
  order_id: string
  /** 1 came in, 2 went back. */
  order_status: 1 | 2
  goods_money: number
}

/** The movements of money that orders stand for: each is paid once, and paid back once at most. */
export const flowsOf = (orders: Order[]): Flow[] =>
  orders.flatMap(order => {
    const goods_money = orderAmounts(order).due
    if (!goods_money || !hasHappened(order.paid_time)) return []
    const { ID, order_id } = order
    const paid: Flow = { ID: ID * 2, CreatedAt: order.paid_time, order_id, order_status: 1, goods_money }
    if (stateOf(order) !== 'refunded') return [paid]
    return [paid, { ...paid, ID: ID * 2 + 1, CreatedAt: order.refundTime, order_status: 2 }]
  })

export const sumOf = (flows: Flow[], status: 1 | 2) =>
  flows.filter(({ order_status }) => order_status === status).reduce((sum, flow) => sum + flow.goods_money, 0)

/** A moment as the shops' calendar shows it: "2026-05-02" to the day. */
export const dateIn = (time: string) => new Date(Date.parse(time) + beijing).toISOString().slice(0, 10)
