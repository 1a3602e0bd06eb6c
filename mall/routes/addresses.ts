/*
 * Registers the routes for a buyer's addresses and for noting that an order has a delivery
 * process. The address routes are left to `crud`, which gets the paths, the fields with their
 * readers, and the ownership rules. The process route does its own ownership check before it
 * writes.
 */
import type { FastifyInstance } from 'fastify'
import { buyer } from '../../src/common/session'
import { crud } from '../crud'
import { flag, inputOf, number, text } from '../input'
import type { Mall } from '../mall'
import { Refusal } from '../replies'

export function addresses(app: FastifyInstance, mall: Mall) {
  const { store, sessions } = mall

  crud(app, mall, store.addresses, {
    list: '/address/getShop_AddressList',
    find: ['/address/findShop_Address', 'readdress'],
    create: '/address/createShop_Address',
    update: '/address/updateShop_Address',
    delete: '/address/deleteShop_Address',
    // Reads the same `uid` that `born` writes, so the two must change together.
    sides: ({ uid }) => ({ buyer: uid }),
    // `uid` is not among the fields below; a new address gets it from here.
    born: ({ id }) => ({ uid: id }),
    fields: {
      alias: text,
      name: text,
      address_mobile: text,
      formattedAddress: text,
      formattedCode: text,
      address: text,
      isDefault: flag,
    },
    rules: { filters: { isDefault: (address, wanted) => address.isDefault === flag(wanted) } },
  })

  /** How an order reaches its buyer; an order without delivery has a process too. */
  app.post('/address/createShop_Address_Process', async request => {
    const input = inputOf(request)
    const { id: user_id } = sessions.own(request, buyer, input.user_id)
    const order = store.orders.find(input.order_id)
    // A missing order gives undefined here, so an unknown order and another buyer's end in the
    // same refusal.
    if (order?.userID !== user_id) throw new Refusal('订单不存在')
    store.addressProcesses.create({ user_id, order_id: number(input.order_id) })
    return {}
  })
}
