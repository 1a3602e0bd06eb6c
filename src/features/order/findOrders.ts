import type { Reply } from '@/common/request'
import type { OrderRecord } from './records'
import { getOrder } from './useOrder'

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
