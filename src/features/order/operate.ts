import type { Fields } from '@/common/form/useForm'
import { apiaxios, type Reply } from '@/common/request'
import { mayDo, role } from '@/common/roles'
import { dialog, hideLoading, questions, showLoading, shown, toast } from '@/runtime/feedback'
import { stayingHere } from '@/runtime/stack'
import { wait } from '@/runtime/wait'
import { getLatest } from './findOrders'
import { moveFault } from './moves'
import { type OrderNotice, returnBaseNoticeFromOrder } from './notice'
import { type OrderRecord, type OrderState, orderStatus, type Side } from './records'
import { type NewNotice, noticeKinds, sendOrderNotices } from './sendNotices'
import { sideOn } from './side'

/** Where an operation is offered; a `page` is one that serves this operation alone. */
export type Place = 'list' | 'details' | 'delivery' | 'page'

/** An operation under way: the order as it was read, who acts, and what they have filled in. */
export interface Doing<Input> {
  order: OrderRecord
  side: Side
  input: Input
  place: Place
}

/**
 * Something that a person does to an order. `moves` says who may bring an order into its state; the rest says
 * what is asked, what is sent, and who hears of it. `operate` runs all of them.
 */
export interface Operation<Input extends object = object> {
  /** The state that it leads to; without one the order's state stays. */
  to?: OrderState
  /** Where it leads instead when the user refuses what was asked for. */
  refusal?: { to: OrderState; when: (input: Input) => boolean }
  /** What a staff member must be allowed to do; orders, unless it says otherwise. */
  role?: number | 'any'
  /** What the user fills in, as fields of a form; a page of its own may have its own form. */
  asks?: Fields<Input>
  hides?: (input: Input) => (keyof Input)[]
  /** What stands above the form, and on the button that sends it. */
  title?: string
  about?: (order: OrderRecord) => string
  hint?: string
  submit?: string
  /** What else forbids it. */
  check?: (doing: Doing<Input>) => string | undefined
  /** What must be found out first; its user may leave meanwhile. Answers more fields to send, or nothing: then it ends here. */
  prepare?: (doing: Doing<Input>) => Promise<object | undefined>
  question?: string | ((doing: Doing<Input>) => string)
  /** What must have succeeded right before the order changes. Then the rest follows wherever its user has gone. */
  before?: (doing: Doing<Input>) => Promise<Reply<unknown>>
  /** Takes the order's id and new state, and `fields`. */
  url?: string
  /** It makes something new beside the order. */
  isNew?: boolean
  fields?: (doing: Doing<Input>) => object
  /** What the order itself tells of a change that is made beside it. */
  mirrored?: (input: Input) => Partial<OrderRecord>
  /** Who hears of it; `notice` tells of the order's new state. Without this, the other side does. */
  notices?: (notice: OrderNotice, doing: Doing<Input>, sent: object) => NewNotice[]
  /** What follows once the order has changed. */
  after?: (doing: Doing<Input>, sent: object) => Promise<unknown>
  /** How the answer calls it, such as "取消订单" in "取消订单成功". */
  word?: Partial<Record<Place, string>>
  /** Whether the details stay open afterwards. */
  stays?: boolean
}

const words: Record<Place, string> = { list: '执行', details: '更新', delivery: '', page: '更新' }

/** Long texts need time to be read. */
export const say = (fault: string) =>
  fault.length > 20 ? void dialog({ title: '提示', message: fault, alert: true }) : toast(fault)

/** Why the user can't do this now, as far as the order tells; nothing when they can. */
function operationFault<Input extends object>(
  operation: Operation<Input>,
  order: OrderRecord,
  fields: object = {},
  to = operation.to,
): string | undefined {
  const side = sideOn(order)
  if (!side) return '该订单不属于当前用户'
  const { role: wanted = role.orders } = operation
  if (side === 'shop' && wanted !== 'any' && !mayDo(wanted)) return '员工权限不足'
  return to && moveFault(order, to, side, Date.now(), fields)
}

/** What forbids an operation before anything is filled in. */
export const beginFault = <Input extends object>(operation: Operation<Input>, order: OrderRecord) =>
  // A dispatch names the staff member only in its form.
  operationFault(operation, order, { dispatch_id: order.dispatch_id || 1 })

/** The same, said to the user. */
export function mayBegin<Input extends object>(operation: Operation<Input>, order: OrderRecord) {
  const fault = beginFault(operation, order)
  if (fault) say(fault)
  return !fault
}

const isSame = (one: unknown, other: unknown) => String(one || 0) === String(other || 0)

/** Money for it may arrive at any moment. */
const isBeingPaid = ({ status, pay_status }: OrderRecord) =>
  status === orderStatus.unpaid && ['6', '8'].includes(pay_status)

const valueIn = (order: OrderRecord, field: string) => order[field as keyof OrderRecord]

/** Whether nobody else has changed these fields of an order since it was seen. Lists may name fewer of them. */
const isAsSeen = (fields: object, seen: OrderRecord, latest: OrderRecord) =>
  Object.keys(fields).every(
    field => valueIn(seen, field) === undefined || isSame(valueIn(seen, field), valueIn(latest, field)),
  )

