/*
 * Lets a shop set up its points, have them approved, issue them, ask for more and bind goods and
 * their variants to them, and gives the operator two desks to decide on what was asked. A setup
 * goes from waiting to approved or refused at the desk, and the shop itself then switches between
 * approved and issued. Goods can be bound once the setup is approved, and rules for variants need
 * bound goods. Requests reach records through helpers that compare them with the speaker's shop.
 * Whatever changes a promise of points also refreshes what the item shows.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { unsetTime } from '../../../../src/common/dates'
import { role } from '../../../../src/common/roles'
import { owner } from '../../../../src/common/session'
import { type PointsRule, type PointsSetup, setupStatus } from '../../../../src/features/points/records'
import type { Desk } from '../../../area'
import { allFields, fields, flag, inputOf, number, type Shape, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list } from '../../../store'
import { isPointsGoods, issuedTotal, setIssue, setupOf, showPromise } from '../bindings'

/**
 * Lists what a shop may write in its setup. Status, shop and issue date are missing on purpose:
 * sent along in a request, they are not taken over from it by this shape.
 */
const written: Shape<
  Pick<
    PointsSetup,
    'integral_name' | 'integral_logo' | 'integral_cover' | 'issue_total' | 'dead_line' | 'remark'
  >
> = {
  integral_name: text,
  integral_logo: text,
  integral_cover: text,
  issue_total: number,
  dead_line: text,
  remark: text,
}

function checkSetup({
  integral_name,
  integral_logo,
  integral_cover,
  issue_total,
  dead_line,
  remark,
}: PointsSetup) {
  if (!integral_name || !integral_logo || !integral_cover || !remark) throw new Refusal('积分配置不完整')
  // isInteger also turns away NaN, which a plain comparison with 1 would let through.
  if (!Number.isInteger(issue_total) || issue_total < 1) throw new Refusal('积分数量不能小于等于0')
  if (!Date.parse(dead_line)) throw new Refusal('有效期不正确')
}

/**
 * Both limits apply to the addition, not to the new total, and are allowed themselves. With
 * 500,000 issued, a shop may ask for totals from 510,000 to 10,500,000.
 */
const leastTopUp = 10_000
const mostTopUp = 10_000_000

