import type { PageOf } from '@/common/usePagedList'
import { apiaxios } from '@/common/request'
import { findPromise } from '@/features/goods/promise'
import { hasStatusFrom, type OrderRecord, type Side } from '../records'
import { findShipperName } from '../shipper'
import { getOrderInvoice, type OrderInvoice } from '../orderInvoice'

/** Who was sent to do a service. */
interface Served {
  name: string
  sex: number
  phone_number: string
  reason: string
}

/** What the details tell beside the order itself; each part comes when it comes. `null` is known not to be there. */
export interface Beside {
  promise?: string
  shipper?: string
  invoice?: OrderInvoice | null
  served?: Served | null
}

export interface OrderView extends Beside {
  order: OrderRecord
  side: Side
  /** When the page came to the front. */
  now: number
}

async function findServed({ ID, dispatch_id }: OrderRecord) {
  const reply = await apiaxios<PageOf<Served>>({
    url: '/regional_service_process/getRegionalServiceProcessList',
    data: { order_id: ID, receiver_id: dispatch_id, page: 1, pageSize: 1 },
    refused: '查询服务员工失败',
    failed: '查询服务员工出错',
  })
  return reply.ok ? (reply.data.list?.[0] ?? null) : undefined
}

async function findInvoice(order: OrderRecord, id: number) {
  const texts = { refused: '查询订单对应发票失败', failed: '查询订单对应发票出错' }
  const reply = await getOrderInvoice(order, texts, id)
  return reply.ok ? (reply.data.reinvoiceheader ?? null) : undefined
}

/** How each part is found; nothing is asked where it can't be there. */
export const sources: {
  [K in keyof Beside]-?: (order: OrderRecord, invoiceId: number) => Promise<Beside[K]> | Beside[K]
} = {
  promise: ({ GoodsService }) => findPromise(GoodsService),
  shipper: findShipperName,
  invoice: (order, id) => (hasStatusFrom(order, 'received') ? findInvoice(order, id) : undefined),
  served: order => (order.is_serve === 1 && order.dispatch_id ? findServed(order) : null),
}
