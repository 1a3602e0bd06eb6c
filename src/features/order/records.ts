import type { UserType } from '@/common/session'

/** An order as the main server sends it. Money is in cents; a time that was never set is `unsetTime`. */
export interface OrderRecord {
  ID: number
  /** The number that users see; payments and refunds carry it too. */
  order_id: string
  CreatedAt: string
  UpdatedAt: string
  /** See `orderStatus`. */
  status: number
  /** See `tradeStates`. */
  pay_status: string

  /** The buyer. */
  userID: number
  nickname?: string
  /** The shop that the buyer belongs to. */
  user_shop_id?: number
  ShopID: number
  shopName?: string
  shopAvatar?: string
  /** The user who supplies the goods; 0 when the shop does. */
  supplier_id: number

  GoodsID: number
  GoodsName: string
  /** Addresses joined by commas. */
  GoodsBannerImgs?: string
  SkuID: number
  /** Two parts with a comma; `skuText` shows it. */
  SkuName: string
  sku_thumb?: string
  /** A value of the dictionary "serves"; "0" takes nothing back. */
  GoodsService: string
  /** Goods that are a document. */
  document_url: string
  sellerNote?: string
  buyer_comments: string

  /** Of one piece. */
  price: number
  /** Number of pieces. */
  total: number
  freight: number
  coupon_id?: number
  denomination?: number
  /** 2 is an expanding coupon, worth its `expanded_amount`. */
  use_type?: number
  expanded_amount?: number
  /** Points spent; one pays a cent. */
  integral_number?: number
  /** Of the shop's points for these goods, whether its buyer spends or only earns some. */
  integral_id?: number
  /** Seconds of video before the points of a day. */
  watch_time?: number
  red?: number
  red_number?: number
  /** What the buyer was charged. */
  totalFee: number
  refund_amount?: number

  /** Two names of one time: when it was paid. */
  paidTime: string
  paid_time: string
  /** Hours within which the shop promises to ship. */
  latest_time?: number
  receive_time: string
  is_auto_receive?: boolean
  refundDesc?: string
  refundTime: string

  address_id: number
  realName: string
  mobile: string
  address: string
  address_process_id?: number
  /** See `deliverMethods`. */
  deliver_method: number
  deliver_time: string
  /** Code of the courier. */
  deliver_company?: string
  deliver_express_numbers?: string
  deliver_extra?: string
  deliver_user_id?: number
  /** See `shippers`. */
  deliver_user_type?: UserType
  /** 1 is picked up by the buyer. */
  way?: number
  /** What the buyer shows to pick it up. */
  code?: string | number
  /** The server keeps the code from the shop, and checks the one that is typed itself. */
  is_code_hidden?: boolean
  /** Where to pick it up. */
  detailed_address?: string

  /** 1 is a service at the buyer's place. */
  is_serve: number
  /** The staff member who serves; 0 for nobody yet. */
  dispatch_id: number
  /** See `dispatchStates`. */
  dispatch_status: number
  /** See `confirmationStates`. */
  order_confirmation_status: number

  /** Of a return or an exchange. */
  return_change_reason?: string
  return_change_describe?: string
  /** Addresses joined by commas. */
  describe_imgs?: string
  return_change_time: string
  /** Waybill of the goods on their way back. */
  return_change_numbers?: string
  /** Why the shop has refused a return, an exchange or a refund. */
  return_change_fail_reason?: string

  invoice_process_id?: number
  invoice_status?: number
  invoice_audit_status?: number
  /** Done as soon as it is paid; nothing is taken back. */
  is_fast?: boolean | number
  /** 1 when the shop has its money. */
  is_money?: number
  chain_id?: number
  chain_key_id?: number
  share_user_id?: number
  is_first?: boolean
  /** The buyer has added to their rating. */
  review?: boolean
  /** Ordered and paid in the mini-program. */
  is_x?: boolean
  /** Of such an order: WeChat's number of its payment, and who has paid. */
  transactionID?: string
  wx_openid?: string
}

/** Who looks at an order. */
export type Side = 'buyer' | 'shop' | 'supplier'

/** The states of an order; a state's code is its place. `details` is what the details page says instead. */
const states = [
  { name: 'unpaid', buyer: '等待付款', shop: '等待用户付款' },
  { name: 'paid', buyer: '等待商家发货', shop: '等待发货' },
  { name: 'shipped', buyer: '商家已发货', shop: '已发货' },
  { name: 'received', buyer: '等待评价', shop: '等待用户评价' },
  { name: 'returnAsked', buyer: '退货审核中' },
  { name: 'returning', buyer: '退货处理中' },
  { name: 'refunding', buyer: '退款中' },
  { name: 'refunded', buyer: '已退款' },
  { name: 'cancelled', buyer: '订单已取消' },
  { name: 'done', buyer: '订单已完成' },
  { name: 'exchangeAsked', buyer: '换货审核中' },
  { name: 'exchanging', buyer: '换货处理中' },
  { name: 'exchanged', buyer: '换货已完成' },
  { name: 'returnRefused', buyer: '退货申请未通过' },
  { name: 'exchangeRefused', buyer: '换货申请未通过' },
  { name: 'refundAsked', buyer: '退款审核中' },
  { name: 'refundRefused', buyer: '退款申请未通过' },
  { name: 'refundFailed', buyer: '退款异常' },
  { name: 'refundClosed', buyer: '退款关闭', details: '付款异常' },
  { name: 'paying', buyer: '支付中', details: '' },
  { name: 'paymentFailed', buyer: '支付异常', details: '' },
  { name: 'paymentClosed', buyer: '支付关闭', details: '' },
  { name: 'toPickUp', buyer: '待自提', shop: '待取货', supplier: '', details: '' },
] as const

