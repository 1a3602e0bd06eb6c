/*
 * Answers what buyers ask about coupons and what shops do to issue them, next to greetings,
 * invitations and a short look at a shop. A handler settles first who asks, through the session or
 * the speaker, then reads its input and throws a Refusal as soon as a rule is broken, so nothing
 * is stored by a refused request. The tables of the mall's store are the shared state. A shop
 * needs an approved application before its terms are accepted; the coupon is then published at
 * once, and the operator's desks can still take it down, which is also what lets the shop change
 * it again.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { role } from '../../../../src/common/roles'
import { buyer, owner } from '../../../../src/common/session'
import { type CouponTerms, published, refused } from '../../../../src/features/coupon/records'
import { couponFaults, isExpired } from '../../../../src/features/coupon/rules'
import { isOnOffer } from '../../../../src/features/goods/records'
import type { Desk } from '../../../area'
import { allFields, type Input, inputOf, number, type Shape, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list } from '../../../store'
import { claimable, couponsOf, heldCoupon, isOpen, rowOf } from '../coupons'

/** What buyers have of coupons. */
export function holdings(app: FastifyInstance, mall: Mall) {
  const { store, sessions, now } = mall
  // The user_id in the input is only a claim: handlers go on with the id that sessions.own returns
  // for it.
  const asBuyer = (request: FastifyRequest) => sessions.own(request, buyer, inputOf(request).user_id).id

  /** A buyer who asks, also where guests may. */
  function visitor(request: FastifyRequest) {
    // 0 stands for a guest and for a session of another user type, so the lookups below get a
    // number either way.
    const session = sessions.find(request)
    return session?.userType === buyer ? session.id : 0
  }

  app.get('/user/getUserNewCoupon', async request =>
    list(
      claimable(mall, visitor(request)).map(coupon => rowOf(store, coupon)),
      inputOf(request),
    ),
  )

  app.get('/user/getCouponProcessList', async request => {
    const input = inputOf(request)
    // ID and status come after the coupon's row and replace its values, so a buyer sees the ID of
    // the claim. A used claim keeps its 1 even past its date; an unused one reads 2 once expired.
    // That 2 is worked out here for the reply and not written to the holding.
    const own = couponsOf(store, asBuyer(request)).map(({ holding, coupon, ...progress }) => ({
      ...rowOf(store, coupon),
      ...progress,
      ID: holding.ID,
      status: holding.status || (isExpired(coupon, now()) ? 2 : 0),
    }))
    // Filters the rows built above, so asking for status 2 finds expired claims.
    return list(own, input, { filters: { status: (row, status) => row.status === number(status) } })
  })

  /** The coupons of an item. What its buyer has claimed is among them on the terms of that day. */
  app.get('/user/getCouponProcessLists', async request => {
    const input = inputOf(request)
    const held = couponsOf(store, visitor(request)).map(({ coupon }) => coupon)
    // A held coupon leaves the open ones by its ID, or it would be listed twice: on the shop's
    // present terms and on the claimed ones.
    const open = store.coupons.all().filter(({ ID }) => !held.some(coupon => coupon.ID === ID))
    // The halves pass different tests. An offered coupon has to be open, a held one only
    // unexpired, so a claim stays listed when its shop's coupon is taken down.
    return list(
      [...open.filter(coupon => isOpen(coupon, now())), ...held.filter(coupon => !isExpired(coupon, now()))],
      input,
      {
        filters: {
          shop_id: (coupon, shop) => coupon.shop_id === number(shop),
          able_goods_id: (coupon, goods) => coupon.able_goods_id === number(goods),
        },
      },
    )
  })

  app.get('/user/getUserGoodsCoupon', async request => {
    const { shop_id, able_goods_id } = inputOf(request)
    // The shop has to match in any case. An item that reads as 0 widens the answer to all the
    // buyer's coupons of that shop.
    const isAsked = ({ coupon }: ReturnType<typeof couponsOf>[number]) =>
      coupon.shop_id === number(shop_id) &&
      (!number(able_goods_id) || coupon.able_goods_id === number(able_goods_id))
    // Here status is the stored one, without the 2 for expired claims. activation_number is what
    // the coupon asks for, activate_number how far this claim has come.
    return {
      goods_coupon: couponsOf(store, asBuyer(request))
        .filter(isAsked)
        .map(({ holding, coupon, activate_number, expanded_amount }) => ({
          coupon_id: coupon.ID,
          coupon_process_id: holding.ID,
          status: holding.status,
          activation_number: coupon.activation_number,
          activate_number,
          expanded_amount,
        })),
    }
  })

  const isHeld = async (request: FastifyRequest) => ({
    is_have: Boolean(heldCoupon(store, asBuyer(request), number(inputOf(request).coupon_id))),
  })
  app.get('/user/getUserCouponHave', isHeld)
  app.get('/user/getUserCouponUse', isHeld)

  /** Changes nothing: making an order uses its coupon, and an order that ends unpaid frees it. */
  app.put('/user/updateCouponProcessStatus', async request => {
    const user = asBuyer(request)
    // A missing holding yields undefined, which equals no user id, so it gets the same refusal as
    // somebody else's.
    if (store.couponHoldings.find(inputOf(request).ID)?.user_id !== user) throw new Refusal('优惠券不存在')
    return {}
  })
}

