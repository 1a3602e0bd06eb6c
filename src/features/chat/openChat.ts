import type { Party } from '@/common/messaging'
import type { Parameters } from '@/runtime/address'
import { open } from '@/runtime/page'
import { assembleRoomId, customerService } from './roomId'

const triple = ({ id, type, org }: Party) => [id, type, org] as const

/** Opens the customer-service chat of two parties who may have one; `subject` is what it is about. */
export function openChat(self: Party, other: Party, shopid: number, subject?: Parameters) {
  const roomid = assembleRoomId(customerService, ...triple(self), ...triple(other))
  if (!roomid) return
  open('/pages/msg/chat/chat', {
    roomid,
    roomtype: customerService,
    ocuid: triple(other).join('-'),
    shopid,
    ...subject,
  })
}
