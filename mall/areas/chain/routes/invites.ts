import { buyer } from '@/common/session'
import type { FastifyInstance } from 'fastify'
import { inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { sharerOf } from '../booking'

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

/** Messaging service: who has brought a buyer to a chain, and who stands above them. */
export function chainInviters(app: FastifyInstance, { store, sessions }: Mall) {
  app.post('/user/findinviteuser', async request => {
    const input = inputOf(request)
    const { id: userID } = sessions.own(request, buyer, input.user_id)
    const sharer = sharerOf(store, { userID, chain_id: number(input.chain_id) })
    const above = store.chainKeys.find(sharer?.father)
    return { List: { sharer: sharer?.user_id, sharer_superior: above?.user_id } }
  })
}
