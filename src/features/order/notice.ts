const sharedFields = [
  'GoodsID',
  'ShopID',
  'userID',
  'shopName',
  'shopAvatar',
  'freight',
  'price',
  'totalFee',
  'invoice_status',
  'invoice_audit_status',
  'pay_status',
  'denomination',
  'integral_number',
  'is_first',
  'is_serve',
  'deliver_method',
  'dispatch_id',
  'dispatch_status',
  'order_confirmation_status',
] as const

type SharedFields = { [field in (typeof sharedFields)[number]]?: unknown }

/** What a notice reads of an order. */
interface NoticedOrder extends SharedFields {
  ID: number
  status: number
  GoodsName?: string
  SkuName?: string
  /** Number of pieces. */
  total?: number
}

/** Shows an order event in the conversation of shop and buyer. */
export interface OrderNotice extends SharedFields {
  orderId: number
  orderStatus: number
  GoodsName: string
  SkuName: string
  total: number
  message: string
}

/** The notice of an order as it stands; the caller adds what its event changes. */
export function returnBaseNoticeFromOrder(order: NoticedOrder): OrderNotice
export function returnBaseNoticeFromOrder(order?: NoticedOrder): OrderNotice | Record<string, never>
export function returnBaseNoticeFromOrder(order?: NoticedOrder) {
  if (!order) return {}
  const known = sharedFields.filter(field => order[field] !== undefined && order[field] !== null)
  return {
    orderId: order.ID,
    orderStatus: order.status,
    GoodsName: order.GoodsName || '',
    SkuName: order.SkuName || '',
    total: order.total || 1,
    message: '',
    ...Object.fromEntries(known.map(field => [field, order[field]])),
  }
}
