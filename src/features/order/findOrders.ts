import { apiaxios, type Reply, type RequestOptions } from '@/common/request'
import type { OrderRecord, Side } from './records'
import { sideOn } from './side'

/** Reads an order for somebody who has a side in it, or this `side`; for a stranger there is none. */
export async function getOrder(
  ID: number | string,
  side?: Side,
  options: Partial<RequestOptions> = {},
): Promise<Reply<OrderRecord | undefined>> {
  const reply = await apiaxios<{ reorder?: OrderRecord }>({
    url: '/order/findOrder',
    data: { ID },
    ...options,
  })
  if (!reply.ok) return reply
  const { reorder } = reply.data
  const own = reorder?.ID ? sideOn(reorder) : undefined
  return { ok: true, data: own && (!side || own === side) ? reorder : undefined }
}

/** Reads an order of a list anew. Its code for picking it up is what only lists are sure to tell. */
export async function getLatest(
  { ID, code, is_code_hidden }: OrderRecord,
  options: Partial<RequestOptions>,
): ReturnType<typeof getOrder> {
  const reply = await getOrder(ID, undefined, options)
  if (!reply.ok || !reply.data) return reply
  return { ok: true, data: { is_code_hidden, ...reply.data, code: reply.data.code || code } }
}

/** The ids in a text such as "12,13", each once. */
export const orderIds = (text = '') => [...new Set(text.split(',').map(Number).filter(Boolean))]

/** Reads orders: all of them, or none when one is missing. */
export async function findOrders(ids: number[]): Promise<Reply<OrderRecord[]>> {
  const orders: OrderRecord[] = []
  for (const reply of await Promise.all(ids.map(id => getOrder(id, undefined, { retry: true })))) {
    if (!reply.ok) return reply
    if (!reply.data) return { ok: false, why: 'refused', msg: '订单不属于该用户' }
    orders.push(reply.data)
  }
  return { ok: true, data: orders }
}
