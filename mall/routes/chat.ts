import type { WebSocket } from '@fastify/websocket'
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify'
import { chainGroup, checkRoomMember } from '../../src/features/chat/roomId'
import type { Mall } from '../mall'
import type { Session } from '../session'
import type { Speaker } from '../speaker'

interface Frame {
  ID: string
  /** 1 to 6 are shown to people; all others only keep the line alive. */
  biz_type: number
  actual_from_account: number
  actual_from_type: number
  channel: string
}

interface Place {
  room: string
  roomType: string
  userId: string
  userType: string
  shop: string
}

/** What a member says to the room under their own name, or nothing. */
function readFrame(data: string, { userId, userType, room }: Place): Frame | undefined {
  try {
    const frame: Frame = JSON.parse(data)
    const kind = Number(frame.biz_type)
    const isOwn =
      String(frame.actual_from_account) === userId &&
      String(frame.actual_from_type) === userType &&
      frame.channel === room
    return kind >= 1 && kind <= 6 && isOwn ? frame : undefined
  } catch {
    return undefined
  }
}

/** Whether a user is one of the two whom a room is for. A chain's group is open to the member who owns it. */
function belongsTo({ room, roomType }: Place, { wsUserId, userType, shop }: Speaker) {
  const [, ...names] = room.split('_')
  if (Number(roomType) === chainGroup) {
    const [, owning, owningType] = names.map(Number)
    return userType === owningType && wsUserId === owning
  }
  const user = [wsUserId, userType, shop]
  return names.some(other => checkRoomMember(room, roomType, [...user, ...other.split('-')]))
}

/** The chat rooms: whatever a member says comes back to everyone in the room, the speaker included. */
export async function chat(app: FastifyInstance, { sessions, speakerOf }: Mall) {
  const rooms = new Map<string, Map<WebSocket, Session>>()
  let lastId = 0

  /** The session behind a socket, provided that the room is its user's and that no other site opened it. */
  function admitted(request: FastifyRequest<{ Params: Place }>) {
    const session = sessions.ofCookie(request)
    const isOwnSite = request.headers.origin?.replace(/^https?:\/\//, '') === request.host
    if (!session || !isOwnSite) return
    const speaker = speakerOf(session)
    const isNamed =
      request.params.userId === String(speaker.wsUserId) &&
      request.params.userType === String(speaker.userType)
    return isNamed && belongsTo(request.params, speaker) ? session : undefined
  }

  const refuseStrangers = async (request: FastifyRequest<{ Params: Place }>, reply: FastifyReply) => {
    if (!admitted(request)) return reply.code(403).send()
  }
  const path = '/channel-v2/chat/orbmart/:room/:roomType/:userId/:userType/:shop/ws'
  app.get<{ Params: Place }>(path, { websocket: true, preValidation: refuseStrangers }, (socket, request) => {
    const { params } = request
    // Each type of room has its own rules, so one must not lead into another.
    const key = `${params.roomType} ${params.room}`
    const members = rooms.get(key) ?? new Map<WebSocket, Session>()
    rooms.set(key, members.set(socket, admitted(request)!))
    socket.on('close', () => members.delete(socket))

    socket.on('message', data => {
      const frame = readFrame(String(data), params)
      if (!frame) return
      for (const [member, session] of members) {
        if (sessions.isLive(session)) continue
        members.delete(member)
        member.close()
      }
      if (!members.has(socket)) return
      const pushed = JSON.stringify({ ...frame, ID: String(++lastId) })
      for (const member of members.keys()) member.send(pushed)
    })
  })
}
