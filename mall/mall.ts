import type { FastifyRequest } from 'fastify'
import { buyer, owner, staff } from '../src/common/session'
import { FileStore } from './fileStore'
import { People } from './people'
import { seedStore } from './seed'
import { seedPassword } from './seed/people'
import { Sessions } from './session'
import { SmsCodes } from './smsCodes'
import { speakerFor } from './speaker'
import { WeChat } from './weChat'

export interface MallSenses {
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

  /** Who asks; a guest is refused. */
  function speaker(request: FastifyRequest) {
    const { userType, id } = sessions.of(request)
    return speakerFor(people, userType, id)
  }

  return {
    /** Milliseconds by the mall's own clock, which tests can set. */
    now,
    say,
    store,
    people,
    sessions,
    speaker,
    /** Who asks where guests may ask too. */
    visitor: (request: FastifyRequest) => (request.headers['x-token'] ? speaker(request) : undefined),
    files: new FileStore(),
    smsCodes: new SmsCodes(say, now),
    weChat: new WeChat(),
  }
}

export type Mall = ReturnType<typeof openMall>
