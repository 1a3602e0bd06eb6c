import { askMessages, asShop, otherFields, ownFields } from '@/common/messaging'
import { buyer, staff } from '@/common/session'
import { settings } from '@/store/settings'
import type { Side } from './records'

export const noticeKinds = { trade: 1, logistics: 2, invoice: 3, service: 5 } as const

export interface NewNotice {
  subType: (typeof noticeKinds)[keyof typeof noticeKinds]
  /** An `OrderNotice` with what its event adds. */
  payload: object
}

/** Whose conversation it is. An order can be handed over whole; for a dispatch, with its new `dispatch_id`. */
interface Parties {
  ShopID: number
  userID: number
  dispatch_id?: number
}

const serviceNotice = noticeKinds.service
const directions: Record<Side, string> = { buyer: '1', shop: '2', supplier: '2' }

/**
 * A notice stands in the conversation of the order's shop and buyer, whoever acts: a supplier speaks as the shop.
 * One about a service stands in that of the buyer and the staff member who serves.
 */
export function conversation(acting: Side, subType: NewNotice['subType'], parties: Parties) {
  const { ShopID, userID, dispatch_id = 0 } = parties
  const withBuyer = otherFields({ id: userID, type: buyer, org: 0 })
  return subType === serviceNotice
    ? { ...ownFields({ id: dispatch_id, type: staff, org: ShopID }), direction: '', ...withBuyer }
    : { ...ownFields(asShop(ShopID)), direction: directions[acting], ...withBuyer }
}

/**
 * Tells the other side what has happened to an order, and answers how many notices have arrived.
 * The order has changed already: a lost notice undoes nothing.
 */
export async function sendOrderNotices(
  acting: Side,
  parties: Parties,
  notices: NewNotice[],
): Promise<number> {
  const replies = await Promise.all(
    notices.map(({ subType, payload }) =>
      askMessages('updateConversationByUserAndType', {
        method: 'POST',
        data: {
          website: settings.website,
          type: 3,
          subType,
          payload: JSON.stringify(payload),
          ...conversation(acting, subType, parties),
        },
        followUp: true,
        hideToast: true,
      }),
    ),
  )
  return replies.filter(({ ok }) => ok).length
}
