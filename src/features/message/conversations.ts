import { askMessages, whoseChats } from '@/common/messaging'
import type { PageOf, Paging } from '@/common/usePagedList'
import { mayDo, role } from '@/common/roles'
import { buyer, owner, staff, type User, type UserType } from '@/common/session'
import type { Entry } from '@/common/useDirectory'
import { kindNames, kinds } from '@/features/chat/room/frame'
import { chainGroup, customerService, oneToOne, partiesOf, partyText, speaker } from '@/features/chat/roomId'
import type { Tag } from '@/features/notice/tags'
import { toast } from '@/runtime/feedback'
import { open } from '@/runtime/page'
import { settings } from '@/store/settings'

/** A row of somebody's messages: a chat with its last words, or the newest service notice of a kind. */
export interface Conversation {
  ID: number
  /** 1 is a chat, 3 a service notice. */
  m_type: number
  m_sub_type: number
  channel: string
  channel_type: number
  /** Kind and content of the last message. */
  biz_type: number
  payload: string
  /** Unix seconds; 0 when nothing has been said yet. */
  timestamp: number
  unread_count: number
  other_user_id: number
  other_user_type: UserType
  other_user_organize: number
}

export const getConversations = (user: User, { page, pageSize }: Paging) =>
  askMessages<PageOf<Conversation>>('getConversationNewList', {
    data: { ...whoseChats(user, 'all'), page, rows: pageSize },
    refused: '未读记录获取失败',
    failed: '记录获取出错',
  })

/** The chain, its owner and their kind, which the id of a chain's group names. */
function chainOf({ channel }: Conversation) {
  const [, chain, ownerId, ownerType] = channel.split('_')
  return Number(chain) > 0 ? { id: Number(chain), owner: `${ownerId}_${ownerType}` } : undefined
}

/** Whose name and picture a chat goes by: of a shop's staff those of their shop. */
export function entryOf(chat: Conversation): Entry {
  const { channel_type, other_user_id: id, other_user_type: type, other_user_organize: org } = chat
  if (channel_type === chainGroup) return { type: 'chain', id: chainOf(chat)?.id ?? 0 }
  return channel_type === customerService ? speaker({ id, type, org }) : { type, id }
}

/** `known` is what the directory calls the other side. */
export function titleOf(chat: Conversation, known: string) {
  if (chat.channel_type !== chainGroup) return known
  const chain = chainOf(chat)
  return chain ? known && `${known}(${chain.owner})` : chat.channel
}

const parties: Record<number, Tag> = {
  [buyer]: { text: '普通用户', kind: 'primary' },
  [owner]: { text: '店铺', kind: 'warning' },
  [staff]: { text: '客服', kind: 'success' },
}

const isWithPlatform = ({ channel }: Conversation) =>
  partiesOf(channel)?.some(({ id, type }) => id === settings.sysShop && type === owner) ?? false

export function tagsOf(chat: Conversation): Tag[] {
  const { channel_type, other_user_type, other_user_id } = chat
  if (channel_type === chainGroup) return [{ text: chainOf(chat) ? '链群聊' : '群聊', kind: 'primary' }]
  const rooms: Record<number, string> = {
    [oneToOne]: '普通聊天',
    [customerService]: isWithPlatform(chat) ? '用户/平台聊天' : '买家/卖家聊天',
  }
  const isPlatform = other_user_type === owner && other_user_id === settings.sysShop
  return [
    { text: rooms[channel_type] ?? '聊天', kind: 'primary' },
    isPlatform ? { text: '官方客服', kind: 'error' } : (parties[other_user_type] ?? { text: '无' }),
  ]
}

export const lastWords = ({ biz_type, payload }: Conversation) =>
  biz_type === kinds.text ? payload : (kindNames[biz_type] ?? '')

export function openConversation(chat: Conversation, { userType }: User) {
  const isService = chat.channel_type === customerService && !isWithPlatform(chat)
  if (userType === staff && isService && !mayDo(role.service)) return toast('店员无客服权限')
  const { other_user_id: id, other_user_type: type, other_user_organize: org } = chat
  open('/pages/msg/chat/chat', {
    roomid: chat.channel,
    roomtype: chat.channel_type,
    ocuid: partyText({ id, type, org }),
    from: 'msglist',
    msgsid: chat.ID,
  })
}
