import { apiaxios, type Reply } from '@/common/request'
import { getOrder } from './findOrders'
import { type OrderRecord, orderStatus } from './records'

const pickedUp = 1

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
export async function findPickUpCode({ ID, way, status }: OrderRecord): Promise<Reply<string | undefined>> {
  if (way !== pickedUp || ![orderStatus.paid, orderStatus.toPickUp].includes(status))
    return { ok: true, data: undefined }
  const reply = await apiaxios<{ code?: string }>({
    url: '/order/createOrderCode',
    method: 'POST',
    data: JSON.stringify({ id: ID }),
  })
  if (!reply.ok) return reply
  const { code } = reply.data
  if (code && status === orderStatus.paid) await awaitBuyer(ID)
  return { ok: true, data: code }
}
