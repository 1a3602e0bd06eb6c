/*
 * Describes the blocks of an order's details as data: titles, texts and conditions are functions
 * of one `OrderView`. A caller asks a block's `when` first and then passes the block to
 * `readBlock`, which does not ask it again. `readBlock` drops the rows whose own `when` fails and
 * turns the others into plain strings. Parts that are found later, such as `served` and `invoice`,
 * are undefined until known and null when known to be missing, and the blocks tell these two
 * apart.
 */
import { hasHappened, timeText } from '@/common/dates'
import { yuan } from '@/common/money'
import { genders } from '@/common/roles'
import { pictures } from '@/common/text'
import type { Fact } from '../facts'
import { courierName } from '../parcel/couriers'
import {
  byCourier,
  confirmationStates,
  deliverMethods,
  dispatchStates,
  hasStatusFrom,
  invoiceAudits,
  invoiceHeads,
  invoiceStates,
  invoiceTypes,
  isIn,
  type OrderRecord,
  type OrderState,
  shippers,
  stateName,
  stateOf,
} from '../records'
import { orderAmounts, reduction } from '../summary'
import { hoursLeft, hoursLeftText, isShipTimeShort, shipDeadline } from '../times'
import type { OrderView } from './view'

interface Row extends Pick<Fact, 'canCopy' | 'isMain' | 'isMinor'> {
  name: string | ((view: OrderView) => string)
  /**
   * Undefined is allowed, so a lookup in a table of names may miss; `readBlock` makes it an empty
   * string, while a 0 stays "0".
   */
  text: (view: OrderView) => string | number | undefined
  /** Always, unless it says otherwise. */
  when?: (view: OrderView) => boolean
  isUrgent?: (view: OrderView) => boolean
}

interface Block {
  title: string | ((view: OrderView) => string)
  /**
   * Has to be asked before `readBlock`, since some rows assert with `!` what only this has
   * checked.
   */
  when: (view: OrderView) => boolean
  rows: Row[]
  /** Text for a block that has nothing to show; blocks without it always have rows. */
  empty?: { text: string; when: (view: OrderView) => boolean }
  pictures?: (view: OrderView) => string[]
}

const time = (at?: string | Date) => (at ? timeText(at) : '')
/**
 * `time` prints whatever is not empty, so fields that may hold an unset time go through
 * `hasHappened` first and come out blank.
 */
const happened = (at?: string) => (hasHappened(at) ? time(at) : '')
/**
 * Takes cents: 2100 reads ￥21.00.
 */
const money = (cents: number) => `￥${yuan(cents)}`
/**
 * Goes by truthiness, so ids work as flags: a `chain_id` of 3 says 是, 0 or undefined says 否.
 * `isAside` counts 否 among the texts that say nothing.
 */
const yes = (flag: unknown) => (flag ? '是' : '否')

/**
 * Takes a state and returns a predicate, so that it can stand directly as a `when`.
 */
const from =
  (state: OrderState) =>
  ({ order }: OrderView) =>
    hasStatusFrom(order, state)
const isService = ({ order }: OrderView) => order.is_serve === 1
const isParcel = (view: OrderView) => from('shipped')(view) && view.order.deliver_method === byCourier
/**
 * Keeps the shipping deadline and its countdown from buyers, and shows them to sellers only while
 * the order is paid.
 */
const waitsForSeller = (view: OrderView) => view.side !== 'buyer' && isIn('paid')(view)

