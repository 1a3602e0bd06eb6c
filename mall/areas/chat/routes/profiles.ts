/*
 * Stores the name of a user or shop, one row per pair of type and id: a known pair is updated, a
 * new one is created. The pair is the one that reader returns, not the raw fields of the body.
 */
import type { FastifyInstance } from 'fastify'
import { buyer } from '../../../../src/common/session'
import { inputOf, text } from '../../../input'
import type { Mall } from '../../../mall'
import { reader } from '../readers'

/** Messaging service: what it knows of users and shops. */
export function profiles(app: FastifyInstance, mall: Mall) {
  const { store } = mall

  app.post('/user/syncPartUserInfoByID', async request => {
    const input = inputOf(request)
    const { userType, wsUserId: userId } = reader(mall, request, {
      userType: input.user_type,
      userId: input.uid,
    })
    const known = store.profiles.all().find(({ user_type, uid }) => user_type === userType && uid === userId)
    // Buyers send their name as nickname, the others as name.
    const profile = {
      user_type: userType,
      uid: userId,
      name: text(userType === buyer ? input.nickname : input.name),
    }
    if (known) store.profiles.update(known.ID, profile)
    else store.profiles.create(profile)
    return {}
  })
}
