import type { FastifyInstance } from 'fastify'
import { buyer } from '../../src/common/session'
import { inputOf, number } from '../input'
import type { Mall } from '../mall'
import { Refusal } from '../replies'
import { list } from '../store'

export function addresses(app: FastifyInstance, { store, sessions }: Mall) {
  app.get('/address/getShop_AddressList', async request => {
    const input = inputOf(request)
    const { id } = sessions.own(request, buyer, input.uid)
    return list(
      store.addresses.all().filter(({ uid }) => uid === id),
      input,
    )
  })

  /** How an order reaches its buyer; an order without delivery has a process too. */
  app.post('/address/createShop_Address_Process', async request => {
    const input = inputOf(request)
    const { id: user_id } = sessions.own(request, buyer, input.user_id)
    const order = store.orders.find(input.order_id)
    if (order?.userID !== user_id) throw new Refusal('订单不存在')
    store.addressProcesses.create({ user_id, order_id: number(input.order_id) })
    return {}
  })
}
