/*
 * Fetches a user's service notices page by page, makes them readable and leads from a notice to
 * its order. A list of notices goes through `askFor` first, which requests the missing orders, and
 * `read` then fills in whatever summaries have come. Opening a notice doesn't rely on those
 * summaries: it fetches the order again, so that the side and the errand follow its present state.
 */
import { askMessages, inRoom, self, whoseChats } from '@/common/messaging'
import type { PageOf, Paging } from '@/common/usePagedList'
import type { User } from '@/common/session'
import { useSummaries } from '@/common/useSummaries'
import { toast } from '@/runtime/feedback'
import { stayingHere } from '@/runtime/stack'
import { type Errand, errands, openDetails } from './buttons'
import { getOrder } from './findOrders'
import { readNotice, type ServiceNotice } from './noticeTexts'
import type { OrderRecord } from './records'
import { noticeKinds } from './sendNotices'
import { sideOn } from './side'

export function getServiceNotices(user: User, m_sub_type: number, { page, pageSize }: Paging) {
  const { id, type, org } = inRoom(self(user))
  return askMessages<PageOf<ServiceNotice>>('getServiceNoticeList', {
    data: {
      ...whoseChats(user, 'all'),
      page,
      rows: pageSize,
      user_id: id,
      user_type: type,
      user_organize: org,
      m_type: 3,
      m_sub_type,
    },
    refused: '通知获取失败',
    failed: '通知获取出错',
  })
}

/** Reads notices, and fetches the orders of those that name only an id. */
export function useNotices() {
  const { summaries, askFor } = useSummaries(ID => getOrder(ID, undefined, { hideToast: true }))
  return {
    // A notice that carries its goods yields an empty list here, so no order is requested for it.
    askFor: (notices: ServiceNotice[]) =>
      askFor(
        notices.map(notice => readNotice(notice)).flatMap(({ goods, orderId }) => (goods ? [] : orderId)),
      ),
    read: (notice: ServiceNotice) => readNotice(notice, summaries.get(readNotice(notice).orderId)),
  }
}

/** What the reader of a notice can do about the order as it is now. */
function errandFor(order: OrderRecord, isShop: boolean, kind: number): Errand | undefined {
  // The order of these checks decides: a refund or progress comes before what the notice is about,
  // and is offered to both sides. The rest is for the shop alone.
  if (errands.refund({ order })) return 'refund'
  if (errands.progress({ order })) return 'progress'
  if (!isShop) return
  if (kind === noticeKinds.service && errands.dispatch({ order })) return 'dispatch'
  if (kind === noticeKinds.invoice && order.invoice_audit_status === 0) return 'invoice'
}

/** Opens the order of a notice on the side of whoever reads it. */
export async function openNoticedOrder({ m_sub_type, payload }: ServiceNotice) {
  const { orderId } = readNotice({ m_sub_type, payload })
  if (!orderId) return toast('该通知没有对应的订单')
  // Taken before the request, so that a reader who has moved on meanwhile isn't pulled into the
  // details.
  const isHere = stayingHere()
  const reply = await getOrder(orderId, undefined, { loading: true })
  if (!reply.ok || !isHere()) return
  const order = reply.data
  const side = order && sideOn(order)
  if (!side) return toast('订单不存在或您无权查看')
  openDetails({ order, side }, errandFor(order, side === 'shop', m_sub_type))
}
