import type { FastifyInstance, FastifyRequest } from 'fastify'
import { buyer } from '../../../../src/common/session'
import { inputOf } from '../../../input'
import type { Mall } from '../../../mall'

/** Market service: how many people a buyer has brought here. */
export function invited(app: FastifyInstance, { store, sessions }: Mall) {
  const own = (request: FastifyRequest) => sessions.own(request, buyer, inputOf(request).user_id).id
  const broughtBy = (id: number) => store.buyers.all().filter(({ parent_id }) => parent_id === id)

  app.get('/user/getuserinvitecount', async request => ({ total: broughtBy(own(request)).length }))
}
