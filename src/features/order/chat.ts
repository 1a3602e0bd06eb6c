import { mayDo, role } from '@/common/roles'
import { buyer, owner, signedIn } from '@/common/session'
import { requireSignIn } from '@/common/requireSignIn'
import { openChat, type Party } from '@/features/chat/openChat'
import { toast } from '@/runtime/feedback'
import { settings } from '@/store/settings'
import type { OrderRecord } from './records'

/** With whom an order can be talked about. */
const parties: Record<'customer' | 'shop' | 'platform', (order: OrderRecord) => Party> = {
  customer: order => [order.userID, buyer, order.user_shop_id ?? 0],
  shop: order => [order.ShopID, owner, 0],
  platform: () => [settings.sysShop, owner, 0],
}

export function openOrderChat(order: OrderRecord, other: keyof typeof parties) {
  if (!requireSignIn()) return
  const { uid, userType, shopID } = signedIn()!
  if (other === 'customer' && !mayDo(role.service)) return toast('店员无客服权限')

  const self: Party = userType === buyer ? [uid, buyer, 0] : [shopID, owner, 0]
  const subject = { from: 'order', goodid: order.GoodsID, orderindex: order.ID, order_id: order.order_id }
  const shop = other === 'platform' ? settings.sysShop : order.ShopID
  openChat(self, parties[other](order), shop, other === 'customer' ? {} : subject)
}
