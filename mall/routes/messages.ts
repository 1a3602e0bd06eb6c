import type { FastifyInstance, FastifyRequest } from 'fastify'
import { buyer, owner, staff } from '../../src/common/session'
import { flag, type Input, inputOf, number, text } from '../input'
import type { Mall } from '../mall'
import { Refusal } from '../replies'
import type { Addressee } from '../seed/messages'
import type { Speaker } from '../speaker'
import { list } from '../store'

const roleFlags = { 2: 'isOrderEmp', 3: 'isCustomEmp', 4: 'isDispatchEmp' } as const

/** Whether a message is for the user who asks; staff see what their roles cover of their shop's. */
function isFor({ userType, wsUserId, shop, may }: Speaker, input: Input) {
  // Some requests want the messages of one role alone.
  const isAsked = (role: number) => flag(input[roleFlags[role as keyof typeof roleFlags]])
  return (message: Addressee) =>
    (message.userType === userType && message.userId === wsUserId) ||
    (userType === staff &&
      message.userType === owner &&
      message.userId === shop &&
      message.role !== undefined &&
      may(message.role) &&
      isAsked(message.role))
}

/** Notices for everyone, for the reader's kind of user, and those of the shops that a buyer belongs to or follows. */
function isNoticeFor(reader: Speaker | undefined, followed: string[]) {
  const audiences = !reader ? ['5'] : reader.userType === buyer ? ['2', '5'] : ['1', '5']
  const shop = reader?.userType === buyer ? text(reader.user.shop_id) : ''
  return ({ accept, shop_id }: { accept: string; shop_id: string }) =>
    audiences.includes(accept) ||
    (accept === '4' && shop_id === shop) ||
    (accept === '3' && followed.includes(shop_id))
}

/** Messaging service: notices, unread counts, and what it knows of users and shops. */
export function messages(app: FastifyInstance, { store, speaker, visitor }: Mall) {
  /** The speaker, provided that the request names them and nobody else. */
  function named(request: FastifyRequest, userType: unknown, userId: unknown) {
    const asking = speaker(request)
    if (asking.userType !== number(userType) || asking.wsUserId !== number(userId))
      throw new Refusal('只能操作自己的消息')
    return asking
  }

  app.post('/user/getnotificationlist', async request => {
    const input = inputOf(request)
    const reader = visitor(request)
    const follows = store.follows
      .all()
      .filter(({ user_id }) => reader?.userType === buyer && user_id === reader.id)
    const followed = follows.map(({ shop_id }) => String(shop_id))
    const rows = store.notices.all().filter(isNoticeFor(reader, followed))
    return list(
      rows.sort((a, b) => b.create_time - a.create_time),
      input,
      { filters: { accept: (notice, accept) => notice.accept === accept } },
    )
  })

  app.post('/user/selectAndInsertNewRecordButNotInConversation', async request => {
    const input = inputOf(request)
    const reader = named(request, input.userType, input.userId)
    for (const chat of store.chats.all().filter(isFor(reader, input))) chat.listed = true
    return {}
  })

  app.get('/user/sumUnreadNewCount', async request => {
    const input = inputOf(request)
    const reader = named(request, input.userType, input.userId)
    const listed = store.chats.all().filter(chat => chat.listed && isFor(reader, input)(chat))
    return listed.reduce((sum, { unread }) => sum + unread, 0)
  })

  app.get('/user/getServiceNoticeSubTypeLatestRecord', async request => {
    const input = inputOf(request)
    const oldestFirst = store.serviceNotices
      .all()
      .filter(isFor(named(request, input.userType, input.userId), input))
      .sort((a, b) => a.timestamp - b.timestamp)
    const latest = new Map(oldestFirst.map(notice => [notice.m_sub_type, notice]))
    return list([...latest.values()], input)
  })

  app.post('/user/syncPartUserInfoByID', async request => {
    const input = inputOf(request)
    const { userType, wsUserId: userId } = named(request, input.user_type, input.uid)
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