/** Market service: a shop sets up its points, asks for more and binds goods to them. */
export function shopPoints(app: FastifyInstance, mall: Mall) {
  const { store, speaker, visitor, now } = mall
  const time = () => new Date(now()).toISOString()

  /** All who work for a shop see its points; who looks after its goods also changes them. */
  function shopOf(request: FastifyRequest) {
    const { shop } = speaker(request)
    if (!shop) throw new Refusal('没有权限')
    return shop
  }
  // The role is checked first, then the shop, so staff who may read the points but lack this role
  // can't change them.
  function ownShop(request: FastifyRequest) {
    if (!speaker(request).may(role.shop)) throw new Refusal('没有权限')
    return shopOf(request)
  }
  // The setup is found through the speaker's shop and the ID is merely compared, so the ID of
  // another shop's setup gets a refusal and never that setup.
  function ownSetup(request: FastifyRequest, id: unknown) {
    const setup = setupOf(mall, ownShop(request))
    if (!setup || setup.ID !== number(id)) throw new Refusal('积分配置不存在')
    return setup
  }

  app.get('/user/getIntegralList', async request => {
    const setup = setupOf(mall, shopOf(request))
    const shop_name = store.shops.find(setup?.shop_id)?.name
    const input = inputOf(request)
    // A shop has one setup at most, so the list has one row or none. The status filter counts only
    // when StatusIsNotNull is set.
    return list(setup ? [{ ...setup, integral_id: setup.ID, shop_name }] : [], input, {
      filters: {
        integral_status: ({ integral_status }, wanted) =>
          !flag(input.StatusIsNotNull) || integral_status === number(wanted),
      },
    })
  })

  app.get('/user/findIntegral', async request => ({ reintegral: ownSetup(request, inputOf(request).ID) }))

  app.post('/user/createIntegral', async request => {
    const shop_id = ownShop(request)
    // One setup for each shop: the lookups by shop in this code rely on it.
    if (setupOf(mall, shop_id)) throw new Refusal('店铺已有积分配置')
    const setup = {
      ...allFields(inputOf(request), written),
      shop_id,
      integral_status: 0,
      issue_date: unsetTime,
    }
    // The cast covers the ID, which the store hasn't given yet; checkSetup doesn't read it.
    checkSetup(setup as PointsSetup)
    return { id: store.pointsSetups.create(setup).ID }
  })

  /** A shop changes what isn't approved, and then decides whether its points are issued; no more than that. */
  app.put('/user/updateIntegralNotNull', async request => {
    const input = inputOf(request)
    const setup = ownSetup(request, input.ID)
    const to = number(input.integral_status)
    const { waiting, refused, approved, issued, expired } = setupStatus
    // From these statuses a shop can go nowhere but back to waiting, so approval has to come from
    // the desk. Editing a refused or expired setup puts it up for a new decision.
    if ([waiting, refused, expired].some(status => status === setup.integral_status)) {
      if (to !== waiting) throw new Refusal('积分配置需要先通过审核')
      const changed = { ...setup, ...fields(input, written), integral_status: waiting }
      // The operator decides on what was submitted; the same once more, after a lost answer, is no change.
      const isSame = JSON.stringify(changed) === JSON.stringify(setup)
      // The comparison as JSON works because spreading over a copy of setup keeps its keys in
      // their places, so equal values give equal text.
      if (setup.integral_status === waiting && !isSame) throw new Refusal('正在审核，暂时不能更改')
      checkSetup(changed)
      // Written only after the check has passed; a refused change leaves the stored setup as it
      // was.
      return Object.assign(setup, changed)
    }
    // After approval the other fields in the request are ignored, and just the switch between
    // approved and issued remains.
    if (to !== approved && to !== issued) throw new Refusal('审核通过后不可更改')
    // Has to come before setIssue is given the new status, as it compares with the old one.
    // Issuing what is issued already keeps the first date.
    if (to === issued && setup.integral_status !== issued) setup.issue_date = time()
    setIssue(mall, setup, to)
    return setup
  })

  const reviewOf = (setup: PointsSetup) =>
    store.setupReviews.all().find(({ integral_id }) => integral_id === setup.ID)

  /** Makes the review of a setup, or opens it again: the operator looks at what waits. */
  function askForReview(request: FastifyRequest) {
    const setup = ownSetup(request, inputOf(request).integral_id)
    if (setup.integral_status !== setupStatus.waiting) throw new Refusal('积分配置不在审核中')
    // The new values overwrite an earlier refusal and its reason. Asking twice while the review is
    // open changes nothing, and no second review arises.
    const open = { integral_id: setup.ID, examine_status: 0, fail_reason: '' }
    const review = reviewOf(setup)
    return review ? Object.assign(review, open) : store.setupReviews.create(open)
  }
  // Creating and updating do the same, so a client needn't know whether a review exists.
  app.post('/user/createIntegralExamine', async request => askForReview(request))
  app.put('/user/updateIntegralExamine', async request => askForReview(request))

  app.get('/user/getIntegralExamineList', async request => {
    const review = reviewOf(ownSetup(request, inputOf(request).integral_id))
    return list(review ? [review] : [], {})
  })

  app.get('/user/findShopIntegralStatics', async request => {
    const setup = setupOf(mall, ownShop(request))
    return { reintegral: setup && { ID: setup.ID, shop_integral_number: issuedTotal(mall, setup.shop_id) } }
  })

  app.post('/user/createIntegralProcessExamine', async request => {
    const input = inputOf(request)
    const { userType, id, shop } = speaker(request)
    const setup = ownSetup(request, input.integral_id)
    if (setup.integral_status !== setupStatus.issued) throw new Refusal('积分配置应处于发行状态')
    const integral_number = number(input.integral_number)
    // The client sends the new total, and the addition is worked out against what is issued now.
    // Requests still undecided don't count, so two made in a row from 500,000, for 510,000 and
    // 520,000, add 30,000 if both are approved.
    const wished = integral_number - issuedTotal(mall, shop)
    // The integer test also catches input that is no number, and a total below the present one
    // fails as a negative addition.
    if (!Number.isInteger(wished) || wished < leastTopUp || wished > mostTopUp)
      throw new Refusal('增加数量不在指定范围内')
    // Says how to read oper_id: the shop's ID when the owner asked, otherwise the ID of the person
    // who did.
    const is_shop = userType === owner
    return store.topUps.create({
      integral_id: setup.ID,
      shop_id: shop,
      integral_number,
      wished,
      status: 0,
      reason: '',
      oper_id: is_shop ? shop : id,
      is_shop,
      created_at: time(),
      updated_at: time(),
    })
  })

  app.get('/user/getIntegralProcessExamineList', async request => {
    const shop = ownShop(request)
    const asked = store.topUps.all().filter(({ shop_id }) => shop_id === shop)
    // The filter above made a new array, so reversing it in place leaves the store's rows in their
    // order.
    return list(asked.reverse(), inputOf(request), {
      filters: { status: ({ status }, wanted) => status === number(wanted) },
    })
  })

  /** A shop sees what it has bound, everybody else what there is to buy. */
  app.get('/user/getIntegralGoodsList', async request => {
    const asking = visitor(request)
    const input = inputOf(request)
    const asked = number(input.shop_id)
    // The shop's own view needs the role and either no shop_id or its own. An owner who looks at
    // another shop gets 0 here and sees what a buyer would.
    const shop = asking?.may(role.shop) && (!asked || asked === asking.shop) ? asking.shop : 0
    if (!shop) {
      const offered = store.goods
        .all()
        .filter(item => isPointsGoods(item) && (!asked || item.ShopID === asked))
      return list(
        offered.map(item => ({ ...item, goods_id: item.ID, status: 1 })),
        input,
      )
    }
    // Fields of the binding come after those of the item and win. Without IsUser, status and
    // reason are therefore the binding's; with it, they go under longer names and the item's own
    // status stays visible.
    const rows = store.boundGoods
      .all()
      .filter(({ shop_id }) => shop_id === shop)
      .map(({ ID, goods_id, status, reason, CreatedAt }) => ({
        ...store.goods.find(goods_id)!,
        goods_id,
        ...(flag(input.IsUser)
          ? {
              integral_goods_id: ID,
              integral_goods_status: status,
              integral_goods_reason: reason,
              integral_goods_created_at: CreatedAt,
            }
          : { status, reason }),
      }))
    return list(rows.reverse(), input, { filters: { goods_id: (row, id) => row.goods_id === number(id) } })
  })

  // The first match is enough, because createIntegralGoods returns an existing binding and makes
  // no second one.
  const boundOf = (id: unknown) => store.boundGoods.all().find(({ goods_id }) => goods_id === number(id))
  app.get('/user/getIsIntegralGoods', async request => {
    const bound = boundOf(inputOf(request).goods_id)
    return { reintegral: bound && { goods_id: bound.goods_id } }
  })

  function ownGoods(request: FastifyRequest, id: unknown) {
    const shop = ownShop(request)
    const item = store.goods.find(id)
    // An unknown ID gives undefined, which differs from every shop, so missing goods and those of
    // others are refused alike.
    if (item?.ShopID !== shop) throw new Refusal('商品不存在')
    return item
  }

  app.post('/user/createIntegralGoods', async request => {
    const { ID: goods_id, ShopID: shop_id } = ownGoods(request, inputOf(request).goods_id)
    // Statuses are compared by size, so approved and those numbered above it pass. A shop without
    // a setup counts as 0 and is refused.
    if ((setupOf(mall, shop_id)?.integral_status ?? 0) < setupStatus.approved)
      throw new Refusal('积分配置未通过审核')
    return (
      boundOf(goods_id) ?? store.boundGoods.create({ shop_id, goods_id, status: 1, reason: '', is_off: 0 })
    )
  })

  app.put('/user/updateIntegralGoodsNotNull', async request => {
    const { ID } = ownGoods(request, inputOf(request).goods_id)
    const bound = boundOf(ID)
    if (!bound) throw new Refusal('商品未绑定积分')
    return Object.assign(bound, { status: 1 })
  })

  app.get('/user/getIntegralSkuList', async request => {
    const { ID } = ownGoods(request, inputOf(request).goods_id)
    return list(
      store.pointsRules.all().filter(({ goods_id }) => goods_id === ID),
      {},
    )
  })

  // What a shop may write in a rule. The remaining quantity is left out because it changes through
  // change_number.
  const ruled: Shape<Pick<PointsRule, 'rebate' | 'sign_integral_number' | 'watch_time' | 'max_value'>> = {
    rebate: number,
    sign_integral_number: number,
    watch_time: number,
    max_value: number,
  }

  function checkRule(rule: Pick<PointsRule, 'sku_id' | 'remaining' | keyof typeof ruled>) {
    const sku = store.skus.find(rule.sku_id)
    const { remaining, rebate, sign_integral_number: daily, watch_time, max_value } = rule
    if (!sku || ![remaining, rebate, daily, watch_time, max_value].every(Number.isInteger))
      throw new Refusal('积分规格不正确')
    // The quantity with points can't exceed the stock of the variant, and zero is allowed.
    if (remaining < 0 || remaining > sku.Stock) throw new Refusal('绑定积分规格数量不能超过规格库存')
    if (max_value < 0 || max_value > sku.price) throw new Refusal('最大可用的积分限额不能大于规格售价')
    // A rebate of 0 is allowed and leaves the daily share unchecked. Otherwise the share lies
    // between 1 and the rebate: for a rebate of 25, 10 and 25 pass, while 0 and 26 don't.
    if (rebate < 0 || (rebate && (daily < 1 || daily > rebate))) throw new Refusal('每次签到可获积分数不正确')
    if (rebate && (watch_time < 1 || watch_time > 60)) throw new Refusal('观看时间范围为1-60')
  }

  app.post('/user/createIntegralSku', async request => {
    const input = inputOf(request)
    const { ID: goods_id, ShopID: shop_id } = ownGoods(request, input.goods_id)
    const sku = store.skus.find(input.sku_id)
    // Goods have to be bound first. Binding demands an approved setup, which is what the lookup of
    // the setup below relies on.
    if (sku?.goodsID !== goods_id || !boundOf(goods_id)) throw new Refusal('商品规格不存在')
    const known = store.pointsRules.all().find(({ sku_id }) => sku_id === sku.ID)
    // A repeated request gets the existing rule back unchanged, even if it sends other values.
    if (known) return known
    const bind_number = number(input.bind_number)
    const rule = {
      ...allFields(input, ruled),
      shop_id,
      goods_id,
      sku_id: sku.ID,
      integral_id: setupOf(mall, shop_id)!.ID,
      bind_number,
      remaining: bind_number,
      status: 1,
      reason: '',
      is_off: 0,
      created_at: time(),
    }
    // Checked before the rule is stored; showPromise follows afterwards, so that it finds the new
    // rule.
    checkRule(rule)
    const made = store.pointsRules.create(rule)
    showPromise(mall, goods_id)
    return made
  })

  /** Orders go on meanwhile, so a quantity is changed and not set. */
  app.put('/user/updateIntegralSku', async request => {
    const input = inputOf(request)
    const rule = store.pointsRules.find(input.ID)
    // Besides checking the owner, this throws when no rule was found, which is why rule is taken
    // as present from here on.
    ownGoods(request, rule?.goods_id)
    const stock = store.skus.find(rule!.sku_id)?.Stock ?? 0
    // Kept between 0 and the stock. With a stock of 50 and 45 remaining, a change of 10 gives 50;
    // a change of -1000 gives 0.
    const remaining = Math.min(stock, Math.max(0, rule!.remaining + number(input.change_number)))
    const changed = { ...rule!, ...fields(input, ruled), remaining }
    // The check runs on a copy, so a refusal leaves the stored rule untouched.
    checkRule(changed)
    Object.assign(rule!, changed)
    showPromise(mall, rule!.goods_id)
    return rule
  })
}

