/*
 * Reads the stored payload of an order notice and turns it into the texts and coloured tags that a
 * notice list can show. `readNotice` parses the JSON, fills gaps from an order when one is given,
 * and picks the tag builder by `m_sub_type`. The builders share one parsed shape and answer an
 * empty list when what they need is missing. The category table uses the same kinds to give each
 * notice its name, icon and colour.
 */
import { asNumber, asText, fields, handlerGoodSkuNameDispaly, readJson } from '@/common/text'
import type { Tag, TagKind } from '@/features/notice/tags'
import { returnBaseNoticeFromOrder } from './notice'
import { traceStates } from './parcel/useTrace'
import {
  confirmationStates,
  dispatchStates,
  invoiceAudits,
  type OrderRecord,
  type OrderState,
  stateOf,
  statusText,
} from './records'
import { noticeKinds } from './sendNotices'

/** What has happened to an order, as the messaging service keeps it. */
export interface ServiceNotice {
  ID: number
  m_type: number
  m_sub_type: number
  /** An `OrderNotice` as JSON text; of a parcel it may hold its latest trace. */
  payload: string
  /** Unix seconds. */
  timestamp: number
}

const asNotice = fields({
  orderId: asNumber,
  orderStatus: asNumber,
  shopName: asText,
  GoodsName: asText,
  SkuName: asText,
  total: asNumber,
  message: asText,
  audit_status: asNumber,
  invoice_audit_status: asNumber,
  invoice_status: asNumber,
  dispatch_id: asNumber,
  dispatch_status: asNumber,
  order_confirmation_status: asNumber,
  LogisticCode: asText,
  State: asNumber,
  AcceptTime: asText,
  AcceptStation: asText,
  Remark: asText,
})
/**
 * `{}` counts as one too, as `readNotice` falls back to it, so whoever reads a field must expect
 * it to be missing.
 */
type Told = NonNullable<ReturnType<typeof asNotice>>

const { trade, logistics, invoice, service } = noticeKinds

export const noticeCategories = [
  { kind: trade, name: '交易通知', icon: 'orders-o', colour: '#ff8d1a' },
  { kind: logistics, name: '物流通知', icon: 'logistics', colour: '#b98a00' },
  { kind: invoice, name: '发票通知', icon: 'bill-o', colour: '#4c97f8' },
  { kind: service, name: '区域服务通知', icon: 'wap-home-o', colour: '#dc7e7d' },
]
export const categoryOf = (kind: number) => noticeCategories.find(one => one.kind === kind)

/**
 * A missing or unlisted state ends as 'primary', since `includes` finds no match for undefined.
 */
const kindOfState = (state?: OrderState): TagKind => {
  const is = (...states: OrderState[]) => states.includes(state!)
  if (is('cancelled', 'returnRefused', 'exchangeRefused', 'refundRefused', 'refundFailed', 'paymentFailed'))
    return 'error'
  return is('returnAsked', 'exchangeAsked', 'refundAsked') ? 'warning' : 'primary'
}

/** What the state of something is called, in the colour that goes with it. */
const tag = (texts: readonly string[], kinds: readonly TagKind[], state = NaN): Tag[] => {
  // The default NaN indexes nothing, so an absent or unlisted state gives no tag. A state beyond
  // the end of `kinds` still shows its text, in 'default'.
  const text = texts[state]
  return text ? [{ text, kind: kinds[state] ?? 'default' }] : []
}
const outcome = ['default', 'primary', 'success', 'error'] as const

const issued = 2
function invoiceTags({ invoice_audit_status, audit_status, invoice_status }: Told): Tag[] {
  // With `||` a 0 counts as not told: `invoice_audit_status` 0 and `audit_status` 2 give 2, which
  // is tagged 'error'.
  const audit = invoice_audit_status || audit_status || 0
  const tags = tag(invoiceAudits, ['primary', 'success', 'error', 'default'], audit)
  // Only audit 1 gets a second tag, on whether the invoice is issued.
  if (audit !== 1) return tags
  return [...tags, invoice_status === issued ? { text: '已开', kind: 'success' } : { text: '未开' }]
}

/**
 * Without a `dispatch_id` both states are left out, even if the payload holds them; an id of 0
 * still counts.
 */
const serviceTags = ({ dispatch_id, dispatch_status, order_confirmation_status }: Told): Tag[] =>
  dispatch_id === undefined
    ? []
    : [
        ...tag(dispatchStates, outcome, dispatch_status),
        ...tag(confirmationStates, outcome, order_confirmation_status),
      ]

function orderTags({ orderStatus }: Told): Tag[] {
  const text = orderStatus === undefined ? '' : statusText(orderStatus, 'buyer')
  return text ? [{ text, kind: kindOfState(stateOf({ status: orderStatus! })) }] : []
}

const traceText = ({ State }: Told) => (State ? (traceStates[State] ?? '') : '')

/**
 * What a notice tells of its order; some name the order alone, which has to be known then. One that can't be read
 * tells nothing, and holds up no other.
 */
export function readNotice(
  { m_sub_type, payload }: Pick<ServiceNotice, 'm_sub_type' | 'payload'>,
  order?: Partial<OrderRecord>,
) {
  const said = readJson(payload, asNotice, {})
  // A payload that names its goods stands alone. Otherwise the order lies underneath, and what the
  // payload says is spread last so that it wins.
  const told =
    said.GoodsName || !order
      ? said
      : { ...asNotice(returnBaseNoticeFromOrder(order as OrderRecord)), ...said }
  const { GoodsName, SkuName, total } = told
  const specification = handlerGoodSkuNameDispaly(SkuName)
  // Functions, so that only the builder for the notice's own kind runs; an unlisted kind ends as
  // no tags.
  const tags: Record<number, () => Tag[]> = {
    [trade]: () => orderTags(told),
    [logistics]: () => [
      ...orderTags(told),
      ...(told.LogisticCode && traceText(told) ? [{ text: traceText(told), kind: 'warning' as const }] : []),
    ],
    [invoice]: () => invoiceTags(told),
    [service]: () => serviceTags(told),
  }
  // "Tea", the specification "Red" and a total of 2 become "Tea （Red） *2"; without a goods name
  // the count is dropped as well.
  return {
    orderId: told.orderId ?? 0,
    shop: told.shopName ?? '',
    goods: [GoodsName, specification && `（${specification}）`, GoodsName && total && `*${total}`]
      .filter(Boolean)
      .join(' '),
    message: told.message ? `[${told.message}]` : '',
    trace: told.LogisticCode
      ? [traceText(told), told.AcceptTime, told.AcceptStation, told.Remark].filter(Boolean).join(' ')
      : '',
    tags: tags[m_sub_type]?.() ?? [],
  }
}
