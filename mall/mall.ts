import type { FastifyRequest } from 'fastify'
import { buyer, owner, staff } from '../src/common/session'
import { areaTables } from './areas/tables'
import { FileStore } from './fileStore'
import { People } from './people'
import { type Session, Sessions } from './session'
import { speakerFor } from './speaker'
import { type RowOf, Table } from './store'

export interface MallSenses {
  /** Hears the text messages that would reach a phone, and what the mall can't answer. */
  say?: (line: string) => void
  /** The mall's clock, in milliseconds. */
  now?: () => number
}

/** A mall in which nothing has happened yet; `openMall` tells its story. */
export function buildMall({ say = () => {}, now = () => Date.now() }: MallSenses = {}) {
  const store = areaTables(() => new Table(now))
  const { buyers, owners, assistants } = store
  const people = new People({ [buyer]: buyers, [owner]: owners, [staff]: assistants })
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
    files: new FileStore(),
  }
}

export type Mall = ReturnType<typeof buildMall>
export type Store = Mall['store']

/** The records with which an area begins, by their tables. */
export type Seed = { [K in keyof Store]?: RowOf<Store[K]>[] }

/** What an area keeps for each mall beside its tables. */
export function perMall<T>(make: (mall: Mall) => T) {
  const kept = new WeakMap<Store, T>()
  return (mall: Mall) => {
    const known = kept.get(mall.store)
    if (known) return known
    const made = make(mall)
    kept.set(mall.store, made)
    return made
  }
}
