import { apiaxios, type Reply } from '@/common/request'
import type { PageOf } from '@/common/usePagedList'
import { getOrder } from './findOrders'
import { type OrderRecord, orderStatus } from './records'

const pickedUp = 1

type Coded = Pick<OrderRecord, 'code'>

/** The code that there is already. An order need not tell its own; its buyer's list does. */
async function findCode({ code, order_id, userID }: OrderRecord): Promise<Reply<Coded>> {
  if (code) return { ok: true, data: { code } }
  const reply = await apiaxios<PageOf<OrderRecord>>({
    url: '/order/getOrderList',
    data: { page: 1, pageSize: 10, keyword: order_id, userID, classify: 0 },
    retry: true,
  })
  if (!reply.ok) return reply
  return { ok: true, data: reply.data.list?.find(order => order.order_id === order_id) ?? {} }
}

/** Each call may make another code, and void the one that the buyer has noted. */
const createCode = (id: number) =>
  apiaxios<Coded>({ url: '/order/createOrderCode', method: 'POST', data: JSON.stringify({ id }) })

/** The order waits for its buyer from now on, unless something else has become of it meanwhile. */
async function awaitBuyer(ID: number) {
  const texts = { refused: '更新订单状态出错', failed: '更新订单状态出错' }
  const latest = await getOrder(ID, 'buyer', texts)
  if (!latest.ok || latest.data?.status !== orderStatus.paid) return
  await apiaxios({
    url: '/order/updateOrderStatus',
    method: 'PUT',
    data: { ID, status: orderStatus.toPickUp },
    ...texts,
  })
}

/** The code with which a buyer picks a paid order up; nothing for an order that is sent, or handed over. */
export async function findPickUpCode(order: OrderRecord): Promise<Reply<OrderRecord['code']>> {
  const { ID, way, status } = order
  if (way !== pickedUp || ![orderStatus.paid, orderStatus.toPickUp].includes(status))
    return { ok: true, data: undefined }
  const known = await findCode(order)
  const reply = known.ok && !known.data.code ? await createCode(ID) : known
  if (!reply.ok) return reply
  const { code } = reply.data
  if (code && status === orderStatus.paid) await awaitBuyer(ID)
  return { ok: true, data: code }
}
