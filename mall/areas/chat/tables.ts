import type { UserType } from '../../../src/common/session'
import type { Row, TableOf } from '../../store'

/** Room types are those of `features/chat/roomId`. */
export interface Room {
  channel: string
  channel_type: number
}

/** What somebody has said in a room, as the phone sends it; the mall itself names the speaker. */
export interface Message extends Row, Room {
  /** As whom everybody sees the speaker: in customer service, staff are their shop. */
  from_account: number
  from_type: UserType
  from_organize: number
  actual_from_account: number
  actual_from_type: UserType
  actual_from_organize: number
  /** 1 text, 2 picture, 3 file, 4 video, 5 voice, 6 goods. */
  biz_type: number
  payload: string
  /** Unix seconds by the speaker's phone; the order of messages is that of their ids. */
  timestamp: number
  /** By the mall's own clock; seeded ones have none. */
  CreatedAt?: string
}

/** A room as one side has it in its list. */
export interface Conversation extends Row, Room {
  /** The party that it belongs to, as `partyText` writes it; a shop's staff share the shop's. */
  side: string
  /** The last message that this side has read; what others said after it is unread. */
  read: number
  /** Unix seconds of the last visit. */
  entered: number
  left: number
}

/** The item of a shop that a customer has looked at last. */
interface Consult extends Row {
  shop_id: number
  user_id: number
  user_type: number
  product_id: number
  /** Unix seconds. */
  lately_time: number
}

/** Who a service notice is for; a shop's has the staff role that looks after it. */
export interface Addressee {
  userType: UserType
  userId: number
  role?: number
}

/** What has happened to an order, for one of its sides. */
export interface ServiceNotice extends Row, Addressee {
  m_type: 3
  /** 1 trade, 2 logistics, 3 invoice, 5 area service. */
  m_sub_type: number
  title: string
  /** An `OrderNotice` as JSON text. */
  payload: string
  /** Unix seconds. */
  timestamp: number
}

/** What the messaging service calls somebody. */
interface Profile extends Row {
  user_type: UserType
  uid: number
  name: string
}

export const chatTables = (tableOf: TableOf) => ({
  messages: tableOf<Message>(),
  consults: tableOf<Consult>(),
  conversations: tableOf<Conversation>(),
  serviceNotices: tableOf<ServiceNotice>(),
  profiles: tableOf<Profile>(),
})