const orderRows: Row[] = [
  { name: '商品金额', text: ({ order }) => money(orderAmounts(order).goods) },
  { name: '优惠券', text: ({ order }) => reduction(orderAmounts(order).coupon) },
  { name: '积分抵扣', text: ({ order }) => reduction(orderAmounts(order).points) },
  {
    name: '红包',
    text: ({ order }) => reduction(orderAmounts(order).redPacket),
    // Left out altogether at zero, unlike the coupon and the points, which have no `when` and stay
    // listed.
    when: ({ order }) => orderAmounts(order).redPacket > 0,
  },
  { name: '运费', text: ({ order }) => money(order.freight ?? 0) },
  { name: '总金额', text: ({ order }) => money(orderAmounts(order).due), isMain: true },
  { name: '订单编号', text: ({ order }) => order.order_id, canCopy: true },
  { name: '订单状态', text: ({ order, side }) => stateName(order, side), isMinor: true },
  { name: '是否为快速交易', text: ({ order }) => yes(order.is_fast) },
  { name: '是否为服务', text: view => yes(isService(view)) },
  { name: '服务订单派单状态', text: ({ order }) => dispatchStates[order.dispatch_status], when: isService },
  {
    name: '服务订单确认状态',
    text: ({ order }) => confirmationStates[order.order_confirmation_status],
    when: isService,
  },
  { name: '是否为链商品', text: ({ order }) => yes(order.chain_id) },
  { name: '是否为积分商品', text: ({ order }) => yes(order.integral_id) },
  {
    name: '是否为区域服务',
    text: ({ order }) => yes(order.is_serve),
    when: ({ side }) => side !== 'supplier',
  },
  { name: '是否已分账', text: ({ order }) => yes(order.is_money), when: from('received') },
  {
    name: '是否为系统自动确认收货',
    text: ({ order }) => yes(order.is_auto_receive),
    when: from('received'),
  },
  {
    name: '退款原因',
    text: ({ order }) => order.refundDesc,
    when: isIn('refunding', 'refunded', 'refundAsked', 'refundRefused', 'refundFailed', 'refundClosed'),
  },
  {
    name: '退款未通过申请原因',
    text: ({ order }) => order.return_change_fail_reason,
    when: isIn('refundRefused'),
  },
  { name: '退款完成时间', text: ({ order }) => happened(order.refundTime), when: isIn('refunded') },
  { name: '创建时间', text: ({ order }) => time(order.CreatedAt) },
  { name: '付款时间', text: ({ order }) => time(order.paidTime), when: view => !isIn('unpaid')(view) },
  { name: '更新时间', text: ({ order }) => time(order.UpdatedAt), isMinor: true },
  { name: '发货方式', text: ({ order }) => deliverMethods[order.deliver_method], when: from('shipped') },
  { name: '发货时间', text: ({ order }) => happened(order.deliver_time), when: from('shipped') },
  { name: '物流公司', text: ({ order }) => courierName(order.deliver_company), when: isParcel },
  { name: '物流单号', text: ({ order }) => order.deliver_express_numbers, when: isParcel, canCopy: true },
  { name: '收货时间', text: ({ order }) => happened(order.receive_time), when: from('received') },
  { name: '售后服务', text: ({ promise }) => promise },
  {
    name: '商品备注(商家可见)',
    text: ({ order }) => order.sellerNote,
    // A supplier doesn't get to read this note either, only the shop.
    when: ({ side }) => side === 'shop',
  },
  { name: '买家备注', text: ({ order }) => order.buyer_comments },
  { name: '保证发货时间', text: ({ order }) => time(shipDeadline(order)), when: waitsForSeller },
  {
    name: '距保证发货时间',
    text: ({ order, now }) => hoursLeftText(hoursLeft(order, now)),
    when: waitsForSeller,
    // Goes by the same `hoursLeft` as the text above, so the mark and the words rest on one
    // number.
    isUrgent: ({ order, now }) => isShipTimeShort(hoursLeft(order, now)),
  },
]

/**
 * Either index being 1 is enough to bring in the five rows from the tax number to the bank
 * account.
 */
const forCompany = ({ invoice }: OrderView) => invoice?.head_index === 1 || invoice?.type_index === 1

/**
 * Refund states belong here because a return ends in a refund. A refund without a return has the
 * same states, so `isAfterSale` has to tell them apart by the return time.
 */
const returns: OrderState[] = ['returnAsked', 'returning', 'returnRefused', 'refunding', 'refunded']
const exchanges: OrderState[] = ['exchangeAsked', 'exchanging', 'exchanged', 'exchangeRefused']
/**
 * An unknown state is simply not in the list, so the `!` does no harm; `kind` then falls back to
 * 换, as it does for each state outside `returns`.
 */
