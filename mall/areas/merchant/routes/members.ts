/*
 * Tells a shop who its members are, what they have spent and when they joined. Each route starts
 * from ownMembers, which checks the speaker and then works the figures out anew from buyers and
 * orders. Nothing is stored here.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify'
import { role } from '../../../../src/common/roles'
import { buyer, type UserRecord } from '../../../../src/common/session'
import { phoneHide } from '../../../../src/common/text'
import { inputOf, number } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list } from '../../../store'
import { dateIn, type Flow, flowsOf, sumOf } from '../flows'

/**
 * A refunded order counts on both sides, so it adds nothing to what was spent.
 */
const spent = (flows: Flow[]) => sumOf(flows, 1) - sumOf(flows, 2)

/** Who buys at a shop or belongs to it, and what they have spent: for those who look after its members. */
export function members(app: FastifyInstance, { store, speaker, now }: Mall) {
  function ownMembers(request: FastifyRequest) {
    const { userType, shop, may } = speaker(request)
    // The request must name the speaker's own shop, besides the role for members.
    if (userType === buyer || !may(role.members) || number(inputOf(request).shop_id) !== shop)
      throw new Refusal('权限不足')
    const orders = store.orders.all()
    // A set, so that a buyer with several orders here appears once. Those who belong to the shop
    // are listed even without an order.
    const customers = new Set(orders.flatMap(one => (one.ShopID === shop ? one.userID : [])))
    return store.buyers
      .all()
      .filter(({ ID, shop_id }) => shop_id === shop || customers.has(ID))
      .sort((a, b) => b.CreatedAt!.localeCompare(a.CreatedAt!))
      .map(user => memberOf(user, shop))
  }

  // The first amount covers the buyer's orders at all shops, the second only those at this shop.
  function memberOf({ ID, username, nickname, avatar, mobile, CreatedAt }: UserRecord, shop: number) {
    const own = store.orders.all().filter(({ userID }) => userID === ID)
    return {
      ID,
      username,
      nickname,
      avatar,
      mobile: phoneHide(mobile),
      CreatedAt: CreatedAt!,
      amount: spent(flowsOf(own)),
      amount_in_shop: spent(flowsOf(own.filter(({ ShopID }) => ShopID === shop))),
    }
  }
  const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0)

  app.get('/shopuser/getUserConsumptionCount', async request => {
    const all = ownMembers(request)
    return {
      member: all.length,
      amount: sum(all.map(({ amount }) => amount)),
      amount_in_shop: sum(all.map(({ amount_in_shop }) => amount_in_shop)),
    }
  })
  app.get('/shopuser/getUserConsumptionCountList', async request =>
    list(ownMembers(request), inputOf(request)),
  )

  /** The months before this one, the latest first. */
  app.get('/shopuser/getBeforeMonthUserCountList', async request => {
    const { last_month_start, last_month_count } = inputOf(request)
    const joined = ownMembers(request).map(({ CreatedAt }) => dateIn(CreatedAt).slice(0, 7))
    // Year and month are those of the shops' calendar, which may already be in the next month
    // while UTC is not.
    const [year, month] = dateIn(new Date(now()).toISOString()).split('-').map(Number)
    // At most 24 months are given. A count of zero gives an empty list.
    return Array.from({ length: Math.min(24, number(last_month_count)) }, (_, index) => {
      // Date.UTC carries months below zero into the year before. In May 2026 with a start of 1,
      // index 0 gives 2026-04 and index 4 gives 2025-12. Working in UTC keeps toISOString on the
      // same day.
      const first = new Date(Date.UTC(year, month - 1 - number(last_month_start) - index, 1))
      const label = first.toISOString().slice(0, 7)
      // Months in which nobody joined stay in the list with a count of 0.
      return { month: label, count: joined.filter(one => one === label).length }
    })
  })
}
