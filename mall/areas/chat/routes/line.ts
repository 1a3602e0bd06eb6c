import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify'
import { buyer, staff } from '../../../../src/common/session'
import { asRecord, readJson } from '../../../../src/common/text'
import { customerService } from '../../../../src/features/chat/roomId'
import { type Input, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import type { Session } from '../../../session'
import type { Speaker } from '../../../speaker'
import { type Line, linesOf } from '../lines'
import { chatRooms, isSameRoom, written } from '../rooms'
import type { Message, Room } from '../tables'

interface Place {
  room: string
  roomType: string
  userId: string
  userType: string
  shop: string
}

/** The speaker is taken from the session, never from the frame. */
function speakersOf({ channel_type }: Room, { wsUserId, userType, shop, user }: Speaker) {
  const organize = userType === buyer ? (user.shop_id ?? 0) : userType === staff ? shop : 0
  const isForShop = userType === staff && channel_type === customerService
  const [account, type, org] = isForShop ? [shop, 2 as const, 0] : [wsUserId, userType, organize]
  return {
    from_account: account,
    from_type: type,
    from_organize: org,
    actual_from_account: wsUserId,
    actual_from_type: userType,
    actual_from_organize: organize,
  }
}

/** The chat rooms: whatever a member says is kept, and comes back to everyone in the room, the speaker included. */
export function chatLine(app: FastifyInstance, mall: Mall) {
  const { sessions, speakerOf, people, now, store } = mall
  const lines = linesOf(mall)
  const rooms = chatRooms(mall)
  const placeOf = ({ room, roomType }: Place): Room => ({ channel: room, channel_type: number(roomType) })

  /** Who is behind a session, and their side of the room; nothing for who has no place there, or no longer. */
  function admit(session: Session, room: Room) {
    // A dismissed staff member has no record any more.
    if (!sessions.isLive(session) || !people.of[session.userType].find(session.id)) return
    const speaker = speakerOf(session)
    const side = rooms.sideIn(room, speaker)
    return side ? { speaker, side } : undefined
  }

  /** The session behind a socket, provided that the room is its user's and that no other site opened it. */
  function admitted(request: FastifyRequest<{ Params: Place }>) {
    const session = sessions.ofCookie(request)
    const isOwnSite = request.headers.origin?.replace(/^https?:\/\//, '') === request.host
    const place = session && isOwnSite ? admit(session, placeOf(request.params)) : undefined
    if (!place) return
    const { wsUserId, userType } = place.speaker
    const isNamed = request.params.userId === String(wsUserId) && request.params.userType === String(userType)
    return isNamed ? session : undefined
  }

  const refuseStrangers = async (request: FastifyRequest<{ Params: Place }>, reply: FastifyReply) => {
    if (!admitted(request)) return reply.code(403).send()
  }

  /** Stores a message. A repeated frame is stored once: phones count on it where idempotency keys are announced. */
  function keep(frame: Input, room: Room, speaker: Speaker): Message | undefined {
    const biz_type = number(frame.biz_type)
    const payload = text(frame.payload)
    const isOwn =
      number(frame.actual_from_account) === speaker.wsUserId &&
      number(frame.actual_from_type) === speaker.userType &&
      text(frame.channel) === room.channel
    if (!(biz_type >= 1 && biz_type <= 6) || !payload || !isOwn) return
    const said = {
      ...room,
      ...speakersOf(room, speaker),
      biz_type,
      payload,
      timestamp: Math.floor(number(frame.timestamp)) || Math.floor(now() / 1000),
    }
    const again = rooms
      .inRoom(room)
      .find(
        one =>
          one.actual_from_account === said.actual_from_account &&
          one.actual_from_type === said.actual_from_type &&
          one.timestamp === said.timestamp &&
          one.payload === said.payload,
      )
    return again ?? store.messages.create(said)
  }

  const path = '/mq/channel-v2/chat/orbmart/:room/:roomType/:userId/:userType/:shop/ws'
  app.get<{ Params: Place }>(path, { websocket: true, preValidation: refuseStrangers }, (socket, request) => {
    const room = placeOf(request.params)
    const line: Line = { socket, session: admitted(request)!, room }
    lines.add(line)
    socket.on('close', () => lines.delete(line))

    socket.on('message', data => {
      const place = admit(line.session, room)
      if (!place) return socket.close()
      let message: Message | undefined
      try {
        message = keep(readJson(String(data), asRecord, {}), room, place.speaker)
      } catch {
        return
      }
      if (!message) return
      const pushed = JSON.stringify(written(message))
      for (const one of [...lines].filter(one => isSameRoom(one.room, room))) {
        const listener = admit(one.session, room)
        if (!listener) {
          one.socket.close()
          continue
        }
        one.socket.send(pushed)
        const conversation = rooms.find(room, listener.side)
        if (conversation) conversation.read = message.ID
      }
    })
  })
}
