/*
 * Serves the address book of buyers. Listing, finding, creating, updating and deleting come from
 * the shared `crud` helper, which is given the field readers and the ownership rules; two further
 * routes switch the default flag and record the address process of an order. Both check that the
 * signed-in buyer owns the record before they write.
 */
import type { FastifyInstance } from 'fastify'
import { buyer } from '../../../../src/common/session'
import { crud } from '../../../crud'
import { flag, inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'

/**
 * Makes a field reader from the message for an empty value, so each required field can refuse in
 * its own words.
 */
const needed = (missing: string) => (value: unknown) => {
  const read = text(value)
  if (!read) throw new Refusal(missing)
  return read
}

export function addresses(app: FastifyInstance, mall: Mall) {
  const { store, sessions } = mall

  crud(app, mall, store.addresses, {
    list: '/address/getShop_AddressList',
    find: ['/address/findShop_Address', 'readdress'],
    create: '/address/createShop_Address',
    update: '/address/updateShop_Address',
    delete: '/address/deleteShop_Address',
    sides: ({ uid }) => ({ buyer: uid }),
    // The owner of a new address is taken from who is asking; `uid` is not among the fields that
    // are read from input.
    born: ({ id }) => ({ uid: id }),
    fields: {
      alias: text,
      name: needed('请输入收件人姓名'),
      address_mobile: needed('请输入收件人电话号码'),
      formattedAddress: text,
      formattedCode: text,
      address: needed('请输入收件人详细地址'),
      isDefault: flag,
    },
    rules: { filters: { isDefault: (address, wanted) => address.isDefault === flag(wanted) } },
  })

  app.put('/address/updateDefaultShop_Address', async request => {
    const input = inputOf(request)
    const address = store.addresses.find(input.ID)
    if (!address) throw new Refusal('地址不存在')
    // Ownership is checked against the stored uid, because the request only names the address.
    sessions.own(request, buyer, address.uid)
    address.isDefault = flag(input.isDefault)
    return {}
  })

  /** How an order reaches its buyer; an order without delivery has a process too. */
  app.post('/address/createShop_Address_Process', async request => {
    const input = inputOf(request)
    const { id: user_id } = sessions.own(request, buyer, input.user_id)
    const order = store.orders.find(input.order_id)
    // A missing order gives undefined, which differs from the buyer's ID, so unknown orders and
    // those of others get the same refusal.
    if (order?.userID !== user_id) throw new Refusal('订单不存在')
    store.addressProcesses.create({ user_id, order_id: number(input.order_id) })
    return {}
  })
}
