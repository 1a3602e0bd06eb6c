import { apiaxios, type RequestOptions } from '@/common/request'
import type { createOrderBody } from './body'

/** Asks the mall for an order, and answers its id. */
export const createOrder = (
  body: ReturnType<typeof createOrderBody>,
  texts: Pick<RequestOptions, 'hideToast'> = {},
) =>
  apiaxios<{ ID?: number }>({
    url: '/order/createOrder',
    method: 'POST',
    data: JSON.stringify(body),
    refused: msg => (msg ? `创建订单失败(${msg})` : '创建订单失败'),
    failed: '创建订单出错',
    ...texts,
  })

export const withoutId = '新订单没有返回id'
