import { apiaxios, type RequestOptions } from '@/common/request'
import type { OrderRecord } from './records'

/** An order's application for an invoice. */
export interface OrderInvoice {
  ID: number
  invoice_id: number
  /** See `invoiceTypes` and `invoiceHeads`. */
  type_index: number
  head_index: number
  head: string
  taxi_d?: string
  address?: string
  phone?: string
  bank?: string
  bank_num?: string
  /** See `invoiceAudits`. */
  audit_status: number
  reason?: string
  audit_type?: number
  /** See `invoiceStates`. */
  status: number
  amount: number
  /** Address of the invoice itself. */
  invoice?: string
  CreatedAt: string
  UpdatedAt: string
}

export const isApproved = (invoice?: OrderInvoice) => Boolean(invoice?.ID) && invoice!.audit_status === 1

/** The invoice of an order, or a certain application by its own id. */
export async function getOrderInvoice(
  { ID }: Pick<OrderRecord, 'ID'>,
  options: Partial<RequestOptions>,
  application = 0,
) {
  return apiaxios<{ reinvoiceheader?: OrderInvoice }>({
    url: application
      ? '/invoiceheader/getInvoiceheaderProcess'
      : '/invoiceheader/getInvoiceheaderProcessByOrderId',
    data: application ? { ID: application } : { order_id: ID },
    ...options,
  })
}
