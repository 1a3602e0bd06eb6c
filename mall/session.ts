import type { FastifyReply, FastifyRequest } from 'fastify'
import { randomBytes } from 'node:crypto'
import { number } from './input'
import type { SignInType } from './people'
import { expired, Refusal } from './replies'

export interface Session {
  userType: SignInType
  id: number
  expires: number
  /** The access token that WeChat gave for the user last. */
  weChatToken?: string
}

const week = 7 * 24 * 3600

/** Who is signed in. The token knows the kind of user: a buyer, an owner and a staff member may share an id. */
export class Sessions {
  private open = new Map<string, Session>()
  private applicants = new Map<string, { owner: number; expires: number }>()

  constructor(private now: () => number) {}

  /** The browser keeps the token in a cookie too, for what carries no headers of ours: sockets and uploads. */
  start(reply: FastifyReply, userType: SignInType, id: number) {
    const token = randomBytes(24).toString('hex')
    this.open.set(token, { userType, id, expires: this.now() + week * 1000 })
    reply.header('set-cookie', `session=${token}; Path=/; Max-Age=${week}; HttpOnly; SameSite=Strict`)
    return token
  }

  /** Who has registered a shop may fill in its application with this token, and do nothing else. */
  startApplication(owner: number) {
    const token = randomBytes(24).toString('hex')
    this.applicants.set(token, { owner, expires: this.now() + 24 * 3600 * 1000 })
    return token
  }

  /** The id of the owner who applies for a shop. */
  applicant(request: FastifyRequest) {
    const found = this.applicants.get(String(request.headers['x-token']))
    return found && found.expires > this.now() ? found.owner : undefined
  }

  isLive = (session: Session | undefined) => session !== undefined && session.expires > this.now()

  of(request: FastifyRequest): Session {
    const token = request.headers['x-token']
    if (typeof token !== 'string' || !/^[0-9a-f]{48}$/.test(token)) throw expired("That's not even a token")
    const session = this.open.get(token)
    if (!session || !this.isLive(session)) throw expired()
    if (request.headers['x-user-id'] !== String(session.id)) throw expired("Couldn't handle this token:")
    return session
  }

  /** The session where a guest may ask too: a dead token makes a guest. */
  find(request: FastifyRequest) {
    try {
      return this.of(request)
    } catch {
      return undefined
    }
  }

  ofCookie(request: FastifyRequest) {
    const token = /(?:^|; )session=([0-9a-f]{48})/.exec(request.headers.cookie ?? '')?.[1]
    const session = token && this.open.get(token)
    return session && this.isLive(session) ? session : undefined
  }

  /** The session, provided that it belongs to the very user whose record is asked for. */
  own(request: FastifyRequest, userType: SignInType, id: unknown): Session {
    const session = this.of(request)
    if (session.userType !== userType || session.id !== number(id)) throw new Refusal('只能操作自己的数据')
    return session
  }

  /** Ends all sessions of a user but the one that asks for it. */
  endOthers(request: FastifyRequest, userType: SignInType, id: number) {
    this.end(userType, id, this.find(request))
  }

  end(userType: SignInType, id: number, asking?: Session) {
    for (const [token, session] of this.open) {
      if (session === asking || session.userType !== userType || session.id !== id) continue
      session.expires = 0
      this.open.delete(token)
    }
  }
}
