/*
 * Lets a shop describe its chain, apply for it, name member identities, set cashback multiples and
 * put goods with their commissions into it. Writes go through the checks from owners, which build
 * on each other: the asker owns a shop, the chain is that shop's, and its review state allows
 * editing. The steps have an order as well, since a chain must exist before it is applied for, and
 * goods must be bound to it before their specifications can pay anything. New goods, new offers
 * and changed commissions wait for the operator.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { unsetTime } from '../../../../src/common/dates'
import { owner } from '../../../../src/common/session'
import { commissionLimit } from '../../../../src/features/chain/commissions'
import {
  chainStatus,
  goodsStatus,
  identityVersion,
  versionRules,
} from '../../../../src/features/chain/records'
import { mayEdit } from '../../../../src/features/chain/stages'
import { allFields, fields, flag, type Input, inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list } from '../../../store'
import { bindingOf, offerOf, reviewOf } from '../goods'

/**
 * These tables pair each field that a request may set with its reader. A new field of a row has to
 * be added here before a request can fill it.
 */
const described = { name: text, icon: text, cover: text, explain: text, doorsill: number }
const chosen = { is_open: flag, is_tightening: flag, is_for_oneself: flag }
const identity = {
  identity_name: text,
  identity_type: number,
  doorsill_type: flag,
  team_total: number,
  proportion: number,
  flag: number,
  is_use: flag,
}
/**
 * The names carry meaning beyond reading: putSku compares the keys that end in "proportion" to
 * decide whether the operator must look again.
 */
const sku = {
  sku_name: text,
  sku_img: text,
  first_proportion: number,
  second_proportion: number,
  first_integral_proportion: number,
  second_integral_proportion: number,
}

/**
 * Both ends count, while fractions and NaN fail: within 0 and 25, 25 passes and 2.5 does not.
 */
const within = (value: number, least: number, most: number) =>
  Number.isInteger(value) && value >= least && value <= most

/** A chain belongs to the shop whose owner made it: nobody else changes it, and nobody while it is reviewed. */
function owners({ store, speaker }: Mall) {
  function ownShop(request: FastifyRequest) {
    const { userType, shop } = speaker(request)
    if (userType !== owner || !shop) throw new Refusal('无权限')
    return shop
  }
  function ownChain(request: FastifyRequest, id: unknown) {
    const shop = ownShop(request)
    const chain = store.chains.find(id)
    // The shop is known to be set here, so an unknown chain fails the same comparison as somebody
    // else's, and both get the same answer.
    if (chain?.shop_id !== shop) throw new Refusal('链不存在')
    return chain
  }
  function changeable(request: FastifyRequest, id: unknown) {
    const chain = ownChain(request, id)
    // A chain without a review counts as none, so a newly described one goes through the same rule
    // as the rest.
    if (!mayEdit(reviewOf(store, chain.ID)?.status ?? chainStatus.none)) throw new Refusal('链路当前无法修改')
    return chain
  }
  return { ownShop, ownChain, changeable }
}