export type OrderState = (typeof states)[number]['name']
type StateTexts = { buyer: string; shop?: string; supplier?: string; details?: string }

/** The code of each state: `orderStatus.paid` is 1. */
export const orderStatus = Object.fromEntries(states.map(({ name }, code) => [name, code])) as Record<
  OrderState,
  number
>

export const stateOf = (order: { status: number }): OrderState | undefined => states[order.status]?.name

/** Tells of what is seen of an order whether that is in one of these states. */
export const isIn =
  (...wanted: OrderState[]) =>
  ({ order }: { order: { status: number } }) =>
    wanted.includes(stateOf(order)!)

/**
 * Whether an order's status is this state's number or a higher one; a cancelled order's counts for nothing. The numbers
 * are no timeline: an order whose refund is asked for has a higher one than `received`, and may never have been sent.
 */
export const hasStatusFrom = ({ status }: { status: number }, state: OrderState) =>
  status >= orderStatus[state] && status !== orderStatus.cancelled

/** How a state is called on a side's list of orders, or on its details page. */
export function statusText(status: number, side: Side, page: 'list' | 'details' = 'list'): string {
  const texts: StateTexts | undefined = states[status]
  if (!texts) return ''
  if (page === 'details' && texts.details !== undefined) return texts.details
  if (side === 'buyer') return texts.buyer
  return (side === 'supplier' ? texts.supplier : undefined) ?? texts.shop ?? texts.buyer
}

/** What an order's own page calls its state, also for a side without a word of its own. */
export const stateName = ({ status }: { status: number }, side: Side) =>
  statusText(status, side, 'details') || statusText(status, side) || statusText(status, 'buyer')

/** By `deliver_method`. */
export const deliverMethods = ['', '当面交易', '快递', '无需快递']
export const byCourier = 2

/** By `deliver_user_type`. */
export const shippers = ['', '供应商', '店铺', '员工']

/** By `dispatch_status`. */
export const dispatchStates = ['未派单', '已派单', '已完成', '其他']

/** By `order_confirmation_status`; the sellers' lists say "默认" for the first. */
export const confirmationStates = ['未确认', '客户确认', '派单人员确认', '同时确认']
export const confirmationListText = (status: number, side: Side) =>
  status || side === 'buyer' ? confirmationStates[status] : '默认'

/** By an invoice application's `audit_status`, and by its `status`. */
export const invoiceAudits = ['发票申请待审核', '发票申请通过', '发票申请拒绝', '发票申请撤回']
export const invoiceStates = ['未知', '未开', '已开']
/** By an invoice's `type_index` and `head_index`. */
export const invoiceTypes = ['普通', '增值税专用']
export const invoiceHeads = ['个人', '企业']

/** A payment's `trade_state`: the order's `pay_status` for it, and its texts; the payment page has some of its own. */
export const tradeStates: Record<string, { payStatus: string; text: string; payment?: string }> = {
  SUCCESS: { payStatus: '1', text: '支付成功' },
  REFUND: { payStatus: '2', text: '转入退款' },
  NOTPAY: { payStatus: '3', text: '未支付' },
  CLOSED: { payStatus: '4', text: '已关闭' },
  REVOKED: { payStatus: '5', text: '已撤销（付款码支付）' },
  USERPAYING: { payStatus: '6', text: '用户支付中（付款码支付）' },
  PAYERROR: { payStatus: '7', text: '支付失败(其他原因，如银行返回失败)', payment: '支付失败' },
  ACCEPT: { payStatus: '8', text: '已接收，等待扣款', payment: '' },
}

/** Whether nothing has been paid and nothing is being paid. */
export const isPayable = ({ status, pay_status }: Pick<OrderRecord, 'status' | 'pay_status'>) =>
  status === orderStatus.unpaid && ['', '0', '3', '5'].includes(pay_status ?? '')

export const tradeTypes: Record<string, string> = {
  JSAPI: '公众号支付',
  NATIVE: '扫码支付',
  APP: 'APP支付',
  MICROPAY: '付款码支付',
  MWEB: 'H5支付',
  FACEPAY: '刷脸支付',
}

export const refundStates: Record<string, string> = {
  PROCESSING: '退款处理中',
  SUCCESS: '退款成功',
  CLOSE: '退款关闭',
  ABNORMAL: '退款异常',
}

export const refundChannels: Record<string, string> = {
  ORIGINAL: '原路退款',
  BALANCE: '退回到余额',
  OTHER_BALANCE: '原账户异常退到其他余额账户',
  OTHER_BANKCARD: '原银行卡异常退到其他银行卡',
}

/** What the payment provider knows of a payment. */
export interface PaymentRecord {
  ID: number
  /** The order's number. */
  out_trade_no: string
  transaction_id: string
  trade_type: string
  trade_state: string
  trade_state_desc: string
  attach: string
  success_time: string
  /** Cents of this order, and what the payer paid for it. */
  total: number
  payer_total: number
}

export interface RefundRecord {
  ID: number
  out_trade_no: string
  transaction_id: string
  out_refund_no: string
  refund_id: string
  channel: string
  user_received_account: string
  create_time: string
  success_time: string
  status: string
  amount_refund: number
  amount_payer_refund: number
  amount_discount_refund: number
}
