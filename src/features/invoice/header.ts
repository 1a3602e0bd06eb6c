import { apiaxios } from '@/common/request'
import { signedIn } from '@/common/session'
import type { PageOf, Paging } from '@/common/usePagedList'
import type { InvoiceHeader } from '@/features/order/invoices'
import { invoiceHeads, invoiceTypes } from '@/features/order/records'

export type { InvoiceHeader }

/** The signed-in buyer's own. */
export const getHeaders = (paging: Paging) =>
  apiaxios<PageOf<InvoiceHeader>>({
    url: '/invoiceheader/getInvoiceheaderList',
    data: { ...paging, user_id: signedIn()?.uid },
    refused: '查询失败',
    failed: '查询出错',
  })

export async function findHeader(ID?: number) {
  const reply = await apiaxios<{ reinvoiceheader?: InvoiceHeader }>({
    url: '/invoiceheader/getInvoiceheader',
    data: { ID },
  })
  return reply.ok ? { ...reply, data: reply.data.reinvoiceheader } : reply
}

type Kind = Pick<InvoiceHeader, 'type_index' | 'head_index'>

/** Special invoices are for companies only, so the word for the header is left out. */
export const invoiceKind = ({ type_index, head_index }: Kind) =>
  `${invoiceTypes[type_index]}发票${type_index ? '' : `-${invoiceHeads[head_index]}`}`

/** Commas and spaces get into titles and numbers when they are copied. */
export const plain = (text: string) => text.replace(/[, ]/g, '')
