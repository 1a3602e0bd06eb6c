import type { ChainSku } from '../../../src/features/chain/records'
import type { OrderRecord } from '../../../src/features/order/records'
import type { Row, TableOf } from '../../store'

/** An order as the mall keeps it. */
export interface Order extends OrderRecord {
  /** Set by who ordered, so that a lost answer makes no second order. */
  order_key?: string
  code?: string
  /** The shop has been shown the code for picking it up, and may end it. */
  is_code_used?: boolean
  /** What its chain paid for the specification when it was ordered. */
  pays?: ChainSku
  /** How many pieces it took of those that points can pay for. */
  points_pieces?: number
  /** The points that it gives its buyer, how many of them a day, from when on, and whose they are. */
  points_earned?: number
  points_daily?: number
  points_start?: string
  points_setup?: number
}

/** What the payment provider knows: one payment may cover several orders of a shop. */
export interface Payment extends Row {
  /** Opens the provider's page, for the payer alone. */
  prepay_id: string
  order_ids: number[]
  total: number
  /** NOTPAY until the payer has decided. */
  trade_state: string
  success_time: string
}

export interface Refund extends Row {
  order_id: number
  create_time: string
  success_time: string
  /** Milliseconds at which the money is back. */
  ends: number
}

/** Whom a shop has sent to serve a buyer at home. */
interface Dispatch extends Row {
  order_id: number
  receiver_id: number
  name: string
  sex: number
  phone_number: string
  reason: string
}

export const orderTables = (tableOf: TableOf) => ({
  orders: tableOf<Order>(),
  payments: tableOf<Payment>(),
  refunds: tableOf<Refund>(),
  dispatches: tableOf<Dispatch>(),
})
