import { mayDo, role } from '@/common/roles'
import { signedIn, staff } from '@/common/session'
import { openOutside } from '@/runtime/device'
import { dialog, toast } from '@/runtime/feedback'
import { open } from '@/runtime/page'
import { stayingHere } from '@/runtime/stack'
import { issueInvoice, mayIssue, openInvoice } from './invoices'
import { keepsGoods, mayHaveInvoice, mayMove } from './moves'
import { mayBegin, type Place } from './operate'
import * as operations from './operations'
import { byCourier, isIn, type OrderRecord, type OrderState, type Side, stateOf } from './records'
import { getOrderInvoice, isApproved, type OrderInvoice } from './orderInvoice'
import { orderAmounts } from './summary'
import type { AnyOperation, Desk } from './useDesk'

/** What the buttons of an order hang on. */
export interface Sight {
  order: OrderRecord
  side: Side
  place: Place
  /** What the details were opened for and still wait for, if anything but reading. */
  mode?: Errand
  /** The details page knows the order's invoice. */
  invoice?: OrderInvoice
}

interface OrderButton {
  text: string | Partial<Record<Place | Side, string>>
  isMain?: boolean
  when: (sight: Sight) => boolean
  /** Shown, but grey. */
  isOff?: (order: OrderRecord) => boolean
  press: (sight: Sight, desk: Desk) => unknown
}

const leadsTo =
  (to: OrderState) =>
  ({ order, side }: Sight) =>
    mayMove(order, to, side)
const begin =
  (operation: AnyOperation) =>
  ({ order }: Sight, desk: Desk) =>
    desk.begin(operation, order)

const details = {
  buyer: '/pages/shop/order/orderdetails',
  shop: '/pages/shop/order/orderdetails',
  supplier: '/pages/moreshop/orderdetails',
}

/**
 * What the reader can come to the details for, and where it still waits; an invoice waits for its answer, whatever its
 * order does.
 */
export const errands = {
  progress: isIn('returnAsked', 'returning', 'refunding', 'exchangeAsked', 'exchanging'),
  refund: isIn('refundAsked'),
  dispatch: isIn('paid'),
  invoice: ({ invoice }: Pick<Sight, 'invoice'>) => !invoice?.audit_status,
}
export type Errand = keyof typeof errands

/** Opens the details; `type` is what the reader comes for. */
export const openDetails = ({ order, side }: Pick<Sight, 'order' | 'side'>, type?: Errand) =>
  open(details[side], { orderid: order.ID, ...(type && { type }) })

const openRatings = ({ order, side }: Sight) =>
  open('/pages/goods/ratings/ratingsmore', { orderid: order.ID, goodid: order.GoodsID, from: side })

const isService = ({ order }: Pick<Sight, 'order'>) => order.is_serve === 1
const isParcel = (order: OrderRecord) =>
  order.deliver_method === byCourier && Boolean(order.deliver_express_numbers)

const tracedStates: OrderState[] = [
  'shipped',
  'received',
  'returnAsked',
  'done',
  'exchangeAsked',
  'returnRefused',
  'exchangeRefused',
]

/** The buyer confirms a service first, then the staff member who may serve. */
const isTheirTurn = ({ order, side }: Sight) => {
  const serves = signedIn()?.userType === staff && mayDo(role.area)
  const turn = side === 'buyer' ? 0 : 1
  return (
    order.dispatch_status === 1 && order.order_confirmation_status === turn && (side === 'buyer' || serves)
  )
}

/**
 * Whether the buyer may send the goods back. The details know the invoice, and leave to the list what belongs to a
 * chain or gives points.
 */
const mayComeBack = ({ order, place, invoice }: Sight) =>
  !keepsGoods(order) &&
  order.is_money !== 1 &&
  !isApproved(invoice) &&
  orderAmounts(order).due > 0 &&
  !(place === 'details' && (order.chain_id || order.integral_id))

/** Goods can't go back once their invoice is approved. */
async function askReturn({ order }: Sight) {
  if (!mayBegin({ to: 'returnAsked' }, order)) return
  const isHere = stayingHere()
  const texts = { refused: '获取订单失败', failed: '获取订单出错' }
  const reply = await getOrderInvoice(order, { ...texts, loading: true })
  if (!reply.ok || !isHere()) return
  if (isApproved(reply.data.reinvoiceheader)) return toast('该订单已申请发票并审核通过，无法退货')
  open('/pages/shop/order/usergoodsreturn', { orderid: order.ID })
}

