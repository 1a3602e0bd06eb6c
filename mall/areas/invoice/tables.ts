import type { InvoiceHeader } from '../../../src/features/order/invoices'
import type { Row, TableOf } from '../../store'

export type HeaderFields = Required<Omit<InvoiceHeader, 'ID'>>

/** What a buyer has asked for, with the header as it was then. */
export interface InvoiceApplication extends HeaderFields, Row {
  order_id: number
  invoice_id: number
  user_id: number
  audit_shop_id: number
  /** In cents. */
  amount: number
  audit_status: number
  audit_type: number
  reason: string
  status: number
  invoice: string
  CreatedAt: string
  UpdatedAt: string
}

export const invoiceTables = (tableOf: TableOf) => ({
  invoiceHeaders: tableOf<HeaderFields & Row & { user_id: number }>(),
  invoices: tableOf<InvoiceApplication>(),
})
