import { apiaxios } from '@/common/request'
import { signedIn } from '@/common/session'
import type { PageOf, Paging } from '@/common/usePagedList'
import type { InvoiceHeader } from '@/features/order/invoices'
import { invoiceHeads, invoiceTypes } from '@/features/order/records'

export type { InvoiceHeader }

declare module '@/common/session' {
  interface SessionRecord {
    /** The header that a buyer has chosen for the order they are about to make. */
    invoicehead: { ID: number; type: string; name: string }
  }
}

/** The signed-in buyer's own. */
export const getHeaders = (paging: Paging) =>
  apiaxios<PageOf<InvoiceHeader>>({
    url: '/invoiceheader/getInvoiceheaderList',
    data: { ...paging, user_id: signedIn()?.uid },
    refused: '查询失败',
    failed: '查询出错',
  })

type Kind = Pick<InvoiceHeader, 'type_index' | 'head_index'>

/** Special invoices are for companies only, so the word for the header is left out. */
export const invoiceKind = ({ type_index, head_index }: Kind) =>
  `${invoiceTypes[type_index]}发票${type_index ? '' : `-${invoiceHeads[head_index]}`}`

export const chosenHead = ({ ID, type_index, head_index, head }: InvoiceHeader) => ({
  ID,
  type: `${invoiceTypes[type_index]}发票-${invoiceHeads[head_index]}`,
  name: head,
})

/** Commas and spaces get into titles and numbers when they are copied. */
export const plain = (text: string) => text.replace(/[, ]/g, '')
