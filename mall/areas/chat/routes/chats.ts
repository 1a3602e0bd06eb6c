/*
 * Answers requests about chats: who may enter a room, what was said there, and which conversations
 * somebody has. The asker is matched to a side of the room first, and that side decides which
 * conversation is theirs, so a shop's people share one. Conversations store read marks, and the
 * unread counts in the rows are worked out from them on each request. Whoever has no side in a
 * room is refused by an exception, except where the question is just whether they may enter.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { buyer } from '../../../../src/common/session'
import { chainGroup, partiesOf, partyText } from '../../../../src/features/chat/roomId'
import type { Conversation as ConversationRow } from '../../../../src/features/message/conversations'
import { inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list } from '../../../store'
import { latestNotices, reader } from '../readers'
import { chatRooms, written } from '../rooms'
import type { Conversation, Room } from '../tables'

/**
 * A conversation without messages has timestamp 0 and so comes last.
 */
const latestFirst = (a: { timestamp: number }, b: { timestamp: number }) => b.timestamp - a.timestamp

/** What somebody asks for by a room's id and type. */
const roomOf = (request: FastifyRequest): Room => {
  const { channel, channelType } = inputOf(request)
  return { channel: text(channel), channel_type: number(channelType) }
}

/** Messaging service: who may enter a room, their conversations, and what was said. */
export function chats(app: FastifyInstance, mall: Mall) {
  const { store, speaker } = mall
  const rooms = chatRooms(mall)

  // Gives the party as which the asker acts, and throws for outsiders, so callers can also use it
  // as a mere guard.
  function sideOf(request: FastifyRequest, room: Room) {
    const side = rooms.sideIn(room, speaker(request))
    if (!side) throw new Refusal('您不在该聊天中')
    return side
  }

  function rowOf(conversation: Conversation): ConversationRow {
    const { ID, channel, channel_type, side } = conversation
    // The last message is the one stored last, whatever its timestamp says. An empty room gives an
    // empty payload and zeros.
    const last = rooms.inRoom(conversation).at(-1)
    // The other party is the one that differs from this row's side: in `dc_5-1-0_301-2-0`, side
    // `301-2-0` gets user 5 of type 1. A group has no single counterpart, so its three fields stay
    // 0.
    const other =
      channel_type === chainGroup ? undefined : partiesOf(channel)?.find(one => partyText(one) !== side)
    return {
      ID,
      m_type: 1,
      m_sub_type: 1,
      channel,
      channel_type,
      biz_type: last?.biz_type ?? 0,
      payload: last?.payload ?? '',
      timestamp: last?.timestamp ?? 0,
      unread_count: rooms.unread(conversation),
      other_user_id: other?.id ?? 0,
      other_user_type: other?.type ?? 0,
      other_user_organize: other?.org ?? 0,
    }
  }

  /** The asker's own conversation. */
  function own(request: FastifyRequest) {
    const found = store.conversations.find(inputOf(request).id)
    // Belonging to the room is not enough, as its other side has a conversation of its own. An
    // unknown id and somebody else's get the same answer, which doesn't tell whether the id
    // exists.
    if (!found || rooms.sideIn(found, speaker(request)) !== found.side) throw new Refusal('会话不存在')
    return found
  }

  app.get('/user/checkUserIsAllowEntry', async request =>
    rooms.sideIn(roomOf(request), speaker(request))
      ? { result: true }
      : { result: false, msg: '您不在该聊天中，无法进入' },
  )

  app.get('/user/getConversationById', async request => rowOf(own(request)))

  app.get('/user/getChatSessionList', async request => {
    const room = roomOf(request)
    // Looking does not make a conversation: a member whose side has none gets an empty list.
    const found = rooms.find(room, sideOf(request, room))
    return { list: found ? [rowOf(found)] : [], total: found ? 1 : 0 }
  })

  app.post('/user/addChatSessionNoMsg', async request => {
    const room = roomOf(request)
    const conversation = rooms.open(room, sideOf(request, room))
    // Entering comes before the row is built, so that its unread count is taken after the mark has
    // moved.
    rooms.enter(conversation)
    return rowOf(conversation)
  })

  app.put('/user/updateChatSessionEntryTimeById', async request => {
    rooms.enter(own(request))
    return 1
  })
  app.put('/user/updateChatSessionLeaveTimeById', async request => {
    // The time is in seconds. One that is earlier than the last reading leaves the read mark where
    // it was.
    rooms.leave(own(request), number(inputOf(request).lastLeaveTime))
    return 1
  })

  /** Newest first, `rows` a page. */
  app.get('/user/getChatMsgList', async request => {
    const room = roomOf(request)
    // Called for its refusal alone; without it anybody who knows a channel could read its history.
    sideOf(request, room)
    // `inRoom` filters into a new array, so reversing it leaves the store's order alone.
    return list(rooms.inRoom(room).reverse().map(written), inputOf(request))
  })

  /** The asker's groups of a chain, and their chats with the members and the superior that are named. */
  app.get('/user/getChatConversationNewListForChainRelative', async request => {
    const input = inputOf(request)
    // An empty text becomes `[0]`, not an empty list.
    const members = text(input.waitCheckUserIds).split(',').map(Number)
    // Ids repeat across types, as buyer 5 and assistant 5 may both exist, so the type is compared
    // along with the id.
    const isNamed = ({ other_user_id: id, other_user_type: type }: ConversationRow) =>
      (type === buyer && members.includes(id)) ||
      (type === number(input.chainChatFatherUserType) && id === number(input.chainChatFatherUserID))
    // The second part of a group's channel is its chain: `chainGroup_1_5_1_1` belongs to chain 1.
    const isOfChain = ({ channel }: ConversationRow) => channel.split('_')[1] === text(input.chain_id)
    return list(
      rooms
        .of(speaker(request))
        .map(rowOf)
        .filter(row => (row.channel_type === chainGroup ? isOfChain(row) : isNamed(row))),
      input,
    )
  })

  /** Chats and the newest notice of each kind, the latest first. */
  app.get('/user/getConversationNewList', async request => {
    // Refuses a request that names another user, before anything is gathered.
    const asking = reader(mall, request)
    const rows = [
      ...rooms.of(asking).map(rowOf),
      ...latestNotices(mall, asking).map(({ ID, m_type, m_sub_type, payload, timestamp }) => ({
        ID,
        m_type,
        m_sub_type,
        payload,
        timestamp,
        unread_count: 0,
      })),
    ]
    // Chats and notices are sorted together before the list is cut into pages; otherwise notices
    // would follow all the chats.
    return list(rows.sort(latestFirst), inputOf(request))
  })
}
