import { askMessages, inRoom, otherFields, ownFields, publicSelf, self, whoseChats } from '@/common/messaging'
import type { PageOf } from '@/common/usePagedList'
import { staff, type User } from '@/common/session'
import { settings } from '@/store/settings'
import { customerService } from '../roomId'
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
  const answer = typeof data === 'object' ? data : { result: data }
  return answer.result ? undefined : { why: 'closed', text: answer.msg || '查询是否可进入失败' }
}

export const getMessages = (room: Room) => (page: number) =>
  askMessages<PageOf<Record<string, unknown>>>('getChatMsgList', {
    data: { ...channelOf(room), timestamp: 2, paging: 1, page, rows: pageSize },
    ...quiet,
  })

interface Conversation {
  ID: number
}

const triple = ({ userId, userType, userOrg }: ReturnType<typeof ownFields>) =>
  [userId, userType, userOrg].join('-')

/** All staff of a shop share its conversations with customers. */
function createConversation(room: Room, user: User) {
  const isService = room.type === customerService
  const own = ownFields(inRoom(isService ? publicSelf(user) : self(user)))
  const other = room.other && inRoom(room.other)
  const sides = [triple(own), other ? triple(ownFields(other)) : '']
  if (room.side === 2) sides.reverse()
  return askMessages<Conversation | null>('addChatSessionNoMsg', {
    method: 'POST',
    data: {
      ...channelOf(room),
      ...own,
      ...(other && otherFields(other)),
      type: 1,
      subType: 1,
      ...(isService && { buyerUser: sides[0], sellerUser: sides[1] }),
    },
    ...quiet,
  })
}

/** Tells when the user was there, in unix seconds. */
const report = (path: string, id: number, times: Record<string, number>) =>
  askMessages(path, { method: 'PUT', data: { website, id, ...times }, ...quiet })

/** The room in the user's list: found and entered, or made. Answers its id; 0 when that can't be learned now. */
export async function enterConversation(known: number, room: Room, user: User): Promise<number> {
  const flags = user.userType === staff ? 'first' : 'none'
  const found = known
    ? await askMessages<Conversation | null>('getConversationById', {
        data: { website, id: known },
        ...quiet,
      })
    : undefined
  let id = found?.ok ? found.data?.ID : undefined
  if (!id) {
    const listed = await askMessages<PageOf<Conversation>>('getChatSessionList', {
      data: { ...channelOf(room), ...whoseChats(user, flags), noPaging: 1 },
      ...quiet,
    })
    if (!listed.ok) return known
    id = listed.data.list?.[0]?.ID
  }
  if (id) {
    report('updateChatSessionEntryTimeById', id, { lastEntryTime: Math.floor(Date.now() / 1000) })
    return id
  }
  const made = await createConversation(room, user)
  return (made.ok && made.data?.ID) || 0
}

/** `lastLeaveTime` is when the user last saw the room as it was: what was said later is still unread. */
export const leaveConversation = (id: number, lastLeaveTime: number) =>
  report('updateChatSessionLeaveTimeById', id, { lastLeaveTime })