const isReturn = ({ order }: OrderView) => returns.includes(stateOf(order)!)
/** "退" for a return, "换" for an exchange. */
const kind = (view: OrderView) => (isReturn(view) ? '退' : '换')

/** A refund shows what was sent back, if anything was. */
const isAfterSale = ({ order }: { order: OrderRecord }) => {
  // For example, `refunding` with an unset `return_change_time` hides the block, and with a real
  // time shows it as 退货信息.
  const state = stateOf(order)!
  return state === 'refunding' || state === 'refunded'
    ? hasHappened(order.return_change_time)
    : [...returns, ...exchanges].includes(state)
}

export const blocks: Record<'order' | 'shipper' | 'served' | 'invoice' | 'afterSale', Block> = {
  order: { title: '订单信息', when: () => true, rows: orderRows },
  shipper: {
    title: '发货用户',
    // Both the type and the id must be set; this also backs the `deliver_user_type!` in the first
    // row.
    when: view =>
      view.side !== 'buyer' &&
      from('shipped')(view) &&
      Boolean(view.order.deliver_user_type && view.order.deliver_user_id),
    rows: [
      { name: '用户类型', text: ({ order }) => shippers[order.deliver_user_type!] },
      { name: '用户名称', text: ({ shipper }) => shipper },
    ],
  },
  served: {
    title: '分派服务人员',
    // Undefined hides the block, as the answer hasn't come or the reading failed. Null lets it
    // show with its `empty` text.
    when: view => isService(view) && from('shipped')(view) && view.served !== undefined,
    empty: { text: '无', when: ({ served }) => !served },
    rows: [
      { name: '姓名', text: ({ served }) => served!.name },
      { name: '性别', text: ({ served }) => genders[served!.sex] },
      { name: '电话', text: ({ served }) => served!.phone_number },
      { name: '备注', text: ({ served }) => served!.reason },
    ],
  },
  invoice: {
    title: '发票信息',
    // Same distinction as for `served`; an invoice without an ID counts as none and gives the
    // `empty` text.
    when: view => from('received')(view) && view.invoice !== undefined,
    empty: { text: '暂无记录', when: ({ invoice }) => !invoice?.ID },
    rows: [
      { name: '发票类型', text: ({ invoice }) => invoiceTypes[invoice!.type_index] },
      { name: '抬头类型', text: ({ invoice }) => invoiceHeads[invoice!.head_index] },
      { name: '发票抬头', text: ({ invoice }) => invoice!.head },
      { name: '单位税号', text: ({ invoice }) => invoice!.taxi_d, when: forCompany },
      { name: '注册地址', text: ({ invoice }) => invoice!.address, when: forCompany },
      { name: '注册电话', text: ({ invoice }) => invoice!.phone, when: forCompany },
      { name: '开户银行', text: ({ invoice }) => invoice!.bank, when: forCompany },
      { name: '银行账号', text: ({ invoice }) => invoice!.bank_num, when: forCompany },
      { name: '发票审核状态', text: ({ invoice }) => invoiceAudits[invoice!.audit_status] },
      {
        name: '发票审核拒绝通过原因',
        text: ({ invoice }) => invoice!.reason,
        // The reason shows at an audit status of 2 and the issuing state below at 1, so at 0
        // neither row is there.
        when: ({ invoice }) => invoice!.audit_status === 2,
      },
      {
        name: '发票开出状态',
        text: ({ invoice }) => invoiceStates[invoice!.status],
        when: ({ invoice }) => invoice!.audit_status === 1,
      },
      { name: '发票总额', text: ({ invoice }) => money(invoice!.amount) },
      { name: '发票申请创建时间', text: ({ invoice }) => time(invoice!.CreatedAt) },
      { name: '发票申请更新时间', text: ({ invoice }) => time(invoice!.UpdatedAt), isMinor: true },
    ],
  },
  afterSale: {
    title: view => `${kind(view)}货信息`,
    when: isAfterSale,
    // The inner `pictures` is the imported function, not this property.
    pictures: ({ order }) => pictures(order.describe_imgs),
    rows: [
      { name: view => `${kind(view)}货原因`, text: ({ order }) => order.return_change_reason },
      { name: view => `${kind(view)}货描述`, text: ({ order }) => order.return_change_describe },
      { name: '退款金额', text: ({ order }) => money(orderAmounts(order).due), when: isReturn },
      { name: '申请时间', text: ({ order }) => happened(order.return_change_time) },
      {
        name: view => `${kind(view)}货申请状态`,
        // The `when` below lets in three states, so whatever is not `exchangeRefused` has been
        // granted. Adding `returnRefused` there without a change here would make it read 已通过.
        text: view => (isIn('exchangeRefused')(view) ? '未通过' : '已通过'),
        when: isIn('returning', 'exchanging', 'exchangeRefused'),
      },
      {
        name: view => `${kind(view)}货快递单号`,
        text: ({ order }) => order.return_change_numbers,
        // The number is checked too, so that the row is missing rather than blank until the goods
        // are sent.
        when: view => isIn('returning', 'exchanging')(view) && Boolean(view.order.return_change_numbers),
      },
      {
        name: view => `${kind(view)}货未通过申请原因`,
        text: ({ order }) => order.return_change_fail_reason,
        when: view =>
          isIn('returnRefused', 'exchangeRefused')(view) && Boolean(view.order.return_change_fail_reason),
      },
    ],
  },
}