/** Market service: a shop describes its chain and applies for it. */
export function chainSetup(app: FastifyInstance, mall: Mall) {
  const { store } = mall
  const { ownShop, ownChain, changeable } = owners(mall)

  app.post('/user/getchainconfiglist', async request => list(store.chainVersions.all(), inputOf(request)))

  function describe(input: Input, version: number) {
    // The version's rules are spread last, so what they fix overrides whatever the shop sent.
    const fields = { ...allFields(input, { ...described, ...chosen }), ...versionRules(version) }
    const isWhole = fields.name && fields.icon && fields.cover && fields.explain
    if (!isWhole || fields.name.length > 6 || fields.explain.length > 140) throw new Refusal('链路信息不完整')
    if (!within(fields.doorsill, 1, 10)) throw new Refusal('最低购买件数应为1到10')
    return fields
  }

  app.post('/user/insertchain', async request => {
    const shop_id = ownShop(request)
    const input = inputOf(request)
    const version_id = number(input.version_id)
    const [versions] = store.chainVersions.all()
    // The range test has to come first: only for 1 to 4 does the built key exist, such as
    // version3_status for 3, and only then is the cast true.
    if (!within(version_id, 1, 4) || !versions[`version${version_id as 1 | 2 | 3 | 4}_status`])
      throw new Refusal('该版本暂未开通')
    const described = describe(input, version_id)
    // A shop has one chain for each version, so at most four.
    if (store.chains.all().some(chain => chain.shop_id === shop_id && chain.version_id === version_id))
      throw new Refusal('不能重复申请链')
    const shop_name = store.shops.find(shop_id)!.name
    // This stores the description only. The review that the operator sees is created by apply.
    return { list: store.chains.create({ ...described, shop_id, shop_name, version_id, status: 0 }).ID }
  })

  app.post('/user/updatachain', async request => {
    const input = inputOf(request)
    const { ID, version_id } = changeable(request, input.ID)
    // The version is read from the stored chain and not from the request, so an update cannot
    // bring a chain under another version's rules.
    store.chains.update(ID, describe(input, version_id))
    return {}
  })

  app.post('/user/findchain', async request => {
    const { ID } = ownChain(request, inputOf(request).chain_id)
    return { list: reviewOf(store, ID) ?? {} }
  })

  /** An application that arrives twice is one. What the operator has approved needs no other. */
  async function apply(request: FastifyRequest) {
    const chain = ownChain(request, inputOf(request).chain_id)
    const review = reviewOf(store, chain.ID)
    if (review?.status === chainStatus.waiting) return {}
    if (review && review.status !== chainStatus.none && review.status !== chainStatus.refused)
      throw new Refusal('不能重复申请链')
    const wish = { status: chainStatus.waiting, money: 0, try_time: '', expiration: '' }
    // A refused application returns to waiting in its own row, so the chain keeps a single review.
    // Only a first application creates one.
    if (review) store.chainReviews.update(review.ID, wish)
    else {
      const { ID: chain_id, shop_id, shop_name, version_id: version } = chain
      store.chainReviews.create({ ...wish, chain_id, shop_id, shop_name, version, reason: '' })
    }
    return {}
  }
  // Both paths run the same handler, because the state of the stored review decides between
  // creating and updating, not the path that was called.
  app.post('/user/createenlighten', apply)
  app.post('/user/updateenlighten', apply)

  app.get('/user/findChainCashback', async request => {
    const chain = number(inputOf(request).chain_id)
    return { readvert: store.chainCashbacks.all().find(({ chain_id }) => chain_id === chain) }
  })

  app.get('/user/getChainUserIdentityList', async request => {
    const chain = number(inputOf(request).chain_id)
    const identities = store.chainIdentities.all().filter(({ chain_id }) => chain_id === chain)
    const bound = store.specialGoods
      .all()
      .filter(({ chain_identity_id }) => identities.some(({ ID }) => ID === chain_identity_id))
    return {
      list: identities,
      list1: bound.map(row => {
        const { name, GoodsBannerImgs, marketPrice } = store.goods.find(row.goods_id)!
        // A designated item may have no binding. It is still listed, with chain_goods_id and
        // chain_goods_status undefined, which JSON leaves out.
        const { ID, status } = bindingOf(store, row.goods_id) ?? {}
        return {
          ...row,
          name,
          GoodsBannerImgs,
          market_price: marketPrice,
          chain_goods_id: ID,
          chain_goods_status: status,
        }
      }),
    }
  })

  // Expects the row as it will be stored. An update merges first, so a request that sends only a
  // proportion is checked together with the stored name. Missing numbers count as 0.
  function checkIdentity(row: { proportion?: number; team_total?: number; identity_name?: string }) {
    if (!row.identity_name || row.identity_name.length > 5) throw new Refusal('角色名称应为1到5个字')
    if (!within(row.proportion ?? 0, 0, 25)) throw new Refusal('返利应为0到25的整数')
    if (!within(row.team_total ?? 0, 0, 99_999_999_99)) throw new Refusal('团队业绩格式不正确')
  }
  app.post('/user/createChainUserIdentity', async request => {
    const input = inputOf(request)
    const chain = changeable(request, input.chain_id)
    if (chain.version_id !== identityVersion) throw new Refusal('该版本没有成员角色')
    const row = allFields(input, identity)
    checkIdentity(row)
    return { id: store.chainIdentities.create({ ...row, chain_id: chain.ID }).ID }
  })
  app.put('/user/updateChainUserIdentity', async request => {
    const input = inputOf(request)
    const known = store.chainIdentities.find(input.ID)
    // The chain is taken from the stored identity, not from the request. The lines below rely on
    // an unknown identity being refused here.
    changeable(request, known?.chain_id)
    const row = { ...known!, ...fields(input, identity) }
    checkIdentity(row)
    store.chainIdentities.update(row.ID, row)
    return {}
  })

  app.get('/user/getGoodsISHave', async request => {
    const goods = number(inputOf(request).goods_id)
    const bound = store.specialGoods.all().find(({ goods_id }) => goods_id === goods)
    return { list: bound ? { ID: bound.chain_identity_id, special_goods_id: bound.ID } : {} }
  })
  app.post('/user/createSpecialGoods', async request => {
    const input = inputOf(request)
    const known = store.chainIdentities.find(input.chain_identity_id)
    const chain = changeable(request, known?.chain_id)
    const goods_id = number(input.goods_id)
    // An item can be designated only after it was put into the same chain that the identity
    // belongs to.
    if (bindingOf(store, goods_id)?.chain_id !== chain.ID) throw new Refusal('该商品不在链路中')
    const bound = store.specialGoods.all().find(row => row.goods_id === goods_id)
    // An item serves one identity at most. Choosing it again for the same one is no error: the row
    // that exists is answered and no second is made.
    if (bound && bound.chain_identity_id !== known!.ID)
      throw new Refusal('该商品已被选为其他成员角色的指定商品')
    return { id: (bound ?? store.specialGoods.create({ goods_id, chain_identity_id: known!.ID })).ID }
  })
  app.delete('/user/deleteSpecialGoods', async request => {
    const bound = store.specialGoods.find(inputOf(request).ID)
    // Deleted already, by a request whose answer was lost.
    if (!bound) return {}
    ownChain(request, store.chainIdentities.find(bound.chain_identity_id)?.chain_id)
    store.specialGoods.delete(bound.ID)
    return {}
  })
}