/** Whether an order already is what these fields would make of it, as when the answer to an earlier tap was lost. */
function isMade(fields: object, seen: OrderRecord, latest: OrderRecord) {
  const changes = Object.entries(fields).filter(
    ([field, value]) => field in latest && !isSame(value, valueIn(seen, field)),
  )
  return changes.length > 0 && changes.every(([field, value]) => isSame(value, valueIn(latest, field)))
}

/**
 * Why an operation can't go on with an order that has changed since its page was read; nothing when it can. Whether an
 * order may still take a state is for its moves to say, whatever else has changed; any other operation depends on the
 * fields that it would change.
 */
function changeFault<Input extends object>(
  operation: Operation<Input>,
  doing: Doing<Input>,
  latest: OrderRecord | undefined,
  fields?: object,
  to?: OrderState,
) {
  if (!latest) return '该订单不属于当前用户'
  const { order, input } = doing
  const isOther =
    (!to && !isAsSeen(operation.mirrored?.(input) ?? fields ?? {}, order, latest)) ||
    (isBeingPaid(latest) && !isBeingPaid(order)) ||
    // A request that was refused and made again may have another reason now.
    operation.about?.(order) !== operation.about?.(latest)
  return (
    operationFault(operation, latest, fields, to) ??
    operation.check?.({ ...doing, order: latest }) ??
    (isOther ? '订单已有变化，请查看后再操作' : undefined)
  )
}

/**
 * Does it, from the checks to the notices, and answers whether the order has changed. What has happened to it since
 * its page was read is never overwritten: when it is not what it was, or the server refuses, `refused` reads it again
 * before the next try.
 */
export async function operate<Input extends object>(
  operation: Operation<Input>,
  order: OrderRecord,
  input: Input,
  place: Place = 'page',
  refused?: () => unknown,
): Promise<boolean> {
  const { refusal, isNew, url = '/order/updateOrderStatus' } = operation
  const to = refusal?.when(input) ? refusal.to : operation.to
  const doing = { order, side: sideOn(order)!, input, place }
  const fields = doing.side && operation.fields?.(doing)
  const fault = operation.check?.(doing) ?? operationFault(operation, order, fields, to)
  if (fault) {
    say(fault)
    return false
  }

  const isHere = stayingHere()
  const more = operation.prepare ? await operation.prepare(doing) : {}
  if (!more || !isHere()) return false
  const { question } = operation
  const message = typeof question === 'function' ? question(doing) : question
  if (message && !(await dialog({ title: '提示', message, confirmText: '确认' }))) return false

  const status = to ? orderStatus[to] : order.status
  const sent = { ID: order.ID, ...(to && { status }), ...fields, ...more }
  const word = operation.word?.[place] ?? words[place]
  const texts = { refused: (msg: string) => msg || `${word}失败`, failed: `${word}出错` }

  showLoading()
  const found = await getLatest(order, { retry: true, ...texts })
  hideLoading()
  if (!found.ok) return false
  const latest = found.data
  const isDone = latest && isMade(operation.mirrored?.(input) ?? sent, order, latest)
  const change = isDone ? undefined : changeFault(operation, doing, latest, fields, to)
  if (change) {
    say(change)
    await refused?.()
    return false
  }

  if (operation.before) {
    showLoading()
    const reply = await operation.before({ ...doing, order: latest! })
    hideLoading()
    if (!reply.ok) {
      if (reply.why === 'refused') await refused?.()
      return false
    }
  }
  if (isDone) toast(`${word}成功`)
  else {
    const reply = await apiaxios({
      url,
      method: isNew ? 'POST' : 'PUT',
      data: isNew ? JSON.stringify(sent) : sent,
      // An order that comes back to a state can take the same change once more.
      fingerprint: to && JSON.stringify([sent, latest!.UpdatedAt]),
      loading: true,
      done: `${word}成功`,
      ...texts,
    })
    if (!reply.ok) {
      if (reply.why === 'refused') await refused?.()
      return false
    }
  }

  const notice = { ...returnBaseNoticeFromOrder(order), orderStatus: status }
  const notices = operation.notices?.(notice, doing, sent) ?? [
    { subType: noticeKinds.trade, payload: notice },
  ]
  // Notices about a service go to who was sent to it, also when a colleague confirms it.
  const parties = to === 'shipped' ? { ...order, ...sent } : order
  const conversations = [sendOrderNotices(doing.side, parties, notices)]
  // To their shop a supplier is a buyer. It hears from them too, but not of what they cancel in their list.
  if (doing.side === 'supplier' && place !== 'list')
    conversations.push(sendOrderNotices('buyer', { ...order, userID: order.supplier_id }, notices))
  // Leaves the user time to read the toast about the change itself.
  const telling = Promise.all([Promise.all(conversations), wait(1600)])
  await operation.after?.(doing, sent)
  // The order has changed already, so nothing waits for the notices.
  void telling.then(([arrived]) => {
    // Only when no other toast or dialog is in the way.
    if (!notices.length || shown.toast || questions.length) return
    const all = notices.length * conversations.length
    toast(`更新订单通知共${all}个，成功${arrived.reduce((sum, count) => sum + count)}个`)
  })
  return true
}
