import { useRecord } from '@/common/useRecord'
import { apiaxios2 } from '@/common/request'
import type { PageOf } from '@/common/usePagedList'
import { onShow, useClosePage, usePage } from '@/runtime/page'
import { settings } from '@/store/settings'
import { getOrder } from './findOrders'
import { operate, type Operation } from './operate'
import type { OrderRecord, Side } from './records'

/** The id of an order with this number, which is all that a payment names. Nobody is led to sign in by it. */
export async function findOrderId(order_id: string) {
  const reply = await apiaxios2<PageOf<Pick<OrderRecord, 'ID'>>>({
    url: `${settings.baseUrl}/order/getSimpleOrderList`,
    data: { page: 1, pageSize: 1, order_id },
    refused: '获取订单失败',
    failed: '获取订单列表出错',
  })
  return reply.ok ? { ok: true as const, data: reply.data.list?.[0]?.ID } : reply
}

/**
 * The order of a page that serves one operation, such as shipping: opened with `orderid`. `order.value` is there
 * once it has been read, until then `order.list` tells the state. `run` does it once and closes the page.
 * With a `side`, there is no order for the others.
 */
export function useOperationPage(side?: Side) {
  const { orderid = '' } = usePage().query
  const order = useRecord(() => getOrder(orderid, side))
  const closePage = useClosePage()
  onShow(order.renew)

  async function run<Input extends object>(operation: Operation<Input>, input: Input, next = closePage) {
    if (!order.value || !(await operate(operation, order.value, input, 'page', order.renew))) return false
    await next()
    return true
  }
  return { order, run }
}
