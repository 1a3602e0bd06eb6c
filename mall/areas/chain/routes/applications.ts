/*
 * Takes applications to join a chain through to a decision. A new one waits; if the buyer's pieces
 * already reach the chain's doorsill they join at once, otherwise the shop accepts or refuses. Who
 * was refused can set the same application back to waiting, which runs the check of the pieces
 * again.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { buyer } from '../../../../src/common/session'
import { applicationStatus, type ChainApplication } from '../../../../src/features/chain/applications'
import { inputOf, number } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list } from '../../../store'
import { flowsOf, sumOf } from '../../merchant/flows'
import { sharerOf } from '../booking'
import { isOpen } from '../goods'
import { isChainShop } from '../readers'
import { applicationsOf, join, nodesOf, piecesIn } from '../tree'

/** Market service: who would like to join a chain. Its shop decides, unless they have bought enough already. */
export function chainApplications(app: FastifyInstance, { store, sessions, speaker, now }: Mall) {
  // Count covers this chain alone, Money all orders of the buyer at its shop: flows of 300 under 1
  // and 50 under 2 give 250.
  function boughtBy(user_id: number, shop_id: number, chain_id: number) {
    const orders = store.orders.all().filter(({ userID, ShopID }) => userID === user_id && ShopID === shop_id)
    const flows = flowsOf(orders)
    return {
      Count: piecesIn(store, user_id, chain_id),
      Money: sumOf(flows, 1) - sumOf(flows, 2),
    }
  }

  // The user is passed in because the routes read it from different fields, user_id or user_i_d.
  // Without an application, that part of the result is undefined.
  function applicant(request: FastifyRequest, user: unknown) {
    const { id: user_id } = sessions.own(request, buyer, user)
    const chain = store.chains.find(inputOf(request).chain_id)
    if (!chain) throw new Refusal('链不存在')
    const [application] = applicationsOf(store, chain.ID, user_id)
    return { user_id, chain, application, bought: boughtBy(user_id, chain.shop_id, chain.ID) }
  }

  const time = () => new Date(now()).toISOString()

  // An inviter of 0, or one without a place in this chain, leaves the new member at the top with
  // father 0. No status is set here.
  function accept({ chain_id, user_id, inviter_id }: ChainApplication) {
    const [above] = nodesOf(store, inviter_id, chain_id)
    join(store, chain_id, user_id, above?.ID ?? 0, time())
  }
  function acceptWhoHasBought(application: ChainApplication) {
    const { chain_id, user_id } = application
    if (piecesIn(store, user_id, chain_id) >= store.chains.find(chain_id)!.doorsill) accept(application)
  }

  app.post('/user/getuserapply', async request => ({
    list: applicant(request, inputOf(request).user_id).application ?? {},
  }))
  app.post('/user/getuserbuy', async request => ({
    money: applicant(request, inputOf(request).user_i_d).bought,
  }))

  /** Everything but the wish itself is known here. */
  app.post('/user/insertchainapply', async request => {
    const { user_id, chain, application, bought } = applicant(request, inputOf(request).user_id)
    if (!isOpen(store, chain.ID)) throw new Refusal('链路暂未开放')
    if (nodesOf(store, user_id, chain.ID).length) throw new Refusal('您已是该链路的成员')
    if (application) throw new Refusal('已提交申请')
    const { nickname = '', avatar = '', gender = 0 } = store.buyers.find(user_id)!
    // No sharer is named here, so the invitations alone decide. The way is 2 with an inviter and 1
    // without.
    const inviter_id = sharerOf(store, { userID: user_id, chain_id: chain.ID })?.user_id ?? 0
    const created = store.chainApplications.create({
      chain_id: chain.ID,
      version_id: chain.version_id,
      user_id,
      shop_id: chain.shop_id,
      status: applicationStatus.waiting,
      nick_name: nickname,
      head_img: avatar,
      gender,
      money: bought.Money,
      way: inviter_id ? 2 : 1,
      inviter_id,
      create_time: time(),
      join_time: time(),
    })
    // Enough pieces make the buyer a member within this request, and the shop is not asked.
    acceptWhoHasBought(created)
    return {}
  })

  app.post('/user/getchainstatuslist', async request => {
    const input = inputOf(request)
    const chain = number(input.chain_id)
    if (!isChainShop(store, speaker(request), chain)) throw new Refusal('只能查看自己店铺的申请')
    return list(
      store.chainApplications.all().filter(({ chain_id }) => chain_id === chain),
      input,
    )
  })

  /** Its shop decides on an application; who was refused may ask once more. */
  function readable(request: FastifyRequest) {
    const application = store.chainApplications.find(inputOf(request).ID)
    const asking = speaker(request)
    const isOwn = asking.userType === buyer && asking.id === application?.user_id
    // An unknown ID and an application of somebody else get the same answer.
    if (!application || !(isOwn || isChainShop(store, asking, application.chain_id)))
      throw new Refusal('申请不存在')
    return { application, isOwn }
  }

  app.post('/user/getchainapply', async request => {
    const { application } = readable(request)
    return { list: { ...application, name: store.chains.find(application.chain_id)?.name } }
  })

  app.post('/user/updatastatus', async request => {
    const { application, isOwn } = readable(request)
    const { waiting, accepted, refused } = applicationStatus
    const status = number(inputOf(request).status)
    // Repeating the present status counts as done, so a request that is sent twice does not join
    // anybody twice.
    if (application.status === status) return {}
    // The buyer can go from refused to waiting, the shop from waiting to accepted or refused.
    // Other moves are turned down.
    const [from, to] = isOwn ? [refused, [waiting]] : [waiting, [accepted, refused]]
    if (application.status !== from || !to.some(one => one === status)) throw new Refusal('该申请已处理')
    // Set before the check of the pieces, so that waiting can not overwrite what joining makes of
    // the application.
    application.status = status
    if (isOwn) {
      const { user_id, shop_id, chain_id } = application
      // Reckoned anew, since the buyer may have bought more after the first application.
      const money = boughtBy(user_id, shop_id, chain_id).Money
      Object.assign(application, { money, create_time: time(), join_time: time() })
      acceptWhoHasBought(application)
    } else if (status === accepted) accept(application)
    return {}
  })
}
