/*
 * Lets a shop's people read, add, change and remove the activities of their own shop. The shop is
 * taken from the speaker each time, and documents are found by a text id within that shop. Input
 * passes through read, which picks the known fields and refuses faulty ones before anything is
 * stored.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { role } from '../../../../src/common/roles'
import { buyer } from '../../../../src/common/session'
import { activityFields, periodFault } from '../../../../src/features/merchant/activities'
import { allFields, flag, type Input, inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import type { Row } from '../../../store'
import type { Activity } from '../tables'

const shape = {
  name: text,
  desc: text,
  start: text,
  end: text,
  icon: text,
  banner: text,
  open_url: text,
  type: text,
  appId: text,
  sort: number,
  status: flag,
}

/** Documents have ids of their own kind, so that a number never meets one. */
const idOf = ({ ID }: Row) => `activity-${ID}`

/** The documents of the activities that a shop has announced. */
export function activities(app: FastifyInstance, { store, speaker }: Mall) {
  function ownShop(request: FastifyRequest) {
    const { userType, shop, may } = speaker(request)
    // Buyers are turned away first; others also need the shop role.
    if (userType === buyer || !may(role.shop)) throw new Refusal('权限不足')
    return shop
  }
  function look(request: FastifyRequest) {
    const shop = ownShop(request)
    const wanted = text(inputOf(request)._id)
    // An activity of another shop is treated as absent, even when its id is right.
    return store.activities.all().find(row => row.shop_id === shop && idOf(row) === wanted)
  }
  function find(request: FastifyRequest) {
    const found = look(request)
    if (!found) throw new Refusal('活动不存在')
    return found
  }
  function read(input: Input) {
    const read = allFields(input, shape)
    // The period is checked only when the description has no fault, so one message is given at a
    // time.
    const fault = activityFields.desc.check!(read.desc) ?? periodFault(read)
    if (fault) throw new Refusal(fault)
    return read
  }
  // The client gets the text id in place of the number, and shop_id is held back.
  const documentOf = ({ ID, shop_id: _shop, ...rest }: Activity) => ({ _id: idOf({ ID }), ...rest })

  app.get('/find_activity/find', async request => {
    const found = look(request)
    // Looking for an absent activity gives an empty object, while update and remove refuse.
    return found ? documentOf(found) : {}
  })
  app.post('/find_activity/add', async request =>
    documentOf(store.activities.create({ ...read(inputOf(request)), shop_id: ownShop(request) })),
  )
  app.put('/find_activity/update', async request =>
    documentOf(store.activities.update(find(request).ID, read(inputOf(request)))!),
  )
  app.delete('/find_activity/remove', async request => {
    store.activities.delete(find(request).ID)
    return {}
  })
}
