/*
 * Keeps buyers' invoice headers and takes applications from asking through the audit to the issued
 * invoice. A buyer asks for an order with one of their headers, whose fields are copied into the
 * application; the order's shop then approves or refuses it, and can issue an invoice address only
 * after approval. Audit and issue both pass through answered, which settles who may act, and
 * applications are written through change, which keeps the order's copy of their state in step.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { role } from '../../../src/common/roles'
import { buyer } from '../../../src/common/session'
import { mayHaveInvoice } from '../../../src/features/order/moves'
import { orderAmounts } from '../../../src/features/order/summary'
import type { AreaRoutes } from '../../area'
import { crud } from '../../crud'
import { allFields, type Input, inputOf, number, type Shape, text } from '../../input'
import type { Mall } from '../../mall'
import { Refusal } from '../../replies'
import { sideOf } from '../../speaker'
import { list, type ListRules } from '../../store'
import { changedOrder, ownOrder } from '../order/sides'
import type { Order } from '../order/tables'
import type { HeaderFields, InvoiceApplication } from './tables'

const headerShape: Shape<HeaderFields> = {
  type_index: number,
  head_index: number,
  head: text,
  taxi_d: text,
  address: text,
  phone: text,
  bank: text,
  bank_num: text,
}

/** A header as a request gives it: what it leaves out is empty, so that a person keeps nothing of a company. */
function headerOf(input: Input) {
  const header = allFields(input, headerShape)
  // Must come before the check of taxi_d: a company sent with head_index 0 would otherwise get by
  // without a tax number.
  if (header.type_index === 1) header.head_index = 1
  if (!header.head) throw new Refusal('请填写发票抬头')
  if (header.head_index === 1 && !header.taxi_d) throw new Refusal('请填写单位税号')
  // Numbers are turned into text first, as they have no length. 255 characters pass, 256 don't.
  if (Object.values(header).some(value => String(value).length > 255)) throw new Refusal('内容过长')
  return header
}

/**
 * order_code is no field of an application; shown adds it, so these rules fit only rows that went
 * through shown.
 */
const rules: ListRules<InvoiceApplication & { order_code: string }> = {
  filters: {
    audit_status: (row, status) => row.audit_status === number(status),
    order_code: (row, code) => row.order_code.includes(code),
  },
}

/**
 * Values of audit_status. An application starts as waiting and leaves that state once, for one of
 * the other two.
 */
const [waiting, approved, refused] = [0, 1, 2]
/**
 * Values of status, which is kept apart from the audit and turns to issued when the shop gives the
 * address.
 */
const [open, issued] = [1, 2]

