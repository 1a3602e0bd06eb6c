import { beijing, day, nextMidnight, unsetTime } from '../../../src/common/dates'
import { type OrderState, stateOf } from '../../../src/features/order/records'
import type { PointsRule } from '../../../src/features/points/records'
import type { Mall, Store } from '../../mall'
import type { Order } from '../order/tables'
import type { Entry } from './tables'

const sum = (entries: Entry[]) => entries.reduce((total, { points }) => total + points, 0)

export const entriesOf = ({ ledger }: Store, fields: Partial<Entry>) =>
  ledger
    .all()
    .filter(entry => Object.entries(fields).every(([name, value]) => entry[name as keyof Entry] === value))

/** What a buyer can spend at a shop. */
export const balance = (store: Store, user_id: number, shop_id: number) =>
  sum(entriesOf(store, { user_id, shop_id }))

/** What a buyer was given, and what of it is spent. */
export function figures(entries: Entry[]) {
  const given = entries.filter(({ kind }) => kind !== 'spent' && kind !== 'returned')
  return { given: sum(given), spent: sum(given) - sum(entries) }
}

/** Writes down what an order takes, and the same again when it ends without the goods. */
export function spend({ store }: Mall, order: Order, points: number, integral_id: number) {
  if (!points) return
  const { userID: user_id, ShopID: shop_id, ID: order_id } = order
  store.ledger.create({ user_id, shop_id, integral_id, order_id, kind: 'spent', points: -points })
}

export function unspend({ store }: Mall, order: Order) {
  const entries = entriesOf(store, { order_id: order.ID }).filter(
    ({ kind }) => kind === 'spent' || kind === 'returned',
  )
  const points = -sum(entries)
  if (!points) return
  const { user_id, shop_id, integral_id, order_id } = entries[0]
  store.ledger.create({ user_id, shop_id, integral_id, order_id, kind: 'returned', points })
}

/** Somebody has led a buyer to goods that give points, and gets some too. */
export function reward({ store }: Pick<Mall, 'store'>, order: Order, user_id: number, points: number) {
  if (!points) return
  const { ShopID: shop_id, ID: order_id, points_setup: integral_id = 0 } = order
  store.ledger.create({ user_id, shop_id, integral_id, order_id, kind: 'shared', points })
}

/** What an order of so many pieces will give its buyer, and how much of it a day. */
type Giving = Pick<PointsRule, 'integral_id' | 'rebate' | 'sign_integral_number' | 'watch_time'>
export const earned = (rule: Giving, pieces: number) => ({
  points_setup: rule.integral_id,
  points_earned: rule.rebate * pieces,
  points_daily: Math.max(1, rule.sign_integral_number),
  watch_time: rule.watch_time,
})

const withoutPoints: OrderState[] = [
  'unpaid',
  'cancelled',
  'paying',
  'paymentFailed',
  'paymentClosed',
  'refunding',
  'refunded',
]
const undecided: OrderState[] = ['returnAsked', 'returning', 'exchangeAsked', 'exchanging', 'refundAsked']

const dayOf = (time: number) => Math.floor((time + beijing) / day)

/** Points are collected by whole days: the first one after this moment. */
export const firstDayAfter = (time: number) => new Date(nextMidnight(time)).toISOString()

/** Points wait as long as the goods may still come back. */
export const pointsStart = (received: string) => firstDayAfter(Date.parse(received) + 7 * day)

/** The last second before a day begins. */
const endBefore = (dayNumber: number) => new Date(dayNumber * day - beijing - 1000).toISOString()

/** The points of an order on their way to its buyer; nothing for an order that gives none. */
export function collecting({ store, now }: Mall, order: Order) {
  const { points_earned: total, points_daily: daily, points_start } = order
  if (!total || !daily || withoutPoints.includes(stateOf(order)!)) return
  const signed = entriesOf(store, { order_id: order.ID, kind: 'signed' })
  const have = sum(signed)
  const days = Math.ceil(total / daily)

  const isHeld = undecided.includes(stateOf(order)!) && (points_start ?? '') > order.return_change_time
  const start = points_start && !isHeld ? Date.parse(points_start) : Infinity
  const today = dayOf(now()) - dayOf(start)
  const phase = start > now() ? 'waiting' : today < days ? 'open' : 'over'
  const signedDays = signed.map(({ CreatedAt }) => dayOf(Date.parse(CreatedAt)) - dayOf(start))
  return {
    order,
    total,
    daily,
    have,
    left: total - have,
    phase: phase as 'waiting' | 'open' | 'over',
    begins: start === Infinity ? '' : new Date(start).toISOString(),
    ends: start === Infinity ? '' : endBefore(dayOf(start) + days),
    isSignedToday: signedDays.includes(today),
    /** One sign for each day until today: 1 for a day that was signed. */
    days: () =>
      Array.from({ length: today + 1 }, (_, index) => (signedDays.includes(index) ? '1' : '0')).join(''),
  }
}
export type Collecting = NonNullable<ReturnType<typeof collecting>>

export const collectingOf = (mall: Mall, user: number) =>
  mall.store.orders
    .all()
    .filter(({ userID }) => userID === user)
    .flatMap(order => collecting(mall, order) ?? [])

/** Pays the points of today, as many as the mall itself has computed. */
export function collectToday(mall: Mall, { order, daily, left }: Collecting) {
  return mall.store.ledger.create({
    user_id: order.userID,
    shop_id: order.ShopID,
    integral_id: order.points_setup ?? 0,
    order_id: order.ID,
    kind: 'signed',
    points: Math.min(daily, left),
    CreatedAt: new Date(mall.now()).toISOString(),
  })
}

/** A moment as its readers cut it: in Beijing's time, up to the fraction. */
export const inBeijing = (time: string) =>
  time && time !== unsetTime ? new Date(Date.parse(time) + beijing).toISOString().replace('Z', '+08:00') : ''
