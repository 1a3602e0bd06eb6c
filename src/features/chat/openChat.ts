import type { Party } from '@/common/messaging'
import { buyer, owner } from '@/common/session'
import type { Parameters } from '@/runtime/address'
import { open } from '@/runtime/page'
import { assembleRoomId, customerService, oneToOne, partyText } from './roomId'

/** Between a customer and a shop it is customer service, between people of one kind just a chat. */
export const roomTypeOf = (self: Party, other: Party) =>
  [self, other].some(({ type }) => type === buyer) && [self, other].some(({ type }) => type === owner)
    ? customerService
    : oneToOne

/** Opens the chat of two parties who may have one; `subject` is what it is about, or where they come from. */
export function openChat(self: Party, other: Party, subject: Parameters, type = customerService) {
  const roomid = assembleRoomId(type, self.id, self.type, self.org, other.id, other.type, other.org)
  if (!roomid) return
  open('/pages/msg/chat/chat', { roomid, roomtype: type, ocuid: partyText(other), ...subject })
}
