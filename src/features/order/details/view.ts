import { apiaxios, type Reply } from '@/common/request'
import type { PageOf } from '@/common/pagedList'
import { findPromise } from '@/features/goods/promise'
import { type OrderRecord, type Side, hasBeen } from '../records'
import { findShipperName } from '../shipper'
import { type OrderInvoice, getOrderInvoice } from '../sideRecords'

/** Who was sent to do a service. */
export interface Served {
  name: string
  sex: number
  phone_number: string
  reason: string
}

/** What the details tell beside the order itself; each part comes when it comes. */
export interface Beside {
  promise?: string
  shipper?: string
  invoice?: OrderInvoice
  served?: Served
}

export interface OrderView extends Beside {
  order: OrderRecord
  side: Side
  /** When the page was opened. */
  now: number
}

const dataOf = <T>(reply: Reply<T>) => (reply.ok ? reply.data : undefined)

async function findServed({ ID, dispatch_id }: OrderRecord) {
  const reply = await apiaxios<PageOf<Served>>({
    url: '/regional_service_process/getRegionalServiceProcessList',
    data: { order_id: ID, receiver_id: dispatch_id, page: 1, pageSize: 1 },
    refused: '查询服务员工失败',
    failed: '查询服务员工出错',
  })
  return dataOf(reply)?.list?.[0]
}

/** How each part is found; nothing is asked where it can't be there. */
export const sources: {
  [K in keyof Beside]-?: (order: OrderRecord, invoiceId: number) => Promise<Beside[K]> | undefined
} = {
  promise: ({ GoodsService }) => findPromise(GoodsService),
  shipper: findShipperName,
  invoice: (order, id) =>
    hasBeen(order, 'received')
      ? getOrderInvoice(order, id).then(reply => dataOf(reply)?.reinvoiceheader)
      : undefined,
  served: order => (order.is_serve === 1 && order.dispatch_id ? findServed(order) : undefined),
}