/** What shops have asked the operator for. */
export function pointsDesks({ store, now }: Mall): Record<string, Desk> {
  // A shop that can't be found gives an empty name, so the desk still shows its request.
  const shopName = (ID: number) => store.shops.find(ID)?.name ?? ''
  return {
    points: {
      waiting: () =>
        store.setupReviews
          .all()
          .filter(({ examine_status }) => examine_status === 0)
          .map(({ ID, integral_id }) => {
            const setup = store.pointsSetups.find(integral_id)!
            const title = `${shopName(setup.shop_id)}：发行${setup.issue_total}积分`
            return { ID, title, pictures: [setup.integral_logo, setup.integral_cover] }
          }),
      decide(ID, isApproved, fail_reason) {
        const review = store.setupReviews.find(ID)
        const setup = store.pointsSetups.find(review?.integral_id)
        // Review and setup must both still be waiting. A decision sent twice, or one that comes
        // too late, is passed over without an error.
        if (review?.examine_status !== 0 || setup?.integral_status !== setupStatus.waiting) return
        Object.assign(review, { examine_status: isApproved ? 1 : 2, fail_reason })
        // Approval doesn't issue the points yet; the shop does that itself afterwards. A refused
        // setup can be edited, which makes it wait again.
        setup.integral_status = isApproved ? setupStatus.approved : setupStatus.refused
      },
    },
    topUp: {
      waiting: () =>
        store.topUps
          .all()
          .filter(({ status }) => status === 0)
          .map(({ ID, shop_id, wished }) => ({ ID, title: `${shopName(shop_id)}：追加${wished}积分` })),
      decide(ID, isApproved, reason) {
        const topUp = store.topUps.find(ID)
        // A top-up is decided once; a repeat changes neither its status nor its reason.
        if (topUp?.status !== 0) return
        const updated_at = new Date(now()).toISOString()
        // The setup's own issue_total stays as it is. An approved top-up counts through
        // issuedTotal, so its wished amount must not be added anywhere else.
        Object.assign(topUp, { status: isApproved ? 1 : 2, reason, updated_at })
      },
    },
  }
}
