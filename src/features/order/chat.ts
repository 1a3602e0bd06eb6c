/*
 * Opens a chat about an order with its customer, its shop or the platform. The key in `other`
 * picks the party, and two guards can end the call before anything opens. The shop or platform is
 * also told which order is meant; a customer is not.
 */
import { asShop, type Party, publicSelf } from '@/common/messaging'
import { mayDo, role } from '@/common/roles'
import { buyer, currentUser } from '@/common/session'
import { requireSignIn } from '@/common/requireSignIn'
import { openChat } from '@/features/chat/openChat'
import { toast } from '@/runtime/feedback'
import { settings } from '@/store/settings'
import type { OrderRecord } from './records'

/** With whom an order can be talked about. */
const parties: Record<'customer' | 'shop' | 'platform', (order: OrderRecord) => Party> = {
  customer: order => ({ id: order.userID, type: buyer, org: order.user_shop_id ?? 0 }),
  shop: order => asShop(order.ShopID),
  platform: () => asShop(settings.sysShop),
}

export function openOrderChat(order: OrderRecord, other: keyof typeof parties) {
  if (!requireSignIn()) return
  // Only talking to the customer asks for the service role.
  if (other === 'customer' && !mayDo(role.service)) return toast('店员无客服权限')

  const about = { from: 'order', goodid: order.GoodsID, orderindex: order.ID, order_id: order.order_id }
  // The `!` leans on the sign-in guard above, which has to stay first.
  openChat(publicSelf(currentUser()!), parties[other](order), {
    shopid: other === 'platform' ? settings.sysShop : order.ShopID,
    ...(other !== 'customer' && about),
  })
}