/** Invoice headers of buyers, and what becomes of the invoices that they ask for. */
function invoices(app: FastifyInstance, mall: Mall) {
  const { store, speaker, now, files } = mall

  // An unknown header and someone else's get the same refusal, so the answer doesn't tell which
  // IDs exist.
  function ownHeader(request: FastifyRequest, id: unknown) {
    const asking = speaker(request)
    const header = store.invoiceHeaders.find(id)
    if (!header || !sideOf(asking, { buyer: header.user_id })) throw new Refusal('发票抬头不存在')
    return header
  }

  crud(app, mall, store.invoiceHeaders, {
    list: '/invoiceheader/getInvoiceheaderList',
    find: ['/invoiceheader/getInvoiceheader', 'reinvoiceheader'],
    delete: '/invoiceheader/deleteInvoiceheader',
    sides: ({ user_id }) => ({ buyer: user_id }),
    born: ({ id }) => ({ user_id: id }),
    fields: headerShape,
  })
  // The owner is the speaker, whatever user_id the request holds.
  app.post('/invoiceheader/createInvoiceheader', async request => {
    const { userType, id } = speaker(request)
    if (userType !== buyer) throw new Refusal('当前用户不是买家')
    return store.invoiceHeaders.create({ ...headerOf(inputOf(request)), user_id: id })
  })
  // ownHeader runs before headerOf, so someone else's header is refused before the new content is
  // looked at.
  app.put('/invoiceheader/updateinvoiceheader', async request => {
    const input = inputOf(request)
    return store.invoiceHeaders.update(ownHeader(request, input.ID).ID, headerOf(input))
  })

  const invoiceOf = (order: Order) => store.invoices.all().find(({ order_id }) => order_id === order.ID)

  /** With what the lists tell of its order. */
  function shown(invoice: InvoiceApplication) {
    const order = store.orders.find(invoice.order_id)!
    return { ...invoice, order_code: order.order_id, goods_total: order.total, ...goodsOf(order) }
  }

  app.get('/invoiceheader/getInvoiceheaderProcessList', async request => {
    const asking = speaker(request)
    const seen = store.invoices
      .all()
      .filter(({ user_id, audit_shop_id }) =>
        sideOf(asking, { buyer: user_id, shop: audit_shop_id, role: role.orders }),
      )
    // filter has made a new array, so reversing it leaves the store's order alone. shown has to
    // run before list, whose rules search by order_code.
    return list(seen.reverse().map(shown), inputOf(request), rules)
  })

  app.get('/invoiceheader/getOrderListNotInProcess', async request => {
    const { userType, id } = speaker(request)
    const input = inputOf(request)
    // This open is a list of orders and hides the status constant of that name inside the handler.
    const open = store.orders
      .all()
      .filter(
        order => userType === buyer && order.userID === id && mayHaveInvoice(order) && !invoiceOf(order),
      )
      .map(order => ({ ...order, ...goodsOf(order) }))
    // Newest first. The dates are compared as text, which is right while they share one ISO form.
    return list(
      open.sort((a, b) => b.CreatedAt.localeCompare(a.CreatedAt)),
      input,
      {
        filters: { order_code: ({ order_id }, code) => order_id.includes(code) },
      },
    )
  })

  // The right to see an application hangs on its order: ownOrder gets the order's ID, or undefined
  // when the application is unknown.
  app.get('/invoiceheader/getInvoiceheaderProcess', async request => {
    const reinvoiceheader = store.invoices.find(inputOf(request).ID)
    ownOrder(mall, speaker(request), reinvoiceheader?.order_id)
    return { reinvoiceheader }
  })
  app.get('/invoiceheader/getInvoiceheaderProcessByOrderId', async request => ({
    reinvoiceheader: invoiceOf(ownOrder(mall, speaker(request), inputOf(request).order_id).order),
  }))

  /** The order tells of its invoice too: goods can't go back once it is approved. */
  function change(order: Order, invoice: InvoiceApplication, fields: Partial<InvoiceApplication> = {}) {
    // Writes into the objects passed in, without store.update, so callers must hand over the
    // store's own rows and not copies.
    Object.assign(invoice, fields, { UpdatedAt: new Date(now()).toISOString() })
    order.invoice_process_id = invoice.ID
    order.invoice_audit_status = invoice.audit_status
    order.invoice_status = invoice.status
    return invoice
  }

  app.post('/invoiceheader/createInvoiceheaderProcess', async request => {
    const input = inputOf(request)
    const header = ownHeader(request, input.invoice_id)
    const { ID: invoice_id, user_id } = header
    const { order, side } = ownOrder(mall, speaker(request), input.order_id)
    if (side !== 'buyer') throw new Refusal('只有买家可以申请发票')

    // Looked up before mayHaveInvoice is asked, so a repeated request gets its application back
    // even if the order could no longer have one.
    const known = invoiceOf(order)
    // Asked again because the answer was lost.
    if (known?.audit_status === waiting && known.invoice_id === invoice_id) return known
    // Counts refused applications too: an order gets no second one.
    if (known) throw new Refusal('该订单已申请发票')
    if (!mayHaveInvoice(order)) throw new Refusal('当前订单不能申请发票')
    // The fields are copied, so later edits of the header don't reach the application. amount
    // comes from the order, not from the request.
    const application = {
      ...allFields({ ...header }, headerShape),
      invoice_id,
      user_id,
      order_id: order.ID,
      audit_shop_id: order.ShopID,
      amount: orderAmounts(order).due,
      audit_status: waiting,
      audit_type: 1,
      reason: '',
      status: open,
      invoice: '',
      UpdatedAt: '',
    }
    // The order can point to the application only after create has given it an ID; change also
    // fills the empty UpdatedAt.
    return change(order, store.invoices.create(application), application)
  })

  /** Only the order's shop answers, by those who look after its orders. */
  function answered(request: FastifyRequest, id: unknown) {
    const invoice = store.invoices.find(id)
    const { order, side } = changedOrder(mall, speaker(request), invoice?.order_id)
    // Being a party to the order isn't enough: a buyer must not approve their own application.
    if (side !== 'shop') throw new Refusal('权限不足')
    return { order, invoice: invoice! }
  }

  app.put('/invoiceheader/updateInvoiceheaderProcessForAuditStatus', async request => {
    const input = inputOf(request)
    const { order, invoice } = answered(request, input.ID)
    const audit_status = number(input.audit_status)
    // A reason sent with an approval is dropped.
    const reason = audit_status === refused ? text(input.reason) : ''
    if (![approved, refused].includes(audit_status)) throw new Refusal('请选择审核意见')
    if (reason.length > 255) throw new Refusal('文字长度不能超过255')
    // Has to stand before the next check, which would refuse a repeated request. A new reason for
    // an earlier refusal isn't taken over.
    if (invoice.audit_status === audit_status) return invoice
    if (invoice.audit_status !== waiting) throw new Refusal('该发票申请已审核')
    // The order may have changed since the buyer asked, so an approval checks it once more; a
    // refusal needs no such check.
    if (audit_status === approved && !mayHaveInvoice(order)) throw new Refusal('当前订单不能开具发票')
    return change(order, invoice, { audit_status, reason })
  })

  app.put('/invoiceheader/updateInvoiceheaderProcessForStatus', async request => {
    const input = inputOf(request)
    const { order, invoice } = answered(request, input.ID)
    const address = text(input.invoice)
    // Asks for approval but not for an open status, so a later call can replace the address of an
    // issued invoice.
    if (invoice.audit_status !== approved) throw new Refusal('该发票申请未通过审核')
    if (!files.isFrom(request, address, speaker(request))) throw new Refusal('发票地址不正确')
    return change(order, invoice, { status: issued, invoice: address })
  })
}

/**
 * Stands below its users, which is fine because they read it only when a request comes, after the
 * module has loaded.
 */
const goodsOf = ({ GoodsName, SkuName, sku_thumb, GoodsBannerImgs }: Order) => ({
  goods_name: GoodsName,
  sku_name: SkuName,
  sku_thumb,
  goods_banner_imgs: GoodsBannerImgs,
})

export const invoiceRoutes: AreaRoutes = { api: [invoices] }
