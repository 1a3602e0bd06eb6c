import type { FastifyInstance, FastifyRequest } from 'fastify'
import { buyer, type UserRecord } from '../../../../src/common/session'
import { inputOf } from '../../../input'
import type { Mall } from '../../../mall'

/** Market service: how many people a buyer has brought here. */
export function invited(app: FastifyInstance, { store, sessions }: Mall) {
  const own = (request: FastifyRequest) => sessions.own(request, buyer, inputOf(request).user_id).id

  /** Whose shop poster or shared link a buyer registered by. */
  const inviterOf = ({ ID, parent_id }: UserRecord) =>
    parent_id || store.invites.all().find(invite => invite.user_id === ID && invite.at_registration)?.share_id
  const broughtBy = (id: number) =>
    store.buyers.all().filter(user => user.ID !== id && inviterOf(user) === id)

  app.get('/user/getuserinvitecount', async request => ({ total: broughtBy(own(request)).length }))
}
