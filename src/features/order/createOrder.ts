import { apiaxios, type RequestOptions, withReason } from '@/common/request'
import { toast } from '@/runtime/feedback'
import type { createOrderBody } from './body'
import type { OrderRecord } from './records'

type Body = ReturnType<typeof createOrderBody>

const told = ['SkuID', 'total', 'coupon_id', 'integral_number'] as const

/** Whether the mall names an order that was asked for before, since its key came again with other wishes. */
const isEarlier = (made: Partial<OrderRecord>, wished: Body) =>
  told.some(field => made[field] !== undefined && made[field] !== (wished[field] ?? 0))

/** Asks the mall for an order. What it answers may be an earlier one that the buyer doesn't know of yet. */
export async function createOrder(body: Body, texts: Pick<RequestOptions, 'hideToast'> = {}) {
  const reply = await apiaxios<Partial<OrderRecord>>({
    url: '/order/createOrder',
    method: 'POST',
    data: JSON.stringify(body),
    refused: withReason('创建订单失败'),
    failed: '创建订单出错',
    ...texts,
  })
  if (reply.ok && isEarlier(reply.data, body)) toast('刚才提交的订单已生成，请核对后支付', { duration: 3000 })
  return reply
}

export const withoutId = '新订单没有返回id'
