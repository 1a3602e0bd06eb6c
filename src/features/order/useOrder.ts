import { useRecord } from '@/common/record'
import { apiaxios } from '@/common/request'
import { onShow, useClosePage, usePage } from '@/runtime/page'
import { type Operation, operate } from './operate'
import type { OrderRecord } from './records'
import { sideOn } from './side'

const notTheirs = { ok: false, why: 'refused', msg: '' } as const

/** Reads an order for somebody who has a side in it; to a stranger there is none. */
export async function getOrder(ID: number | string) {
  const reply = await apiaxios<{ reorder?: OrderRecord }>({ url: '/order/findOrder', data: { ID } })
  if (!reply.ok) return reply
  const { reorder } = reply.data
  return reorder?.ID && sideOn(reorder) ? { ok: true as const, data: reorder } : notTheirs
}

/**
 * The order of a page that serves one operation, such as shipping: opened with `orderid`. `order.value` is there
 * once it has been read, until then `order.list` tells the state. `run` does it once and closes the page.
 */
export function useOperationPage() {
  const { orderid = '' } = usePage().query
  const order = useRecord(() => getOrder(orderid))
  const close = useClosePage()
  onShow(order.renew)

  async function run<Input extends object>(operation: Operation<Input>, input: Input, next = close) {
    if (!order.value || !(await operate(operation, order.value, input))) return false
    await next()
    return true
  }
  return { order, run }
}