/**
 * How each term is read from the input; the bare "number" entry is the field of that name, read by
 * the function of that name. Remaining, examine_status and shop_id have no place here, because
 * issue and createCoupon set them.
 */
const terms: Shape<CouponTerms> = {
  coupon_name: text,
  card_type: number,
  use_type: number,
  money_door: number,
  denomination: number,
  mix_denomination: number,
  expansion_denomination: number,
  activation_number: number,
  number,
  able_goods_id: number,
  dead_line: text,
}
/**
 * Both lists are for the check in readTerms. The literal types let it index the terms by name and
 * get numbers; able_goods_id is left out, as looking up the item checks it.
 */
const amounts = ['money_door', 'denomination', 'mix_denomination', 'expansion_denomination'] as const
const counts = ['number', 'activation_number', 'card_type', 'use_type'] as const

/** What shops do with their coupons. */
export function issues(app: FastifyInstance, mall: Mall) {
  const { store, speaker, visitor, now } = mall

  /** The shop that the asker speaks for, provided that it is the one they name. */
  function ownShop(request: FastifyRequest, wanted?: number) {
    // Without a shop_id in the input the asker's own shop is assumed. Somebody who speaks for 301
    // passes with 301 or with none, and is refused with 308.
    const { shop, may, userType } = speaker(request)
    if (!shop || number(inputOf(request).shop_id ?? shop) !== shop) throw new Refusal('只能操作本店的优惠券')
    // Callers that pass no role skip this check; createCoupon uses isOwner instead.
    if (wanted !== undefined && !may(wanted)) throw new Refusal('权限不足')
    return { shop, isOwner: userType === owner }
  }
  const applicationOf = (shop: number) =>
    store.couponApplications.all().find(({ shop_id }) => shop_id === shop)

  function readTerms(shop: number, input: Input): CouponTerms {
    // A shop that has never applied has no status, so it is refused like one that waits or was
    // turned down.
    if (applicationOf(shop)?.status !== 1) throw new Refusal('暂未开通优惠券功能')
    const read = allFields(input, terms)
    // Only the first fault is reported; without any, the destructuring gives undefined.
    const [fault] = Object.values(couponFaults(read, now()))
    if (fault) throw new Refusal(fault)
    // isSafeInteger turns away NaN, infinity and fractions such as 12.5; zero passes.
    if (![...amounts, ...counts].every(name => Number.isSafeInteger(read[name]) && read[name] >= 0))
      throw new Refusal('金额或数量不正确')
    // A missing item fails the comparison with the shop too, so isOnOffer always gets a real one.
    const item = store.goods.find(read.able_goods_id)
    if (item?.ShopID !== shop || !isOnOffer(item)) throw new Refusal('只能选择本店在售的商品')
    return read
  }
  /** Live at once, since the operator has approved the shop. What buyers hold of it already counts. */
  function issue(read: CouponTerms, ID?: number) {
    // A new coupon has no ID, which matches no holding, so all of its number remains. With 20
    // claims, a number of 500 leaves 480, 20 leaves 0, and 19 is refused.
    const held = store.couponHoldings.all().filter(({ coupon_id }) => coupon_id === ID).length
    if (read.number < held) throw new Refusal(`已有${held}张被领取，发行数量不能小于${held}`)
    // Publishing and clearing the reason belong together: a refused coupon goes live again as soon
    // as its shop saves valid terms.
    return { ...read, remaining: read.number - held, examine_status: published, fail_reason: '' }
  }

  /** A coupon that its shop may still change; a stranger's and a missing one look alike. */
  function changeable(request: FastifyRequest) {
    const { shop } = ownShop(request)
    const coupon = store.coupons.find(inputOf(request).ID)
    if (coupon?.shop_id !== shop) throw new Refusal('优惠券不存在')
    // Guards changes and deletion alike. A published coupon gets past this only after the
    // publishedCoupon desk has marked it refused.
    if (coupon.examine_status === published) throw new Refusal('已上架的优惠券无法更改')
    return coupon
  }

  app.get('/user/getCouponList', async request => {
    const { shop } = ownShop(request)
    const own = store.coupons.all().filter(({ shop_id }) => shop_id === shop)
    // The filter has made a new array, so reversing it in place leaves the table's order alone.
    return list(
      own.reverse().map(coupon => rowOf(store, coupon)),
      inputOf(request),
    )
  })

  app.get('/user/findCoupon', async request => {
    const coupon = store.coupons.find(inputOf(request).ID)
    // This visitor is the mall's, not the function in holdings. It may find nobody, and then only
    // published coupons are shown.
    const isOwn = coupon && visitor(request)?.shop === coupon.shop_id
    if (!coupon || (coupon.examine_status !== published && !isOwn)) throw new Refusal('优惠券不存在或已下架')
    return { recoupon: coupon }
  })

  app.post('/user/createCoupon', async request => {
    const { shop, isOwner } = ownShop(request)
    if (!isOwner) throw new Refusal('只有店主可以新建优惠券')
    // The shop_id is set from the session's shop after the terms, never taken from the input.
    return store.coupons.create({ ...issue(readTerms(shop, inputOf(request))), shop_id: shop })
  })

  app.put('/user/updateCouponStatus', async request => {
    const { ID, shop_id } = changeable(request)
    // Passing the ID makes issue count the claims that buyers already have.
    return store.coupons.update(ID, issue(readTerms(shop_id, inputOf(request)), ID))
  })

  app.delete('/user/deleteCoupon', async request => {
    store.coupons.delete(changeable(request).ID)
    return {}
  })

  app.get('/user/getCouponExamineList', async request => {
    const application = applicationOf(ownShop(request).shop)
    return { list: application ? [application] : [] }
  })

  app.post('/user/createCouponExamine', async request => {
    const { shop } = ownShop(request, role.shop)
    // Asking twice makes no second application: the first comes back whatever its status. A
    // refused one is reopened by updateCouponExamine.
    return applicationOf(shop) ?? store.couponApplications.create({ shop_id: shop, status: 0, reason: '' })
  })

  app.put('/user/updateCouponExamine', async request => {
    const application = applicationOf(ownShop(request, role.shop).shop)
    if (application?.ID !== number(inputOf(request).ID)) throw new Refusal('申请不存在')
    // Only a refused application goes back to 0, the status that the couponFeature desk lists;
    // others are returned as they are. The found object itself is changed, without a call of the
    // table's update.
    if (application.status === 2) Object.assign(application, { status: 0, reason: '' })
    return application
  })
}

