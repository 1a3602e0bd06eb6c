import { apiaxios, type RequestOptions, withReason } from '@/common/request'
import type { createOrderBody } from './body'

/** Of the new order, servers promise to answer only its id. */
export const createOrder = (
  body: ReturnType<typeof createOrderBody>,
  texts: Pick<RequestOptions, 'hideToast'> = {},
) =>
  apiaxios<{ ID?: number }>({
    url: '/order/createOrder',
    method: 'POST',
    data: JSON.stringify(body),
    refused: withReason('创建订单失败'),
    failed: '创建订单出错',
    ...texts,
  })

export const withoutId = '新订单没有返回id'
