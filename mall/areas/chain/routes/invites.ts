import { buyer } from '@/common/session'
import type { FastifyInstance } from 'fastify'
import { inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'

/** Market service: who brought a buyer here. */
export function invites(app: FastifyInstance, { store, sessions, people, now }: Mall) {
  /** A registration ends when the client hands the new profile to the messaging service; the invitation comes before. */
  const isRegistering = (id: number) =>
    people.isNewBuyer(id, now()) &&
    !store.profiles.all().some(({ user_type, uid }) => user_type === buyer && uid === id)

  app.post('/user/createinvite', async request => {
    const input = inputOf(request)
    const { id: user_id } = sessions.own(request, buyer, input.user_id)
    return store.invites.create({
      user_id,
      shop_id: number(input.shop_id),
      share_id: number(input.share_id),
      chain_id: number(input.chain_id),
      goods_id: number(input.goods_id),
      chain_key_id: number(input.chain_key_id),
      jump_address: text(input.jump_address),
      at_registration: isRegistering(user_id),
    })
  })
}