/** Main server: how many times a purchase counts. One record for each chain. */
export function cashbackSetup(app: FastifyInstance, mall: Mall) {
  const { store } = mall
  const { changeable } = owners(mall)
  const time = (value: unknown) => {
    // The appended Z keeps the typed hours as they stand, whatever zone the server runs in:
    // 08:00:00 is stored as 08:00:00.000Z. The check has to precede toISOString, which throws a
    // RangeError on an invalid date.
    const read = new Date(`${text(value).replace(' ', 'T')}Z`)
    if (isNaN(read.getTime())) throw new Refusal('活动时间格式不正确')
    return read.toISOString()
  }

  app.post('/chain_cashback/createChainCashback', async request => {
    const input = inputOf(request)
    const { ID: chain_id, shop_id: user_id } = changeable(request, input.chain_id)
    const multiples = allFields(input, { multiplier: number, activity_multiplier: number })
    if (!Object.values(multiples).every(value => within(value, 1, 999_999)))
      throw new Refusal('返现额度倍数不可小于1')
    // Without a b_time this is an empty string and adds nothing below: a known record keeps its
    // window, and a new one gets unsetTime twice. With a b_time, a readable e_time is required
    // too.
    const window = text(input.b_time) && { begin_time: time(input.b_time), end_time: time(input.e_time) }
    const known = store.chainCashbacks.all().find(row => row.chain_id === chain_id)
    if (known) store.chainCashbacks.update(known.ID, { ...multiples, ...(window || {}) })
    else
      store.chainCashbacks.create({
        chain_id,
        user_id,
        begin_time: unsetTime,
        end_time: unsetTime,
        ...multiples,
        ...(window || {}),
      })
    return {}
  })
}

