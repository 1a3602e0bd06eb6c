/*
 * Brings orders that are open to an invoice and applications already made into rows of a similar
 * shape, so that one list can show both. `goodsOf` first renames the goods' fields to those that
 * the order's records use.
 */
import { timeText } from '@/common/dates'
import { yuan } from '@/common/money'
import { invoiceStates, type OrderRecord, statusText } from '@/features/order/records'
import { isApproved, type OrderInvoice } from '@/features/order/orderInvoice'
import { invoiceKind } from './header'

/** How the lists of invoices name the goods of an order. */
interface Goods {
  goods_name: string
  sku_name: string
  sku_thumb?: string
  goods_banner_imgs?: string
}
type OpenOrder = OrderRecord & Goods
export type Application = OrderInvoice & Goods & { order_id: number; order_code: string; goods_total: number }

const goodsOf = ({ goods_name, sku_name, sku_thumb, goods_banner_imgs }: Goods) => ({
  GoodsName: goods_name,
  SkuName: sku_name,
  sku_thumb,
  GoodsBannerImgs: goods_banner_imgs,
})

/**
 * Indexed by `audit_status`, so the order matters: 0 is waiting, 1 approved, 2 refused, 3
 * withdrawn.
 */
const audits = ['待审核', '申请通过', '申请拒绝', '申请撤回']

/** An order that can have an invoice, as the list shows it. */
export function openOrderRow(row: OpenOrder) {
  // The renamed fields come last, so they win over fields of the same name in the row.
  const order: OrderRecord = { ...row, ...goodsOf(row) }
  return {
    ID: row.ID,
    number: row.order_id,
    state: statusText(row.status, 'buyer'),
    goods: order,
    order,
    application: undefined,
  }
}

/**
 * The invoice's own state is added only once the application is approved; a refused one reads
 * "申请拒绝" alone, as `filter(Boolean)` drops the false.
 */
export function applicationRow(row: Application) {
  return {
    ID: row.ID,
    number: row.order_code,
    state: [audits[row.audit_status], isApproved(row) && invoiceStates[row.status]]
      .filter(Boolean)
      .join(' · '),
    goods: { ...goodsOf(row), total: row.goods_total },
    notes: [
      `${invoiceKind(row)} 发票金额￥${yuan(row.amount)}`,
      `申请时间 ${timeText(row.CreatedAt)}`,
      `更新时间 ${timeText(row.UpdatedAt)}`,
      ...(row.reason ? [`拒绝原因 ${row.reason}`] : []),
    ],
    order: undefined,
    application: row,
  }
}

/**
 * Each kind sets the other's field to undefined, so testing `order` or `application` tells them
 * apart.
 */
export type InvoiceRow = ReturnType<typeof openOrderRow> | ReturnType<typeof applicationRow>
