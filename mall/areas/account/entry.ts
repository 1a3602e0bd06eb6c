import type { FastifyReply } from 'fastify'
import { buyer, type UserRecord } from '../../../src/common/session'
import { settings } from '../../../src/store/settings'
import type { Mall } from '../../mall'

/** Signs in a buyer who has proved who they are without a password. A buyer without an account gets one. */
export function enter(
  { people, sessions }: Mall,
  reply: FastifyReply,
  known: UserRecord | undefined,
  fields: Partial<UserRecord>,
) {
  const reshopuser = known ? people.letIn(known) : people.registerBuyer(fields, settings.initialPassword)
  return { reshopuser, token: sessions.start(reply, buyer, reshopuser.ID), isNewUserFromLoginOrReg: !known }
}