/** Market service: a shop puts goods into its chain. What it pays for them, the operator sees first. */
export function chainGoodsSetup(app: FastifyInstance, mall: Mall) {
  const { store } = mall
  const { ownShop, changeable } = owners(mall)

  async function putGoods(request: FastifyRequest) {
    const input = inputOf(request)
    const { ID: chain_id, version_id, shop_id } = changeable(request, input.chain_id)
    const item = store.goods.find(input.goods_id)
    if (item?.ShopID !== shop_id) throw new Refusal('商品不存在')
    const known = bindingOf(store, item.ID)
    // An item belongs to one chain at a time. Sending it again for the same chain is an update.
    if (known && known.chain_id !== chain_id) throw new Refusal('该商品已在其他链路中存在，请选择其他商品')
    // Name and price are copied from the goods as they are now, not taken from the request.
    const shown = {
      goods_name: item.name,
      goods_img: text(input.goods_img),
      price: item.marketPrice,
      // A shop that has not touched the mark sends "null", or nothing.
      ...(input.is_special !== 'null' && fields(input, { is_special: flag })),
    }
    if (!known) {
      // These defaults are spread before the shown fields, so a mark that the shop did send
      // replaces the false.
      const state = { status: goodsStatus.waiting, reason: '', is_off: 0, is_special: false }
      store.chainGoods.create({ ...state, ...shown, chain_id, version_id, goods_id: item.ID })
    } else {
      // A shop approves nothing: it can only ask for another review.
      const asks = text(input.status) === '0'
      // Only a status sent as "0" returns the goods to waiting and clears the reason. With
      // anything else the spread of false adds nothing, and the review state stays.
      store.chainGoods.update(known.ID, {
        ...shown,
        ...(asks && { status: goodsStatus.waiting, reason: '' }),
      })
    }
    return {}
  }
  app.post('/user/insertchaingoods', putGoods)
  app.post('/user/updatachaingoods', putGoods)

  // Sets what a specification pays in commissions and points, for new and known offers alike. All
  // checks stand before the first write, so a refusal leaves nothing half changed.
  async function putSku(request: FastifyRequest) {
    const input = inputOf(request)
    const { ID: chain_id, shop_id } = changeable(request, input.chain_id)
    const sold = store.skus.find(input.sku_id)
    // An unknown specification leaves the binding undefined, which fails the comparison below.
    // That is why sold can be taken as present afterwards.
    const binding = sold && bindingOf(store, sold.goodsID)
    if (binding?.chain_id !== chain_id) throw new Refusal('该商品不在链路中')

    const known = offerOf(store, sold!.ID)
    const row = allFields(input, sku)
    const { first_proportion: first, second_proportion: second } = row
    const { price: sale_price, purchase_price } = sold!
    // What is sent again was priced without the fee.
    const limit = commissionLimit(sale_price, shop_id, !known)
    // The sum is tested as well as the parts: under a limit of 1000, 600 and 600 each fit, but
    // their 1200 is refused.
    if (![first, second, first + second].every(value => within(value, 0, limit)))
      throw new Refusal('佣金超过上限')
    const points = [row.first_integral_proportion, row.second_integral_proportion]
    const rebate = store.pointsRules.all().find(({ sku_id }) => sku_id === sold!.ID)?.rebate ?? 0
    // Points already granted stay allowed after the rebate has been lowered, so an unchanged offer
    // can be sent again. With a rebate of 50 and stored points of 30 and 40, the limit is 70.
    const most = Math.max(
      rebate,
      known ? known.first_integral_proportion + known.second_integral_proportion : 0,
    )
    if (![...points, points[0] + points[1]].every(value => within(value, 0, most)))
      throw new Refusal('积分超过上限')

    if (known) {
      // Only what the offer pays needs another look by the operator. A first_proportion going from
      // 300 to 350 puts the goods back to waiting, while a new sku_name or sku_img does not.
      const isChanged = (Object.keys(sku) as (keyof typeof sku)[])
        .filter(name => name.endsWith('proportion'))
        .some(name => known[name] !== row[name])
      if (isChanged) store.chainGoods.update(binding.ID, { status: goodsStatus.waiting, reason: '' })
      // Both prices are refreshed from the shop's specification at every save, even when no
      // commission has changed.
      store.chainSkus.update(known.ID, { ...row, sale_price, purchase_price })
      return {}
    }
    store.chainSkus.create({
      ...row,
      good_id: sold!.goodsID,
      goods_id: sold!.goodsID,
      chain_id,
      shop_id,
      sku_id: sold!.ID,
      sale_price,
      purchase_price,
      is_off: 0,
    })
    // What has been approved did not include it.
    store.chainGoods.update(binding.ID, { status: goodsStatus.waiting, reason: '' })
    return {}
  }
  app.post('/user/insertchainsku', putSku)
  app.post('/user/updatachainsku', putSku)

  app.put('/user/chainGoodsOff', async request => {
    const shop = ownShop(request)
    const goods = number(inputOf(request).goods_id)
    const binding = bindingOf(store, goods)
    // Without a binding there is nothing to take off, and the request still succeeds.
    if (!binding) return {}
    if (store.chains.find(binding.chain_id)?.shop_id !== shop) throw new Refusal('商品不存在')
    store.chainGoods.update(binding.ID, { is_off: 1 })
    // The offers carry their own is_off, and the lists of specifications filter by that one, so
    // marking the binding alone would leave them showing.
    for (const { ID, goods_id } of store.chainSkus.all())
      if (goods_id === goods) store.chainSkus.update(ID, { is_off: 1 })
    return {}
  })
}
