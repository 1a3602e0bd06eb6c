import type { FastifyRequest } from 'fastify'
import { buyer, owner, staff } from '../src/common/session'
import { FileStore } from './fileStore'
import type { Line } from './areas/chat/routes/line'
import { People } from './people'
import { seedStore } from './open'
import { seedPassword } from './areas/account/seed/people'
import { type Session, Sessions } from './session'
import { SmsCodes } from './areas/account/smsCodes'
import { speakerFor } from './speaker'
import { WeChat } from './areas/account/weChat'

interface MallSenses {
  /** Hears the text messages that would reach a phone, and what the mall can't answer. */
  say?: (line: string) => void
  /** The mall's clock, in milliseconds. */
  now?: () => number
}

/** The state of one running mall. */
export function openMall({ say = () => {}, now = () => Date.now() }: MallSenses = {}) {
  const store = seedStore(now)
  const { buyers, owners, assistants } = store
  const people = new People({ [buyer]: buyers, [owner]: owners, [staff]: assistants }, seedPassword)
  const sessions = new Sessions(now)

  const speakerOf = ({ userType, id }: Session) => speakerFor(people, userType, id)

  return {
    /** Milliseconds by the mall's own clock, which tests can set. */
    now,
    say,
    store,
    people,
    sessions,
    speakerOf,
    /** Who asks; a guest is refused. */
    speaker: (request: FastifyRequest) => speakerOf(sessions.of(request)),
    /** Who asks where guests may ask too. */
    visitor(request: FastifyRequest) {
      const session = sessions.find(request)
      return session && speakerOf(session)
    },
    /** Who has a chat open now; tests cut these lines. */
    lines: new Set<Line>(),
    files: new FileStore(),
    smsCodes: new SmsCodes(say, now),
    weChat: new WeChat(now),
  }
}

export type Mall = ReturnType<typeof openMall>
