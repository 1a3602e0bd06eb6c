import { apiaxios } from '@/common/request'
import { type OrderRecord, orderStatus } from './records'

const pickedUp = 1

/** The code with which a buyer picks a paid order up; nothing for an order that is sent, or handed over. */
export async function findPickUpCode({ ID, way, status }: OrderRecord) {
  if (way !== pickedUp || ![orderStatus.paid, orderStatus.toPickUp].includes(status)) return
  const reply = await apiaxios<{ code?: string }>({
    url: '/order/createOrderCode',
    method: 'POST',
    data: JSON.stringify({ id: ID }),
  })
  if (!reply.ok || !reply.data.code) return
  if (status === orderStatus.paid) {
    await apiaxios({
      url: '/order/updateOrderStatus',
      method: 'PUT',
      data: { ID, status: orderStatus.toPickUp },
      refused: '更新订单状态出错',
      failed: '更新订单状态出错',
    })
  }
  return reply.data.code
}
