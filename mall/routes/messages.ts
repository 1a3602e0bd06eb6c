import type { FastifyInstance } from 'fastify'
import { buyer } from '../../src/common/session'
import { reader } from '../areas/chat/unread'
import { inputOf, text } from '../input'
import type { Mall } from '../mall'
import type { Speaker } from '../speaker'
import { list } from '../store'

/** Notices for everyone, for the reader's kind of user, and those of the shops that a buyer belongs to or follows. */
function isNoticeFor(reader: Speaker | undefined, followed: string[]) {
  const audiences = !reader ? ['5'] : reader.userType === buyer ? ['2', '5'] : ['1', '5']
  const shop = reader?.userType === buyer ? text(reader.user.shop_id) : ''
  return ({ accept, shop_id }: { accept: string; shop_id: string }) =>
    audiences.includes(accept) ||
    (accept === '4' && shop_id === shop) ||
    (accept === '3' && followed.includes(shop_id))
}

/** Messaging service: notices, and what it knows of users and shops. */
export function messages(app: FastifyInstance, mall: Mall) {
  const { store, visitor } = mall

  app.post('/user/getnotificationlist', async request => {
    const input = inputOf(request)
    const visiting = visitor(request)
    const follows = store.follows
      .all()
      .filter(({ user_id }) => visiting?.userType === buyer && user_id === visiting.id)
    const followed = follows.map(({ shop_id }) => String(shop_id))
    const rows = store.notices.all().filter(isNoticeFor(visiting, followed))
    return list(
      rows.sort((a, b) => b.create_time - a.create_time),
      input,
      { filters: { accept: (notice, accept) => notice.accept === accept } },
    )
  })

  app.post('/user/syncPartUserInfoByID', async request => {
    const input = inputOf(request)
    const { userType, wsUserId: userId } = reader(mall, request, {
      userType: input.user_type,
      userId: input.uid,
    })
    const known = store.profiles.all().find(({ user_type, uid }) => user_type === userType && uid === userId)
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
