import type { FastifyInstance } from 'fastify'
import type { Mall } from './mall'

type Routes = (app: FastifyInstance, mall: Mall) => void

/** Something that waits for the operator's decision, on the page `/operator`. */
export interface Desk {
  waiting: () => { ID: number; title: string; facts?: string[]; pictures?: string[] }[]
  /** It holds all this time; the operator can only take it back. */
  isDecided?: true
  /** What else can be decided, by its value. */
  choices?: Record<string, string>
  decide: (ID: number, isApproved: boolean, reason: string, choice: string) => void
}

/** What an area answers on each of the three services, and what it lays before the operator. */
export interface AreaRoutes {
  api?: Routes[]
  market?: Routes[]
  mq?: Routes[]
  /** Pages of others, such as the payment provider, below "/outside". */
  outside?: Routes[]
  /** Pages and sockets that have their own addresses. */
  own?: Routes[]
  /** What it draws, below "/pictures". */
  pictures?: Routes[]
  /** Does what has become due since somebody last asked. */
  passTime?: (mall: Mall) => void
  desks?: (mall: Mall) => Record<string, Desk>
}
