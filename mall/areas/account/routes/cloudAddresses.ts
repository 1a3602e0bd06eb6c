/*
 * Keeps an address book for each user of any type. Requests pass through `own`, which narrows the
 * shared collection to the speaker; `find` picks one entry from that, `read` checks what is to be
 * written, and `documentOf` shapes the answer. Changing and removing start with `find`, so an ID
 * from another book is refused before the store is touched.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { cloudMobileFault } from '../../../../src/features/address/cloudChecks'
import { allFields, flag, type Input, inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list } from '../../../store'

const shape = {
  name: text,
  mobile: text,
  area_code: text,
  address: text,
  formatted_address: text,
  is_default: flag,
}

/**
 * The mobile's fault is reported first; if there is none, a missing name, area code or address
 * gives the general message.
 */
function read(input: Input) {
  const address = allFields(input, shape)
  const fault = cloudMobileFault(address.mobile)
  if (fault || !address.name || !address.area_code || !address.address)
    throw new Refusal(fault ?? '地址不完整')
  return address
}

/** The documents of each user's own address book; nobody else, not even of the same shop, reads them. */
export function cloudAddresses(app: FastifyInstance, { speaker, store: { cloudAddresses } }: Mall) {
  // IDs are compared together with the user type, because a buyer and an owner can have the same
  // number.
  function own(request: FastifyRequest) {
    const { userType, id } = speaker(request)
    return cloudAddresses.all().filter(address => address.userType === userType && address.uid === id)
  }
  function find(request: FastifyRequest) {
    const id = number(inputOf(request)._id)
    const address = own(request).find(({ ID }) => ID === id)
    if (!address) throw new Refusal('地址不存在')
    return address
  }
  // Leaves out the owner's fields and gives the ID as a string in `_id`, which `find` turns back
  // into a number.
  const documentOf = ({ ID, userType, uid, ...address }: ReturnType<typeof find>) => ({
    _id: String(ID),
    ...address,
  })

  app.get('/cloud_address/list', async request => list(own(request).map(documentOf), inputOf(request)))

  app.get('/cloud_address/find', async request => documentOf(find(request)))

  app.post('/cloud_address/add', async request => {
    const { userType, id: uid } = speaker(request)
    const wanted = { ...read(inputOf(request)), userType, uid }
    // A request that is sent again after a lost answer.
    const isWanted = (address: object) =>
      Object.entries(wanted).every(([field, value]) => address[field as keyof typeof address] === value)
    // An entry equal in all fields, the default flag included, is returned instead of a second
    // one; a single difference creates a new entry.
    return documentOf(own(request).find(isWanted) ?? cloudAddresses.create(wanted))
  })

  app.put('/cloud_address/update', async request => {
    const { ID } = find(request)
    return documentOf(cloudAddresses.update(ID, read(inputOf(request)))!)
  })

  app.delete('/cloud_address/remove', async request => {
    cloudAddresses.delete(find(request).ID)
    return {}
  })
}
