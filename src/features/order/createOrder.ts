import { apiaxios, type Reply, type RequestOptions, withReason } from '@/common/request'
import { remembered } from '@/common/session'
import { toast } from '@/runtime/feedback'
import type { createOrderBody } from './body'
import { getOrder } from './findOrders'
import { stateOf } from './records'

/** Orders whose answer was lost, as they were asked for: the mall may have made them. */
const unanswered = () => remembered('unanswered orders', () => new Set<string>())

/**
 * Makes an order, of which servers promise to answer only the id. A tap after a lost answer leads to the order that was
 * made then, unless that has been paid or cancelled since: its buyer knows of it, and wants another.
 */
export async function createOrder(
  body: ReturnType<typeof createOrderBody>,
  texts: Pick<RequestOptions, 'hideToast'> = {},
): Promise<Reply<{ ID?: number }>> {
  const data = JSON.stringify(body)
  const reply = await apiaxios<{ ID?: number }>({
    url: '/order/createOrder',
    method: 'POST',
    data,
    refused: withReason('创建订单失败'),
    failed: '创建订单出错',
    ...texts,
  })
  if (!reply.ok && reply.why === 'failed') unanswered().add(data)
  if (!reply.ok || !reply.data.ID || !unanswered().delete(data)) return reply
  const made = await getOrder(reply.data.ID, 'buyer', { hideToast: true })
  const isOver = made.ok && made.data && stateOf(made.data) !== 'unpaid'
  return isOver ? createOrder(body, texts) : reply
}

export const withoutId = '新订单没有返回id'

/** For a buyer who has left the page before the answer came. */
export const tellOfOrder = () => toast('订单已提交，请在“待付款”中支付', { duration: 3000 })
