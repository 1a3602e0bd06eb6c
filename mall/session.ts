import { randomBytes } from 'node:crypto'
import type { FastifyRequest } from 'fastify'
import type { UserType } from '../src/common/session'
import type { SignInType } from './people'
import { Refusal, expired } from './replies'

export interface Session {
  userType: SignInType
  id: number
  expires: number
}

const week = 7 * 24 * 3600 * 1000

/** Who is signed in. The token knows the kind of user: a buyer, an owner and a staff member may share an id. */
export class Sessions {
  private open = new Map<string, Session>()

  constructor(private now: () => number) {}

  start(userType: SignInType, id: number) {
    const token = randomBytes(24).toString('hex')
    this.open.set(token, { userType, id, expires: this.now() + week })
    return token
  }

  of(request: FastifyRequest): Session {
    const token = request.headers['x-token']
    if (typeof token !== 'string' || !/^[0-9a-f]{48}$/.test(token)) throw expired("That's not even a token")
    const session = this.open.get(token)
    if (!session || session.expires < this.now()) throw expired()
    if (request.headers['x-user-id'] !== String(session.id)) throw expired("Couldn't handle this token:")
    return session
  }

  /** The session, provided that it belongs to the very user whose record is asked for. */
  own(request: FastifyRequest, userType: UserType, id: unknown): Session {
    const session = this.of(request)
    if (session.userType !== userType || session.id !== Number(id)) throw new Refusal('只能操作自己的数据')
    return session
  }
}
