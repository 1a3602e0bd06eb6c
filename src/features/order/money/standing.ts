/**
 * Says of orders whether they are paid, may be under way or are open, from all that this phone knows: the orders as
 * they were read, the provider's record, and what was opened here. Orders that are paid together go under the number
 * of the first, and the mall notes a payment in its own time: until then only this place can tell.
 */
import type { Reply } from '@/common/request'
import { getStorage, setStorage } from '@/common/session'
import { wait } from '@/runtime/wait'
import { orderIds } from '../findOrders'
import type { OrderRecord, PaymentRecord } from '../records'
import { orderAmounts } from '../summary'
import { findPayment } from './wechat'

declare module '@/common/session' {
  interface SessionRecord {
    /** The payment that was opened last, until one has arrived. */
    prepare_payment_order: Pick<OpenedPayment, 'out_trade_no' | 'timestamp'>
    /** The payments that were opened here last. */
    opened_payments: OpenedPayment[]
    /** The orders that were found to be paid last, whether or not the mall has noted it. */
    paid_orders: number[]
  }
}

export interface OpenedPayment {
  /** The number of its first order. */
  out_trade_no: string
  orders: number[]
  /** Cents. */
  total: number
  /** When it was opened, in milliseconds. */
  timestamp: number
  /** The mark of an earlier try under this number, which took no money. */
  before?: string
  /** What has become of it is known. */
  isOver?: boolean
}

export interface Standing {
  /** Those that are paid, and others that were paid with them. */
  paid: number[]
  /** Whether the others wait for nothing but their payer: money may be on its way, or that can't be known for now. */
  rest: 'open' | 'paying' | 'unknown'
  /** By number: the last try, when it took no money or may still do so. */
  records: Map<string, PaymentRecord>
  /** Why it doesn't tell. */
  refusal?: string
}

/** More than anybody opens before the mall has noted the first. */
const mostKept = 50
/** How long a payment can be made once it was opened, and the mall may take to note it, in milliseconds. */
const lifetime = 10 * 60_000
/** The provider tells the mall in its own time: when to ask again, in milliseconds. */
const patience = [1000, 2000]

/** Tells one try from the next, also where both have one record, or one without a number. */
const markOf = ({ ID, transaction_id, trade_state }: PaymentRecord) =>
  [ID, transaction_id, trade_state].join()

const covers =
  (orders: OrderRecord[]) =>
  ({ orders: covered }: OpenedPayment) =>
    orders.some(({ ID }) => covered.includes(ID))
export const isUnderWay = ({ trade_state }: PaymentRecord) => ['USERPAYING', 'ACCEPT'].includes(trade_state)
const isBeingPaid = ({ pay_status }: OrderRecord) => ['6', '8'].includes(pay_status)

const openedHere = () => getStorage('opened_payments') ?? []
export const paidOrders = () => getStorage('paid_orders') ?? []

export const notePaid = (ids: number[]) =>
  setStorage({ paid_orders: [...new Set([...paidOrders(), ...ids])].slice(-mostKept) })

/** A number has one payment: another try takes the place of the last, of which the provider may still tell. */
export function noteOpened(
  payment: Pick<OpenedPayment, 'out_trade_no' | 'orders' | 'total'>,
  last?: PaymentRecord,
) {
  const { out_trade_no } = payment
  const timestamp = Date.now()
  const others = openedHere().filter(other => other.out_trade_no !== out_trade_no)
  const opened = { ...payment, timestamp, before: last && markOf(last) }
  setStorage({
    prepare_payment_order: { out_trade_no, timestamp },
    opened_payments: [...others, opened].slice(-mostKept),
  })
}

/** Nothing more is to be found out about payments for these orders. */
export const forgetOpened = (orders: OrderRecord[]) =>
  setStorage({
    opened_payments: openedHere().map(payment =>
      covers(orders)(payment) ? { ...payment, isOver: true } : payment,
    ),
  })

/** A clock that was put right may stand before it. */
const isRecent = ({ timestamp }: OpenedPayment) => Math.abs(Date.now() - timestamp) < lifetime
const mayArrive = (payment: OpenedPayment) => !payment.isOver && isRecent(payment)
/** Whether a payment for one of these orders may have been made since it was opened here. */
export const isAwaited = (orders: OrderRecord[]) => openedHere().filter(covers(orders)).some(mayArrive)

