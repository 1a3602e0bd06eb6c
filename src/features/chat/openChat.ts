import type { Parameters } from '@/runtime/address'
import { open } from '@/runtime/page'
import { assembleRoomId, customerService } from './roomId'

/** Who speaks; staff name the shop that they work for as their organisation. */
export type Party = [id: number, type: number, organisation: number]

/** Opens the customer-service chat of two parties who may have one; `subject` is what it is about. */
export function openChat(self: Party, other: Party, shopid: number, subject?: Parameters) {
  const roomid = assembleRoomId(customerService, ...self, ...other)
  if (!roomid) return
  open('/pages/msg/chat/chat', {
    roomid,
    roomtype: customerService,
    ocuid: other.join('-'),
    shopid,
    ...subject,
  })
}
