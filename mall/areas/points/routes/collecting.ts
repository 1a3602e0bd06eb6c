/*
 * Answers buyers about the points their orders give, lets them sign for a day's share, and lists
 * balances, offers, adverts and the newcomers' gift. Each order with points is turned by the
 * ledger into a Collecting with a phase: waiting, open or over. Lists filter on that phase and
 * then reshape the rows for the reply, while signing checks it before the ledger pays. Nothing is
 * kept here between requests; all figures come from the mall's store. Handlers for a buyer's own
 * data first settle who is asking through the session.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { hasHappened } from '../../../../src/common/dates'
import { buyer } from '../../../../src/common/session'
import { orderAmounts } from '../../../../src/features/order/summary'
import type { Entitlement } from '../../../../src/features/points/records'
import { endedAlready, signedAlready } from '../../../../src/features/points/signing/days'
import { flag, type Input, inputOf, number, originOf, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list, type ListRules } from '../../../store'
import type { Order } from '../../order/tables'
import { activeRules } from '../bindings'
import {
  balance,
  type Collecting,
  collecting,
  collectingOf,
  collectToday,
  entriesOf,
  figures,
  inBeijing,
} from '../ledger'

const rules: ListRules<Collecting> = {
  filters: {
    // A flag that is off filters nothing: IsActi=false lets all phases through and doesn't ask for
    // those that aren't open.
    IsActi: ({ phase }, wanted) => !flag(wanted) || phase === 'open',
    IsNoActi: ({ phase }, wanted) => !flag(wanted) || phase === 'waiting',
    IsOver: ({ phase }, wanted) => !flag(wanted) || phase === 'over',
  },
}

/** Market service: what buyers have in points, and how they collect it day by day. */
export function collectingRoutes(app: FastifyInstance, mall: Mall) {
  const { store, sessions } = mall
  // Handlers use the ID returned here and not the one in the request, so a user_id alone opens
  // nobody's points: an owner who sends user_id 5 is refused.
  const own = (request: FastifyRequest) => sessions.own(request, buyer, inputOf(request).user_id).id

  /** The price, and what has reduced it. */
  function priceOf(order: Order) {
    // The amount due is already reduced, so the full price is rebuilt from it. With 70 due, 10 in
    // points and a coupon of 20, totalFee is 100 and use_coupon_money is 80: the price after the
    // coupon, not the coupon's worth. Without a coupon that field is 0.
    const { due, coupon, points } = orderAmounts(order)
    const totalFee = due + points + coupon
    return { totalFee, integral_number: points, use_coupon_money: coupon && totalFee - coupon }
  }

  // Reshapes a Collecting into the row that clients read. The order's creation time stands in
  // where there is no beginning yet, or no payment time that has happened.
  const shown = ({
    order,
    total,
    daily,
    have,
    left,
    begins,
    ends,
    isSignedToday,
  }: Collecting): Entitlement => ({
    ID: order.ID,
    order_id: order.ID,
    shop_id: order.ShopID,
    shop_name: order.shopName ?? '',
    integral_id: order.points_setup!,
    sign_number: total,
    sign_integral_number: daily,
    have_number: have,
    surplus_number: left,
    created_at: inBeijing(begins || order.CreatedAt),
    name: order.GoodsName,
    GoodsBannerImgs: order.GoodsBannerImgs ?? '',
    goods_id: order.GoodsID,
    paidTime: hasHappened(order.paidTime) ? order.paidTime : order.CreatedAt,
    acti_time: begins,
    over_time: ends,
    is_signed: isSignedToday,
    ...priceOf(order),
  })

  app.get('/user/getUserOrderSign', async request => {
    // Sorted by descending order ID before list picks the rows. The reshaping comes last because
    // the filters read phase, which the finished rows no longer have.
    const found = collectingOf(mall, own(request)).sort((a, b) => b.order.ID - a.order.ID)
    const { list: rows, total } = list(found, inputOf(request), rules)
    return { reintegral: rows.map(shown), total }
  })

  // An order that doesn't exist, one of another buyer and one without points get the same refusal,
  // so the reply doesn't reveal which it was.
  function ownCollecting(user: number, order: unknown) {
    const found = store.orders.find(order)
    const points = found?.userID === user ? collecting(mall, found) : undefined
    if (!points) throw new Refusal('签到记录不存在')
    return points
  }

  app.get('/user/findIntegralSign', async request => {
    const { userType, id } = sessions.of(request)
    // This request carries no user_id to compare. The kind of user has to be checked first, since
    // ownCollecting compares bare numbers and an owner's ID could equal a buyer's.
    if (userType !== buyer) throw new Refusal('签到记录不存在')
    return { reintegral: shown(ownCollecting(id, inputOf(request).ID)) }
  })

  /** Signs for today: once, whatever the number of phones. */
  app.put('/user/updateSignDate', async request => {
    const { order_id } = inputOf(request)
    const user = own(request)
    const points = ownCollecting(user, order_id)
    // Signing too early is an error, but signing after the end or twice in a day is a normal
    // reply, with a code in the field that otherwise holds the days.
    if (points.phase === 'waiting') throw new Refusal('积分尚未激活')
    if (points.phase === 'over') return { reintegral: endedAlready }
    if (points.isSignedToday) return { reintegral: signedAlready }
    // No await stands between the check of isSignedToday and this call, so requests from two
    // phones can't both get past the check.
    collectToday(mall, points)
    // Looked up again, so that the days in the reply include the one just signed.
    return { reintegral: ownCollecting(user, order_id).days() }
  })

  // Both waiting and open orders count, as both still have points to give.
  const openPoints = (user: number) => collectingOf(mall, user).filter(({ phase }) => phase !== 'over')

  app.get('/user/getUserStatistics', async request => {
    const user_id = own(request)
    const entries = entriesOf(store, { user_id })
    const open = openPoints(user_id)
    // A setup belongs in the statistics if it has entries in the ledger or an order with points to
    // come, so both sources are joined and the Set drops repeats. A setup with open orders alone
    // still gets a row.
    const setups = [
      ...entries.map(({ integral_id }) => integral_id),
      ...open.map(({ order }) => order.points_setup!),
    ]
    return {
      result: [...new Set(setups)].map(id => {
        const { given, spent } = figures(entries.filter(({ integral_id }) => integral_id === id))
        const left = open.filter(({ order }) => order.points_setup === id)
        return {
          integral_id: id,
          have_integral: given,
          use_integral: spent,
          SumSurplusNumber: left.reduce((sum, points) => sum + points.left, 0),
        }
      }),
    }
  })

  app.get('/user/getUserOrderSignShop', async request => {
    const user_id = own(request)
    const open = openPoints(user_id)
    const shops = [
      ...entriesOf(store, { user_id }).map(({ shop_id }) => shop_id),
      ...open.map(({ order }) => order.ShopID),
    ]
    // The shop IDs go through list before the rows are built, so balances are worked out just for
    // the shops it returns, while total comes from the whole set.
    const found = list([...new Set(shops)], inputOf(request))
    return {
      total: found.total,
      reintegral: found.list.map(shop_id => {
        const shop = store.shops.find(shop_id)
        const left = open.filter(({ order }) => order.ShopID === shop_id)
        return {
          shop_id,
          head_img: shop?.head_img ?? '',
          name: shop?.name ?? '',
          integralres: balance(store, user_id, shop_id),
          have_number: figures(entriesOf(store, { user_id, shop_id })).given,
          un_have_number: left.reduce((sum, points) => sum + points.left, 0),
        }
      }),
    }
  })

  // Despite its name, list holds a single number here: the buyer's balance at one shop.
  app.get('/user/getUserIntegral', async request => ({
    list: balance(store, own(request), number(inputOf(request).shop_id)),
  }))

  /** What the goods page offers. */
  app.get('/user/getIntegralSkus', async request => {
    const input: Input = inputOf(request)
    // A request without shop_id gets the rules of all shops for these goods. The lookup below
    // relies on the setup of each active rule being in the store.
    const found = activeRules(mall, number(input.goods_id))
    return {
      list: found
        .filter(({ shop_id }) => text(input.shop_id) === '' || shop_id === number(input.shop_id))
        .map(rule => {
          const { integral_logo, dead_line } = store.pointsSetups.find(rule.integral_id)!
          return { ...rule, IntegralRes: rule.rebate, integral_logo, dead_line }
        }),
    }
  })

  /** A video's address, whole: players take no other. */
  const withVideo =
    (request: FastifyRequest) =>
    <T extends { video_url: string }>(row: T) => ({
      ...row,
      video_url: new URL(row.video_url, originOf(request)).href,
    })

  app.get('/user/getAdvertList', async request =>
    list(store.adverts.all().map(withVideo(request)), inputOf(request), {
      filters: {
        // Values from a query arrive as text, so each is converted before the strict comparison.
        shop_id: ({ shop_id }, shop) => shop_id === number(shop),
        status: ({ status }, wanted) => status === number(wanted),
        is_start: ({ is_start }, wanted) => is_start === flag(wanted),
      },
    }),
  )

  const openGift = () => store.newUserGifts.all().find(({ is_on }) => is_on)
  app.get('/user/findNewUserIntegralSign', async request => {
    const gift = openGift()
    // With no gift switched on the field is undefined, and JSON leaves it out.
    return { renuis: gift && withVideo(request)(gift) }
  })
  app.get('/user/findNewUserIntegralSku', async () => {
    const gift = openGift()
    return { reintegral: gift && { goods_id: gift.goods_id, watch_time: gift.watch_time } }
  })
}
