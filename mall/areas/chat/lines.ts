import type { WebSocket } from '@fastify/websocket'
import { perMall } from '../../mall'
import type { Session } from '../../session'
import type { Room } from './tables'

/** Somebody who has a room open. */
export interface Line {
  socket: WebSocket
  session: Session
  room: Room
}

/** Who has a chat open now; tests cut these lines. */
export const linesOf = perMall(() => new Set<Line>())
