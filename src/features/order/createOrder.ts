import { apiaxios, type Reply, type RequestOptions, withReason } from '@/common/request'
import type { createOrderBody } from './body'
import { type OrderRecord, orderStatus } from './records'

type Body = ReturnType<typeof createOrderBody>

const told = ['SkuID', 'total', 'coupon_id', 'integral_number'] as const

/** Whether the mall names an order that was asked for before, since its key came again with other wishes. */
const isEarlier = (made: Partial<OrderRecord>, wished: Body) =>
  told.some(field => made[field] !== undefined && made[field] !== (wished[field] ?? 0))

/** Asks the mall for an order. An earlier one, whose buyer never heard of it and has changed their mind since, gives way. */
export async function createOrder(
  body: Body,
  texts: Pick<RequestOptions, 'hideToast'> = {},
): Promise<Reply<Partial<OrderRecord>>> {
  const reply = await apiaxios<Partial<OrderRecord>>({
    url: '/order/createOrder',
    method: 'POST',
    data: JSON.stringify(body),
    refused: withReason('创建订单失败'),
    failed: '创建订单出错',
    ...texts,
  })
  if (!reply.ok || !isEarlier(reply.data, body)) return reply
  const cancelled = await apiaxios({
    url: '/order/updateOrderStatus',
    method: 'PUT',
    data: { ID: reply.data.ID, status: orderStatus.cancelled },
    ...texts,
  })
  return cancelled.ok ? createOrder(body, texts) : cancelled
}

export const withoutId = '新订单没有返回id'
