import { largestProof, tooLarge } from '@/common/fileLimits'
import { uploadToImageHost } from '@/common/imageHost'
import { mayDo, role } from '@/common/roles'
import { openOutside } from '@/runtime/device'
import { dialog, hideLoading, showLoading, toast } from '@/runtime/feedback'
import { mayHaveInvoice } from './moves'
import type { Operation } from './operate'
import { type Audit, opinion, refused } from './operations'
import { noticeKinds } from './sendNotices'
import { isApproved, type OrderInvoice } from './orderInvoice'
import { orderAmounts } from './summary'

const issued = 2

const noInvoice = '该订单正在售后或已退款，只能拒绝发票申请'

/** What the buyer's and the shop's lists of messages tell of an invoice. */
const invoiceNotice =
  (invoice: Pick<OrderInvoice, 'audit_status' | 'status' | 'audit_type'>): Operation['notices'] =>
  notice => [
    {
      subType: noticeKinds.invoice,
      payload: {
        ...notice,
        invoice_audit_status: invoice.audit_status,
        invoice_status: invoice.status,
        invoice_audit_type: invoice.audit_type,
      },
    },
  ]

/** What an application takes from the header that the buyer has chosen. */
export type InvoiceHeader = Pick<
  OrderInvoice,
  'ID' | 'type_index' | 'head_index' | 'head' | 'taxi_d' | 'address' | 'phone' | 'bank' | 'bank_num'
>

/** A buyer asks the shop for an invoice that is made out to this header. */
export function askInvoice(header: InvoiceHeader): Operation {
  const { ID: invoice_id, type_index, head_index, head, taxi_d, address, phone, bank, bank_num } = header
  const application = { audit_status: 0, audit_type: 1, status: 1 }
  return {
    url: '/invoiceheader/createInvoiceheaderProcess',
    isNew: true,
    word: { page: '申请' },
    prepare: async () => {
      const message =
        '申请发票需要店铺审核，“审核通过”则不能再通过列表点击【申请退货】，“待审核”和“审核拒绝通过”则不受影响。是否继续？'
      return (await dialog({ title: '注意', message, confirmText: '确认' })) ? {} : undefined
    },
    fields: ({ order }) => ({
      // The application gets an id of its own.
      ID: undefined,
      order_id: order.ID,
      amount: orderAmounts(order).due,
      invoice_id,
      user_id: order.userID,
      type_index,
      head_index,
      head,
      taxi_d,
      address,
      phone,
      bank,
      bank_num,
      ...application,
    }),
    mirrored: () => ({ invoice_audit_status: application.audit_status }),
    notices: invoiceNotice(application),
  }
}

export function auditInvoice(invoice: OrderInvoice): Operation<Audit> {
  return {
    ...opinion('发票审核'),
    // An application that waited while its order was sent back still wants an answer.
    about: order => (mayHaveInvoice(order) ? '' : noInvoice),
    check: ({ order, input }) =>
      input.audit_status === refused || mayHaveInvoice(order) ? undefined : noInvoice,
    url: '/invoiceheader/updateInvoiceheaderProcessForAuditStatus',
    fields: ({ input: { audit_status, reason } }) => ({
      ID: invoice.ID,
      audit_status,
      reason: audit_status === refused ? reason.trim() : '',
    }),
    mirrored: ({ audit_status }) => ({ invoice_audit_status: audit_status }),
    notices: (notice, doing, sent) =>
      invoiceNotice({ ...invoice, audit_status: doing.input.audit_status })!(notice, doing, sent),
  }
}

function invoiceFileFault(file?: Pick<File, 'name' | 'size'>) {
  if (!file) return '请选择发票文件'
  if (!/\.pdf$/i.test(file.name)) return '请选择PDF文件'
  if (!file.size) return '文件内容为空'
  return file.size > largestProof ? tooLarge(largestProof) : undefined
}

/** Whether the signed-in user may hand out this invoice now. */
export const mayIssue = (invoice?: OrderInvoice) =>
  isApproved(invoice) && invoice!.status !== issued && mayDo(role.orders)

/** The shop hands out an approved invoice as a file. */
export function issueInvoice(invoice: OrderInvoice): Operation<{ file?: File }> {
  return {
    title: '上传发票',
    hint: '注意：上传发票时文件限制大小为5MB。',
    submit: '上传',
    asks: {
      file: {
        value: undefined,
        control: 'file',
        label: '文件',
        placeholder: '请选择PDF文件',
        accept: '.pdf',
        check: invoiceFileFault,
      },
    },
    url: '/invoiceheader/updateInvoiceheaderProcessForStatus',
    word: { list: '发票更新', details: '发票更新' },
    prepare: async ({ input }) => {
      showLoading('上传中')
      const address = await uploadToImageHost(input.file!, 'invoice', { user: 'test' })
      hideLoading()
      if (!address) toast('上传文件出错')
      return address ? { invoice: address } : undefined
    },
    fields: () => ({ ID: invoice.ID, status: issued }),
    // An order tells that its invoice is issued, but not which file that is: the one sent last counts.
    mirrored: () => ({}),
    notices: invoiceNotice({ ...invoice, status: issued }),
  }
}

export const isIssued = (invoice?: OrderInvoice) => isApproved(invoice) && invoice!.status === issued

export const openInvoice = ({ invoice }: OrderInvoice) =>
  invoice ? openOutside(invoice) : toast('暂无可下载发票')
