import type { FastifyInstance, FastifyRequest } from 'fastify'
import { role } from '../../../src/common/roles'
import { buyer } from '../../../src/common/session'
import {
  everyone,
  followers,
  longest,
  members,
  type Notice,
  shopAudiences,
  shopPage,
} from '../../../src/features/notice/records'
import { isWebAddress } from '../../../src/runtime/address'
import type { AreaRoutes } from '../../area'
import { allFields, flag, inputOf, number, text } from '../../input'
import type { Mall } from '../../mall'
import { Refusal } from '../../replies'
import type { Speaker } from '../../speaker'
import { list } from '../../store'
import { isNoticeFor, reader } from '../chat/readers'

const newestFirst = (a: Notice, b: Notice) => b.create_time - a.create_time || b.ID - a.ID

/** What the platform and shops tell. Who asks, follows and memberships decide what they get, not the request. */
function notices(app: FastifyInstance, { store, speaker, visitor, now }: Mall) {
  const isFollowed = (user: number, shop: string) =>
    store.follows.all().some(({ user_id, shop_id }) => user_id === user && String(shop_id) === shop)

  function isAddressed({ accept, shop_id }: Notice, to: Speaker | undefined) {
    if (accept === everyone || accept === shopPage) return true
    if (!to) return false
    if (to.userType !== buyer) return accept === '1'
    if (accept === followers) return isFollowed(to.id, shop_id)
    return accept === '2' || (accept === members && String(to.user.shop_id) === shop_id)
  }
  const isOwn = ({ shop_id }: Notice, asking: Speaker | undefined) =>
    Boolean(asking?.shop) && String(asking!.shop) === shop_id

  app.post('/user/getnotificationlist', async request => {
    const input = inputOf(request)
    const audiences = text(input.accept).split(',').filter(Boolean)
    // Whose session has ended must not read that there is nothing for them.
    const isPersonal = audiences.some(accept => accept === followers || accept === members)
    const asking = isPersonal && request.headers['x-token'] ? speaker(request) : visitor(request)
    const shop = text(input.shop_id)
    // Without an audience it is about what reaches the reader; the shop is then theirs.
    const isAsked = (notice: Notice) =>
      audiences.length
        ? audiences.includes(notice.accept) && (!shop || notice.shop_id === shop)
        : notice.accept !== shopPage && isAddressed(notice, asking)
    const found = store.notices
      .all()
      .filter(notice => notice.is_show && (isAddressed(notice, asking) || isOwn(notice, asking)))
      .filter(isAsked)
    return list(found.sort(newestFirst), { page: input.page, rows: input.rows })
  })

  app.post('/user/findnotification', async request => {
    const asking = visitor(request)
    const notice = store.notices.find(inputOf(request).ID)
    const mayRead = notice && (isOwn(notice, asking) || (notice.is_show && isAddressed(notice, asking)))
    if (!mayRead) throw new Refusal('该通知不存在或您无权查看')
    return { data: notice }
  })

  function ownShop(request: FastifyRequest, mayWrite: boolean) {
    const { shop, may } = speaker(request)
    if (!shop || (mayWrite && !may(role.shop))) throw new Refusal('没有权限')
    return String(shop)
  }

  app.post('/user/shopnotification', async request => {
    const input = inputOf(request)
    const shop = ownShop(request, false)
    const own = store.notices.all().filter(({ shop_id }) => shop_id === shop)
    return list(own.sort(newestFirst), input, {
      filters: { accept: ({ accept }, wanted) => wanted.split(',').includes(accept) },
    })
  })

  app.post('/user/createnotification', async request => {
    const shop_id = ownShop(request, true)
    const { img_url, ...told } = allFields(inputOf(request), {
      title: text,
      content: text,
      accept: text,
      hrefs: text,
      img_url: text,
      is_show: flag,
    })
    if (!told.title || !told.content || !Object.hasOwn(shopAudiences, told.accept))
      throw new Refusal('请填写标题、正文并选择接收范围')
    if (Object.entries(longest).some(([name, most]) => told[name as keyof typeof longest].length > most))
      throw new Refusal('内容过长')
    if (told.hrefs && !isWebAddress(told.hrefs)) throw new Refusal('链接格式不正确')
    return store.notices.create({
      ...told,
      shop_id,
      imgUrl: img_url,
      create_time: Math.floor(now() / 1000),
    })
  })

  /** All that can be changed of a published notice. */
  app.post('/user/updateNotificationShowByID', async request => {
    const { ID, is_show } = inputOf(request)
    const shop = ownShop(request, true)
    const notice = store.notices.find(ID)
    if (notice?.shop_id !== shop) throw new Refusal('该通知不存在')
    store.notices.update(notice.ID, { is_show: flag(is_show) })
    return {}
  })
}

/** All that has been told of orders, by kind. */
function serviceNotices(app: FastifyInstance, mall: Mall) {
  app.get('/user/getServiceNoticeList', async request => {
    const input = inputOf(request)
    const asking = reader(mall, request, { userType: input.user_type, userId: input.user_id })
    const own = mall.store.serviceNotices
      .all()
      .filter(isNoticeFor(asking))
      .filter(({ m_sub_type }) => m_sub_type === number(input.m_sub_type))
    return list(
      own.sort((a, b) => b.timestamp - a.timestamp || b.ID - a.ID),
      input,
    )
  })
}

export const noticeRoutes: AreaRoutes = { mq: [notices, serviceNotices] }