/**
 * The cast is needed because `T` could itself be a function type, so `typeof` alone doesn't narrow
 * the value to one that takes a view.
 */
const read = <T>(value: T | ((view: OrderView) => T), view: OrderView) =>
  typeof value === 'function' ? (value as (view: OrderView) => T)(view) : value

/** A block as it stands for an order now. */
export function readBlock({ title, empty, rows, pictures }: Block, view: OrderView) {
  // Undefined for a block without `empty`, which counts as not empty. When it is true, no row
  // function runs at all, and that keeps `served!.name` from throwing on null. Below, `?? true`
  // keeps rows without a `when`, while a false from `when` stays false. The name for pictures is
  // made for each block, even where the list is empty.
  const isEmpty = empty?.when(view)
  return {
    title: read(title, view),
    empty: isEmpty ? empty!.text : undefined,
    rows: (isEmpty ? [] : rows.filter(({ when }) => when?.(view) ?? true)).map(row => ({
      ...row,
      name: read(row.name, view),
      text: String(row.text(view) ?? ''),
      isUrgent: row.isUrgent?.(view),
    })),
    pictures: { name: `${kind(view)}货上传图片`, list: pictures?.(view) ?? [] },
  }
}

/**
 * Texts only: the periods in them, such as 24 hours to pay, are not derived from any constant.
 * `headline` counts the day for payment on its own, so a change has to be made in both places.
 */
export const platformRules = [
  '超过24小时未付款的订单，系统会在到达付款期限后的第二天凌晨时自动取消该订单！',
  '当订单状态为已发货、发货方式是快递，且订单对应快递的物流状态确认为“签收”时，系统会在签收后的第二天将订单状态变更为“待评价”(已收货)！',
  '当订单状态为已发货、发货方式不是快递时，系统会在发货时间的7个24小时后的凌晨将订单状态变更为“待评价”(已收货)！',
  '在买家确认收货的7个24小时后无法进行退货和退款操作！',
  '交易时间超过一年的订单不能申请退货和退款！积分商品无法退货！当订单的商品售后服务为“无支持退货”、订单分账状态为已分账、订单发票申请审核通过时不可退货。',
  '快速交易的订单在支付后订单状态变更为“已完成”，无法退货和退款。',
  '当订单为区域服务时，需商家指定服务人员后才能发货。发货后，由买家先点击“确认服务完成”，然后再由服务人员点击“确认服务完成”，两方都确认后该订单状态会变为“已收货”。建议用户根据实际服务完成情况点击“确认服务完成”。',
  '当订单为区域服务时，买家点击“确认服务完成”后，若服务人员不点击“确认服务完成”，系统会在最近更新时间的7个24小时后的凌晨将订单状态变更为“待评价”(已收货)！',
  '当商品完全使用积分购买时，将无法退货！',
  '如果商品有设置购买返积分，则会在确认收货的7个24小时后给与积分！',
]
