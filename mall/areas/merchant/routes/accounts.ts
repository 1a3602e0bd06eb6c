/*
 * Answers an owner's questions about the shop's orders and money. Nothing here stores a movement
 * of money: flows are worked out from the orders on each request, then filtered by date, summed,
 * or grouped by day or month. Only the notes on flows are kept, tied to them by the flow's ID.
 * Reading goes through ownOrders, which refuses before it touches the orders; the route that
 * writes notes makes its own check.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { hour } from '../../../../src/common/dates'
import { yuan } from '../../../../src/common/money'
import { owner } from '../../../../src/common/session'
import { orderAmounts } from '../../../../src/features/order/summary'
import { inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list } from '../../../store'
import { countOrders } from '../../order/lists'
import { dateIn, type Flow, flowsOf, sumOf } from '../flows'

function totals(flows: Flow[]) {
  const count = (status: 1 | 2) => flows.filter(({ order_status }) => order_status === status).length
  return {
    in_money: sumOf(flows, 1),
    in_money_count: count(1),
    out_money: sumOf(flows, 2),
    out_money_count: count(2),
  }
}

/** Dates come as the calendar's, without a zone. */
const momentOf = (date: string) => Date.parse(`${date.replace(' ', 'T')}+08:00`)

/** The days or months in which money moved, the latest first. */
function periods(flows: Flow[], length: number, within: string) {
  // Groups by the first characters of the calendar date: a length of 10 gives days, 7 gives
  // months. A payment at 2026-05-01T17:00:00Z falls on 2026-05-02 in Beijing, so it counts for
  // that day.
  const groups = new Map<string, Flow[]>()
  for (const flow of flows) {
    const period = dateIn(flow.CreatedAt).slice(0, length)
    // An empty within matches each period, so a request without a month or year gets them all.
    if (period.startsWith(within)) groups.set(period, [...(groups.get(period) ?? []), flow])
  }
  // Periods are written year first with fixed widths, so comparing them as text puts them in order
  // of time.
  return [...groups]
    .sort(([a], [b]) => b.localeCompare(a))
    .map(([period, moved]) => {
      const { in_money, in_money_count, out_money, out_money_count } = totals(moved)
      return {
        period,
        In_money: in_money,
        In_money_count: in_money_count,
        Out_money: out_money,
        Out_money_count: out_money_count,
      }
    })
}

/** The figures and the money of a shop, for its owner alone. */
export function accounts(app: FastifyInstance, { store, speaker, now }: Mall) {
  function ownOrders(request: FastifyRequest) {
    const { userType, shop } = speaker(request)
    const { ShopID, shop_id } = inputOf(request)
    // The shop must be named, under either spelling, and be the speaker's own; leaving it out is
    // refused too.
    if (userType !== owner || number(ShopID ?? shop_id) !== shop) throw new Refusal('权限不足')
    return store.orders.all().filter(order => order.ShopID === shop)
  }

  // The client reads these fields under misleading names.
  app.get('/order/getShopOrderMoney', async request => {
    const orders = ownOrders(request)
    const { WaitPay, WaitSent, WaitGet, ReturnGoods } = countOrders(orders, {})
    // Orders whose is_money is 1 are left out. A refunded order among the rest adds its amount and
    // takes it away again, so it comes to 0.
    const underWay = flowsOf(orders.filter(({ is_money }) => is_money !== 1))
    const toCome = sumOf(underWay, 1) - sumOf(underWay, 2)
    return {
      money: { Money: WaitPay, UnPay: WaitSent, Deliver: WaitGet, AfterSales: toCome, Unsign: ReturnGoods },
    }
  })

  app.get('/order/getShopOrderPay', async request => {
    // A paid_time that cannot be parsed gives NaN, and the comparison is then false, so such an
    // order drops out.
    const latest = ownOrders(request).filter(({ paid_time }) => Date.parse(paid_time) > now() - hour)
    // The sum goes through yuan here, unlike the amounts of the other routes. A buyer with two
    // orders in the hour counts twice in payordernum and once in paypernum.
    return {
      money: Number(yuan(latest.reduce((sum, order) => sum + orderAmounts(order).due, 0))),
      payordernum: latest.length,
      paypernum: new Set(latest.map(({ userID }) => userID)).size,
    }
  })

  /** The movements within the dates that a request names, the latest first. */
  function ownFlows(request: FastifyRequest) {
    const { BeginTime, EndTime } = inputOf(request)
    const from = text(BeginTime) ? momentOf(text(BeginTime)) : -Infinity
    // The extra second makes the end inclusive: with 23:59:59 the limit is midnight, and a
    // movement at 23:59:59.500 still counts. A missing date leaves its side open.
    const to = text(EndTime) ? momentOf(text(EndTime)) + 1000 : Infinity
    // When times are equal the higher ID comes first, which puts a refund before its own payment.
    return flowsOf(ownOrders(request))
      .filter(({ CreatedAt }) => Date.parse(CreatedAt) >= from && Date.parse(CreatedAt) < to)
      .sort((a, b) => b.CreatedAt.localeCompare(a.CreatedAt) || b.ID - a.ID)
  }
  // Flow IDs come from order IDs, so a note finds its flow again on later requests: order 12 has
  // flow 24 for the payment and 25 for the refund.
  const noteOf = (flow: number) => store.flowNotes.all().find(note => note.flow === flow)

  app.get('/goods_capital_flow/getGoodsCapitalFlowList', async request => {
    const rows = ownFlows(request).map(flow => ({ ...flow, notes: noteOf(flow.ID)?.notes ?? '' }))
    return list(rows, inputOf(request))
  })
  app.get('/goods_capital_flow/getGoodsCapitalFlow', async request => totals(ownFlows(request)))

  app.get('/goods_capital_flow/GetDateGoods_capital_flow', async request => {
    const input = inputOf(request)
    // Only the year and month of DateMonth count, so a full date such as 2026-05-17 also selects
    // 2026-05.
    const days = periods(flowsOf(ownOrders(request)), 10, text(input.DateMonth).slice(0, 7))
    return list(
      days.map(({ period, ...day }) => ({ Dates: `${period}T00:00:00+08:00`, ...day })),
      input,
    )
  })
  app.get('/goods_capital_flow/GetYearGoods_capital_flow', async request => {
    const input = inputOf(request)
    const months = periods(flowsOf(ownOrders(request)), 7, text(input.DateYear).slice(0, 4))
    return list(
      months.map(({ period, ...month }) => ({ Months: period, ...month })),
      input,
    )
  })

  app.put('/goods_capital_flow/updateGoodsCapitalFlow', async request => {
    const { userType, shop } = speaker(request)
    const input = inputOf(request)
    const [flow, notes] = [number(input.ID), text(input.notes)]
    // The shop comes from the speaker, not from the input, so a flow of another shop is refused
    // just like one that does not exist.
    const own = store.orders.all().filter(({ ShopID }) => ShopID === shop)
    if (userType !== owner || !flowsOf(own).some(({ ID }) => ID === flow)) throw new Refusal('记录不存在')
    // A flow has one note at most through this route: a second one replaces the text of the first.
    const known = noteOf(flow)
    return known ? store.flowNotes.update(known.ID, { notes }) : store.flowNotes.create({ flow, notes })
  })
}
