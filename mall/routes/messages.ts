import type { FastifyInstance, FastifyRequest } from 'fastify'
import { buyer, owner, staff } from '../../src/common/session'
import { type Input, flag, inputOf, number, text } from '../input'
import type { Mall } from '../mall'
import { Refusal } from '../replies'
import type { Addressee } from '../seed/messages'
import { list } from '../store'

const roleFlags = { 2: 'isOrderEmp', 3: 'isCustomEmp', 4: 'isDispatchEmp' } as const

/** Whether a message is for the user who asks; staff also see what their roles cover of their shop's. */
function isFor(input: Input) {
  const [userType, userId, shop] = [input.userType, input.userId, input.userOrg].map(number)
  return (message: Addressee) =>
    (message.userType === userType && message.userId === userId) ||
    (userType === staff &&
      message.userType === owner &&
      message.userId === shop &&
      flag(input[roleFlags[message.role as keyof typeof roleFlags]]))
}

/** Messaging service: notices, unread counts, and what it knows of users and shops. */
export function messages(app: FastifyInstance, { store, people, sessions }: Mall) {
  /** An owner speaks here as the shop. */
  function speaker(request: FastifyRequest) {
    const { userType, id } = sessions.of(request)
    return { userType, userId: userType === owner ? number(people.of[owner].find(id)?.ShopID) : id }
  }

  app.post('/user/getnotificationlist', async request => {
    const { accept, shop_id, user_id, user_is_shop, ...paging } = inputOf(request)
    const audiences = text(accept) ? [text(accept)] : flag(user_is_shop) ? ['1', '5'] : ['2', '5']
    const fromShop = (notice: { shop_id: string; accept: string }) =>
      text(user_id) !== '' && notice.shop_id === text(shop_id) && ['3', '4'].includes(notice.accept)
    const rows = store.notices.all().filter(notice => audiences.includes(notice.accept) || fromShop(notice))
    return list(
      rows.sort((a, b) => b.create_time - a.create_time),
      paging,
    )
  })

  app.post('/user/selectAndInsertNewRecordButNotInConversation', async request => {
    const input = inputOf(request)
    const { userType, userId } = speaker(request)
    if (userType !== number(input.userType) || userId !== number(input.userId))
      throw new Refusal('只能查看自己的会话')
    for (const chat of store.chats.all().filter(isFor(input))) chat.listed = true
    return {}
  })

  app.get('/user/sumUnreadNewCount', async request =>
    store.chats
      .all()
      .filter(isFor(inputOf(request)))
      .reduce((sum, chat) => sum + (chat.listed ? chat.unread : 0), 0),
  )

  app.get('/user/getServiceNoticeSubTypeLatestRecord', async request => {
    const input = inputOf(request)
    const oldestFirst = store.serviceNotices
      .all()
      .filter(isFor(input))
      .sort((a, b) => a.timestamp - b.timestamp)
    const latest = new Map(oldestFirst.map(notice => [notice.m_sub_type, notice]))
    return list([...latest.values()], input)
  })

  app.post('/user/syncPartUserInfoByID', async request => {
    const input = inputOf(request)
    const { userType, userId } = speaker(request)
    if (userType !== number(input.user_type) || userId !== number(input.uid))
      throw new Refusal('只能同步自己的资料')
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