/** Whether a record tells nothing of the payment that was opened here last. */
const isOld = (record: PaymentRecord, own?: OpenedPayment) =>
  own && mayArrive(own) && markOf(record) === own.before

/** The orders that were paid under the number of the `first`; nothing when that can't be told. */
function paidWith({ attach, total }: PaymentRecord, first: number, own?: OpenedPayment) {
  // A server may put something of its own there, such as the first order alone.
  const named = orderIds(String(attach ?? ''))
  const isNamed = named.includes(first)
  if (isNamed && (named.length > 1 || own?.orders.length === 1)) return named
  // Of two phones that have opened this number, the other one may have been paid on.
  return isNamed && total !== own?.total ? undefined : own?.orders
}

type Answer = Awaited<ReturnType<typeof findPayment>>

/** What the answer to a number says of these orders. */
function read(reply: Answer, number: string, orders: OrderRecord[], own?: OpenedPayment): Partial<Standing> {
  const first = orders.find(({ order_id }) => order_id === number)
  if (!reply.ok) {
    if (first && isBeingPaid(first)) return { rest: 'paying' }
    return own && mayArrive(own) ? { rest: 'unknown', refusal: reply.msg } : {}
  }
  const { record } = reply.data
  if (!record || isOld(record, own)) return {}
  if (record.trade_state !== 'SUCCESS')
    return { rest: isUnderWay(record) ? 'paying' : 'open', records: new Map([[number, record]]) }
  const id = own?.orders[0] ?? first!.ID
  const paid = paidWith(record, id, own)
  if (paid) return { paid }
  // Perhaps others were paid with it: the mall tells of them when it notes this one.
  const mayBeJoint = own
    ? isRecent(own)
    : orders.some(order => order !== first && order.ShopID === first!.ShopID)
  return { paid: [id], rest: mayBeJoint ? 'unknown' : 'open' }
}

/** Asks under one number; a payer who has just come back may be faster than the news of their payment. */
async function ask(order: Parameters<typeof findPayment>[0], own?: OpenedPayment) {
  const asking = () =>
    findPayment(order, {
      retry: true,
      hideToast: true,
      refused: msg => `查询订单支付信息失败(${msg})`,
      failed: '查询订单支付信息出错',
    })
  let reply = await asking()
  for (const pause of own && mayArrive(own) ? patience : []) {
    const record = reply.ok && reply.data.record
    if (!reply.ok || (record && record.trade_state !== 'NOTPAY' && !isOld(record, own))) break
    await wait(pause)
    reply = await asking()
  }
  return reply
}

/**
 * Finds out how orders stand that the mall calls unpaid: those of one page together, since they may have been paid so.
 * A provider that refuses to tell knows nothing; when no answer comes, nobody knows.
 */
export async function findStanding(orders: OrderRecord[]): Promise<Reply<Standing>> {
  const opened = openedHere().filter(covers(orders))
  // What costs nothing never reaches the provider by itself.
  const own = orders.some(order => orderAmounts(order).due) ? orders : []
  const others = opened
    .filter(({ out_trade_no }) => !own.some(({ order_id }) => order_id === out_trade_no))
    .map(({ out_trade_no, orders: [ID] }) => ({ ID, order_id: out_trade_no }))
  const parts: Partial<Standing>[] = []
  const asked = [...own, ...others].map(async order => {
    const payment = opened.find(({ out_trade_no }) => out_trade_no === order.order_id)
    const reply = await ask(order, payment)
    return { reply, part: read(reply, order.order_id, orders, payment) }
  })
  for (const { reply, part } of await Promise.all(asked)) {
    if (!reply.ok && reply.why !== 'refused') return reply
    parts.push(part)
  }

  notePaid(parts.flatMap(({ paid = [] }) => paid))
  const paid = paidOrders()
  const isLeft = orders.some(({ ID }) => !paid.includes(ID))
  const rest = (['paying', 'unknown'] as const).find(
    state => isLeft && parts.some(part => part.rest === state),
  )
  if (!rest) forgetOpened(orders)
  const records = new Map(parts.flatMap(part => [...(part.records ?? [])]))
  const refusal = parts.find(part => part.refusal)?.refusal
  return { ok: true, data: { paid, rest: rest ?? 'open', records, refusal } }
}
