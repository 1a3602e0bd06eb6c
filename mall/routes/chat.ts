import type { FastifyInstance } from 'fastify'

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

function readFrame(text: string): Partial<Frame> {
  try {
    return JSON.parse(text) ?? {}
  } catch {
    return {}
  }
}

/** The chat rooms: whatever a member says comes back to everyone in the room, the speaker included. */
export async function chat(app: FastifyInstance) {
  const rooms = new Map<string, Set<{ send: (text: string) => void }>>()
  let lastId = 0

  const path = '/channel-v2/chat/orbmart/:room/:roomType/:userId/:userType/:shop/ws'
  app.get<{ Params: Place }>(path, { websocket: true }, (socket, { params }) => {
    const members = rooms.get(params.room) ?? new Set()
    rooms.set(params.room, members.add(socket))
    socket.on('close', () => members.delete(socket))

    socket.on('message', data => {
      const frame = readFrame(String(data))
      const kind = Number(frame.biz_type)
      const isOwn =
        String(frame.actual_from_account) === params.userId &&
        String(frame.actual_from_type) === params.userType &&
        frame.channel === params.room
      if (!(kind >= 1 && kind <= 6) || !isOwn) return
      const pushed = JSON.stringify({ ...frame, ID: String(++lastId) })
      for (const member of members) member.send(pushed)
    })
  })
}
