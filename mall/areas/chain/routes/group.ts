import type { FastifyInstance } from 'fastify'
import { buyer, owner } from '../../../../src/common/session'
import { assembleRoomId, chainGroup } from '../../../../src/features/chat/roomId'
import { inputOf, number } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list } from '../../../store'
import { chatRooms } from '../../chat/rooms'

/** Market service: a chain, and who stands directly below one of its members. */
export function chainTeams(app: FastifyInstance, mall: Mall) {
  const { store, speaker } = mall
  const rooms = chatRooms(mall)

  app.get('/user/getChainById', async request => {
    const chain = store.chains.find(inputOf(request).ID)
    if (!chain) throw new Refusal('链不存在')
    return { chain }
  })

  /** Below a buyer who holds several keys of the chain, the members of all of them, or of the one that is named. */
  app.get('/user/getChainNextLevel', async request => {
    const input = inputOf(request)
    const chain = number(input.chain_id)
    const [owning, type] = number(input.shop_id)
      ? [number(input.shop_id), owner]
      : [number(input.user_id), buyer]
    const keys = store.chainKeys.all().filter(({ chain_id }) => chain_id === chain)
    const nodes =
      type === owner
        ? [0]
        : keys
            .filter(({ ID, user_id }) => user_id === owning && [0, ID].includes(number(input.chain_key_id)))
            .map(({ ID }) => ID)
    const asking = speaker(request)
    const isInGroup = (node: number) =>
      rooms.sideIn(
        { channel: assembleRoomId(chainGroup, owning, type, chain, 1, 0, node), channel_type: chainGroup },
        asking,
      )
    const open = nodes.filter(isInGroup)
    if (!open.length) throw new Refusal('您不是该团队的成员')
    const below = keys.filter(({ father }) => open.includes(father))
    return list(
      below.map(({ ID, user_id }) => ({ ID, chain_key_id: ID, user_id })),
      input,
    )
  })
}
