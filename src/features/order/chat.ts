import { mayDo, role } from '@/common/roles'
import { buyer, owner, signedIn } from '@/common/session'
import { requireSignIn } from '@/features/account/requireSignIn'
import { assembleRoomId, customerService } from '@/features/chat/roomId'
import { toast } from '@/runtime/feedback'
import { open } from '@/runtime/page'
import { settings } from '@/store/settings'
import type { OrderRecord } from './records'

/** Id, kind and organisation. */
type Party = [number, number, number]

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
  const party = parties[other](order)
  const roomid = assembleRoomId(customerService, ...self, ...party)
  if (!roomid) return
  const subject = { from: 'order', goodid: order.GoodsID, orderindex: order.ID, order_id: order.order_id }
  open('/pages/msg/chat/chat', {
    roomid,
    roomtype: customerService,
    ocuid: party.join('-'),
    shopid: other === 'platform' ? settings.sysShop : order.ShopID,
    ...(other !== 'customer' && subject),
  })
}