/** Every button of an order, for whoever it is there for. */
export const buttons = {
  pay: {
    text: '付款',
    isMain: true,
    when: isIn('unpaid'),
    press: ({ order }) => open('/pages/pay/payment/payment', { orderid: order.ID }),
  },
  cancel: { text: '取消订单', when: leadsTo('cancelled'), press: begin(operations.cancel) },
  pickUpAddress: {
    text: '取货地址',
    when: isIn('toPickUp'),
    press: ({ order }) =>
      dialog({ title: '取货地址', message: order.detailed_address ?? '', confirmText: '关闭', alert: true }),
  },
  askRefund: {
    text: '申请退款',
    when: sight =>
      leadsTo('refundAsked')(sight) && !sight.order.document_url && orderAmounts(sight.order).due > 0,
    press: begin(operations.askRefund),
  },
  receive: {
    text: '确认收货',
    isMain: true,
    when: sight => leadsTo('received')(sight) && !isService(sight),
    press: begin(operations.receive),
  },
  confirmService: {
    text: '确认服务完成',
    isMain: true,
    when: sight => isIn('shipped')(sight) && isService(sight) && isTheirTurn(sight),
    press: begin(operations.confirmService),
  },
  trace: {
    text: '查看物流',
    when: ({ order, place }) =>
      place === 'delivery'
        ? stateOf(order) === 'shipped'
        : tracedStates.includes(stateOf(order)!) && isParcel(order),
    isOff: order => !isParcel(order),
    press: ({ order, side, place }, desk) => {
      if (place === 'details' && side === 'shop' && !mayDo(role.orders)) toast('员工权限不足')
      else desk.traced = order
    },
  },
  askReturn: {
    text: { list: '申请退货', details: '申请退货', delivery: '申请售后' },
    when: sight => leadsTo('returnAsked')(sight) && mayComeBack(sight),
    press: askReturn,
  },
  download: {
    text: '下载',
    when: sight => Boolean(sight.order.document_url) && !isIn('unpaid', 'paid', 'cancelled')(sight),
    press: ({ order }) => openOutside(order.document_url),
  },
  rate: {
    text: '评价',
    isMain: true,
    when: sight => leadsTo('done')(sight) && sight.order.price > 0,
    press: ({ order }) => open('/pages/user/comment/publish', { orderid: order.ID, goodid: order.GoodsID }),
  },
  rateMore: {
    text: '追评',
    when: sight => isIn('done')(sight) && !sight.order.review && sight.order.price > 0,
    press: openRatings,
  },
  ratings: { text: '查看评价', when: isIn('done'), press: openRatings },
  progress: {
    text: { buyer: '查看进度', shop: '售后进度', supplier: '售后进度' },
    when: errands.progress,
    press: sight => openDetails(sight, 'progress'),
  },
  lookAtRefund: {
    text: '退款审核',
    isMain: true,
    when: errands.refund,
    press: sight => openDetails(sight, 'refund'),
  },
  ship: {
    text: '发货',
    isMain: true,
    when: sight =>
      leadsTo('shipped')(sight) && (!isService(sight) || (sight.side === 'shop' && sight.place === 'list')),
    press: sight => {
      if (!mayBegin({ to: 'shipped' }, sight.order)) return
      if (isService(sight)) openDetails(sight, 'dispatch')
      else open('/pages/shop/order/delivergoods', { orderid: sight.order.ID })
    },
  },
  handOver: { text: '自提出库', isMain: true, when: leadsTo('done'), press: begin(operations.handOver) },
  takeBack: {
    text: '退货物品收货',
    isMain: true,
    when: sight => isIn('returning')(sight) && leadsTo('refunding')(sight),
    press: begin(operations.takeBack),
  },
  dispatch: {
    text: '派单',
    isMain: true,
    when: sight =>
      leadsTo('shipped')(sight) &&
      isService(sight) &&
      sight.order.dispatch_status === 0 &&
      mayDo(role.orders),
    press: ({ order }, desk) => void (desk.dispatched = order),
  },
  invoice: {
    text: '下载发票',
    when: ({ invoice, ...sight }) =>
      isIn('received', 'done')(sight) &&
      isApproved(invoice) &&
      invoice!.invoice_id > 0 &&
      invoice!.status === 2,
    press: ({ invoice }) => openInvoice(invoice!),
  },
  issueInvoice: {
    text: '上传发票',
    isMain: true,
    when: ({ order, invoice }) => mayHaveInvoice(order) && mayIssue(invoice),
    press: ({ order, invoice }, desk) => desk.begin(issueInvoice(invoice!), order),
  },
} satisfies Record<string, OrderButton>

type ButtonName = keyof typeof buttons

/** What each side is offered at each place, in this order. */
const offered: Record<Side, Partial<Record<Place, ButtonName[]>>> = {
  buyer: {
    list: [
      'cancel',
      'pickUpAddress',
      'askRefund',
      'pay',
      'confirmService',
      'receive',
      'trace',
      'askReturn',
      'download',
      'rate',
      'rateMore',
      'progress',
    ],
    details: [
      'pay',
      'askRefund',
      'receive',
      'confirmService',
      'rate',
      'rateMore',
      'askReturn',
      'download',
      'cancel',
      'trace',
      'invoice',
    ],
    delivery: ['trace', 'receive', 'rate', 'askReturn'],
  },
  shop: {
    list: [
      'handOver',
      'cancel',
      'ship',
      'download',
      'confirmService',
      'trace',
      'lookAtRefund',
      'ratings',
      'progress',
    ],
    details: ['confirmService', 'ship', 'download', 'ratings', 'cancel', 'trace', 'invoice', 'issueInvoice'],
    delivery: ['trace'],
  },
  supplier: {
    list: ['cancel', 'ship', 'trace', 'lookAtRefund', 'ratings', 'progress'],
    details: ['ship', 'download', 'ratings', 'cancel', 'trace', 'invoice'],
  },
}

/** Buttons of the details page that are there in every `mode`. */
const always: Record<Side, ButtonName[]> = {
  buyer: [],
  shop: ['takeBack', 'dispatch'],
  supplier: ['takeBack'],
}

export function buttonsFor(sight: Sight): OrderButton[] {
  const names = sight.mode ? [] : (offered[sight.side][sight.place] ?? [])
  const all = sight.place === 'details' ? [...names, ...always[sight.side]] : names
  return all.map(name => buttons[name]).filter(({ when }) => when(sight))
}

export const buttonText = ({ text }: OrderButton, { place, side }: Sight) =>
  typeof text === 'string' ? text : (text[place] ?? text[side])
