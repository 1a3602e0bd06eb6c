/*
 * Asks the messaging service, for one room, whether the user may enter, what was said there and
 * which conversation of their list it is. The requests go out with `hideToast`, and failures come
 * back as values, so the caller decides what to show. The room's id and type go along through
 * `channelOf`, except where a conversation is looked up by a known id. That lookup falls back to
 * the list, and only an empty list leads to a new record.
 */
import { askMessages, inRoom, otherFields, ownFields, publicSelf, self, whoseChats } from '@/common/messaging'
import type { PageOf } from '@/common/usePagedList'
import type { Reply } from '@/common/request'
import type { User } from '@/common/session'
import { settings } from '@/store/settings'
import { customerService, partyText } from '../roomId'
import type { Room } from './entry'
import { pageSize } from './useHistory'

const { website } = settings
const quiet = { hideToast: true }
const channelOf = ({ id, type }: Room) => ({ website, channel: id, channelType: type })

/** Why a user is not in a room; only one that is `closed` to them is no use to try again. */
export interface Barrier {
  why: 'closed' | 'refused' | 'failed' | 'expired'
  text: string
}

/** Answers why the user may not enter; nothing when they may. */
export async function barrierOf(room: Room, user: User): Promise<Barrier | undefined> {
  const reply = await askMessages<boolean | { result?: boolean; msg?: string }>('checkUserIsAllowEntry', {
    data: {
      ...channelOf(room),
      ...whoseChats(user),
      ...(room.type === customerService && { flag: room.side }),
    },
    ...quiet,
  })
  if (!reply.ok) {
    const { why, msg } = reply
    return { why, text: why === 'failed' ? '查询是否可进入出错' : msg || '查询是否可进入失败' }
  }
  const { data } = reply
  // The service may answer with a bare boolean, which is wrapped here so that both shapes are read
  // alike. Anything without a true `result` counts as closed.
  const answer = typeof data === 'object' ? data : { result: data }
  return answer.result ? undefined : { why: 'closed', text: answer.msg || '查询是否可进入失败' }
}

/**
 * Takes the room first and the page later, so the inner function fits as the `load` of
 * `useHistory`. Pages count from 1, and `rows` must stay the same `pageSize` by which the history
 * tells a short, last page.
 */
export const getMessages = (room: Room) => (page: number) =>
  askMessages<PageOf<Record<string, unknown>>>('getChatMsgList', {
    data: { ...channelOf(room), timestamp: 2, paging: 1, page, rows: pageSize },
    ...quiet,
  })

interface Conversation {
  ID: number
}

/** All staff of a shop share its conversations with customers. */
function createConversation(room: Room, user: User) {
  const isService = room.type === customerService
  const own = inRoom(isService ? publicSelf(user) : self(user))
  const other = room.other && inRoom(room.other)
  const sides = [partyText(own), other ? partyText(other) : '']
  // The user's own text comes first until here. On side 2 the pair is turned round, so `buyerUser`
  // gets the other party and `sellerUser` the user.
  if (room.side === 2) sides.reverse()
  return askMessages<Partial<Conversation>>('addChatSessionNoMsg', {
    method: 'POST',
    data: {
      ...channelOf(room),
      ...ownFields(own),
      ...(other && otherFields(other)),
      type: 1,
      subType: 1,
      ...(isService && { buyerUser: sides[0], sellerUser: sides[1] }),
    },
    refused: '会话记录插入失败',
    failed: '会话记录插入出错',
    ...quiet,
  })
}

const lookUp = { retry: true, refused: '会话记录获取失败', failed: '会话记录获取出错', ...quiet }

/** The room in the user's list: found by its id or by the room, or else made. */
export async function conversationOf(
  known: number,
  room: Room,
  user: User,
): Promise<Reply<{ id: number; isNew?: boolean }>> {
  if (known) {
    const data = { website, id: known }
    const found = await askMessages<Partial<Conversation>>('getConversationById', { data, ...lookUp })
    // A lookup that fails or brings no ID is no end: the search goes on by the room.
    if (found.ok && found.data.ID) return { ok: true, data: { id: found.data.ID } }
  }
  const listed = await askMessages<PageOf<Conversation>>('getChatSessionList', {
    data: { ...channelOf(room), ...whoseChats(user, 'first'), noPaging: 1 },
    ...lookUp,
  })
  // A failed listing must not pass for an empty one, or a room that is already listed would get a
  // second conversation.
  if (!listed.ok) return listed
  const id = listed.data.list?.[0]?.ID
  if (id) return { ok: true, data: { id } }
  const made = await createConversation(room, user)
  // Without an ID in the answer the id is 0, which `conversationOf` takes as not known when it
  // gets it back.
  return made.ok ? { ok: true, data: { id: made.data.ID ?? 0, isNew: true } } : made
}
