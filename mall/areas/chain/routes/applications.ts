import type { FastifyInstance, FastifyRequest } from 'fastify'
import { applicationStatus, type ChainApplication } from '../../../../src/features/chain/applications'
import { inputOf, number } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list } from '../../../store'
import { isChainShop } from '../readers'
import { join, nodesOf } from '../tree'

/** Market service: who would like to join a chain. Only its shop sees them, and decides. */
export function chainApplications(app: FastifyInstance, { store, speaker, now }: Mall) {
  function own(request: FastifyRequest): ChainApplication {
    const found = store.chainApplications.find(inputOf(request).ID)
    if (!found || !isChainShop(store, speaker(request), found.chain_id)) throw new Refusal('申请不存在')
    return found
  }

  app.post('/user/getchainstatuslist', async request => {
    const input = inputOf(request)
    const chain = number(input.chain_id)
    if (!isChainShop(store, speaker(request), chain)) throw new Refusal('只能查看自己店铺的申请')
    return list(
      store.chainApplications.all().filter(({ chain_id }) => chain_id === chain),
      input,
    )
  })

  app.post('/user/getchainapply', async request => {
    const application = own(request)
    return { list: { ...application, name: store.chains.find(application.chain_id)?.name } }
  })

  app.post('/user/updatastatus', async request => {
    const application = own(request)
    const status = number(inputOf(request).status)
    const isDecision = status === applicationStatus.accepted || status === applicationStatus.refused
    if (application.status === status) return {}
    if (!isDecision || application.status !== applicationStatus.waiting) throw new Refusal('该申请已处理')
    application.status = status
    const { chain_id, user_id, inviter_id } = application
    if (status === applicationStatus.accepted && !nodesOf(store, user_id, chain_id).length) {
      const [above] = nodesOf(store, inviter_id, chain_id)
      join(store, chain_id, user_id, above?.ID ?? 0, new Date(now()).toISOString())
    }
    return {}
  })
}