/** The backgrounds of greetings. */
export function greetings(app: FastifyInstance, { store }: Mall) {
  app.get('/user/getBlessClassList', async () => ({ list: store.greetingClasses.all() }))
  // classify_id is the ID of a class from getBlessClassList.
  app.get('/user/getBlessList', async request =>
    list(store.greetings.all(), inputOf(request), {
      filters: { classify_id: (greeting, wanted) => greeting.classify_id === number(wanted) },
    }),
  )
}

export function invitations(app: FastifyInstance, { store, sessions }: Mall) {
  app.post('/user/Insinvite', async request => {
    const input = inputOf(request)
    const { id: sharer } = sessions.own(request, buyer, input.sharer)
    // The sharer's parent is noted as it is now, with 0 for none.
    return store.invitations.create({
      sharer,
      sharer_superior: store.buyers.find(sharer)?.parent_id ?? 0,
      good_id: number(input.good_id),
      china_id: number(input.china_id),
      shop_id: number(input.shop_id),
    })
  })
}

export function shops(app: FastifyInstance, { store }: Mall) {
  app.get('/shop/getShopSimple', async request => {
    const shop = store.shops.find(inputOf(request).ID)
    if (!shop) throw new Refusal('店铺不存在')
    // No session is asked for here, so the reply picks three fields rather than the whole row.
    return { resim: { ID: shop.ID, name: shop.name, head_img: shop.head_img } }
  })
}

/**
 * Each desk pairs a list of what waits with the decision that takes a row off it.
 */
export function couponDesks({ store, now }: Mall): Record<string, Desk> {
  const shopName = (ID: number) => store.shops.find(ID)?.name ?? ''
  return {
    couponFeature: {
      waiting: () =>
        store.couponApplications
          .all()
          .filter(({ status }) => status === 0)
          .map(({ ID, shop_id }) => ({ ID, title: `${shopName(shop_id)}：申请开通优惠券功能` })),
      // readTerms demands the 1, and updateCouponExamine reopens the 2.
      decide: (ID, isApproved, reason) =>
        store.couponApplications.update(ID, { status: isApproved ? 1 : 2, reason }),
    },
    coupon: {
      // What issue makes is published at once and skips this list; the seed has a coupon with
      // status 0.
      waiting: () =>
        store.coupons
          .all()
          .filter(coupon => coupon.examine_status === 0)
          .map(({ ID, shop_id, coupon_name }) => ({
            ID,
            title: `${shopName(shop_id)}：优惠券“${coupon_name}”`,
          })),
      decide: (ID, isApproved, fail_reason) =>
        store.coupons.update(ID, { examine_status: isApproved ? published : refused, fail_reason }),
    },
    publishedCoupon: {
      isDecided: true,
      waiting: () =>
        store.coupons
          .all()
          .filter(coupon => isOpen(coupon, now()))
          .reverse()
          .map(({ ID, shop_id, coupon_name }) => ({
            ID,
            title: `${shopName(shop_id)}：已上架的优惠券“${coupon_name}”`,
          })),
      // The answer is ignored: either way the coupon is taken down, and its shop may then change
      // or delete it.
      decide: (ID, _isApproved, fail_reason) =>
        store.coupons.update(ID, { examine_status: refused, fail_reason }),
    },
  }
}
