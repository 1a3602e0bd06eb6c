// @vitest-environment happy-dom
import { setImmediate } from 'node:timers'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { numbersFrom } from '@/common/numbersFrom'
import { setStorage } from '@/common/session'
import { operate } from '@/features/order/operate'
import { cancel } from '@/features/order/operations'
import { type OrderRecord, orderStatus } from '@/features/order/records'
import { openApplication } from '@/runtime/device'
import { dialog } from '@/runtime/feedback'
import { pageKey, redirect } from '@/runtime/page'
import { type Page, stack } from '@/runtime/stack'
import { usePayment } from './usePayment'
import { usePaymentResult } from './usePaymentResult'

vi.mock('@/runtime/device')
vi.mock('@/runtime/feedback')
vi.mock('@/runtime/wait')
vi.mock('@/runtime/stack', async original => ({
  ...(await original<object>()),
  redirect: vi.fn(),
  back: vi.fn(),
  open: vi.fn(),
}))

/** A payment at the provider. */
interface Sum {
  out_trade_no: string
  orders: number[]
  total: number
  phone: number
  trade_state: 'NOTPAY' | 'USERPAYING' | 'SUCCESS' | 'PAYERROR'
  isNoted?: boolean
  /** How many questions come before the news. */
  lag: number
}

/** What a server makes of `attach`: the payment request that it knows may have none. */
const attachments: Record<string, (sum: Sum) => unknown> = {
  'all orders': ({ orders }) => orders.join(),
  'the first order': ({ orders }) => String(orders[0]),
  'a word of its own': () => '平台订单',
  'a number of its own': () => 5,
  nothing: () => undefined,
}

const headers = new Headers()
const lost = Symbol('no answer')
const refused = { code: 7, msg: '繁忙' }

/** A buyer with two phones, their orders at one mall, and a provider that the mall hears from in its own time. */
function openWorld(seed: number, attach: (sum: Sum) => unknown) {
  const random = numbersFrom(seed)
  const below = (limit: number) => Math.floor(random() * limit)
  const pick = <T>(list: readonly T[]) => list[below(list.length)]

  const orders = [11, 12, 13, 14].map(
    ID =>
      ({
        ID,
        order_id: `N${ID}`,
        userID: 5,
        ShopID: ID < 14 ? 301 : 308,
        GoodsName: '脐橙',
        price: 1000 + ID,
        total: 1,
        freight: 0,
        status: orderStatus.unpaid,
        pay_status: '',
        address_id: 1,
      }) as OrderRecord,
  )
  const orderOf = (id: unknown) => orders.find(({ ID }) => ID === Number(id))!
  const sums: Sum[] = []
  const faults: string[] = []
  /** Such a provider takes a number again for other orders; the others call it a repeated one. */
  const isLenient = attach === attachments['all orders'] && below(2) > 0
  /** Such a one has a record for each order; the others know the first one's number alone. */
  const isSpread = attach === attachments['all orders'] && below(2) > 0
  /** What it calls the total: all that was paid, what the first order costs, or nothing. */
  const totalOf = pick([(sum: Sum) => sum.total, (sum: Sum) => orderOf(sum.orders[0]).price, () => undefined])
  const isPaid = (id: number) =>
    sums.filter(sum => sum.trade_state === 'SUCCESS' && sum.orders.includes(id)).length

  const phones = [1, 2].map(() => ({
    storage: new Map<string, string>(),
    visit: undefined as Visit | undefined,
  }))
  let phone = 0
  let isDown = false
  let isClosed = false

  /** Paid or being paid on the other phone, and not known to the mall. */
  const unseen = () =>
    sums.filter(
      sum =>
        sum.phone !== phone &&
        !sum.isNoted &&
        (sum.trade_state === 'SUCCESS' || sum.trade_state === 'USERPAYING'),
    )
  /** A number is paid once, and not for orders that have ended. */
  const mayPay = ({ out_trade_no, orders }: Sum) =>
    !sums.some(sum => sum.out_trade_no === out_trade_no && sum.trade_state === 'SUCCESS') &&
    orders.every(id => orderOf(id).status === orderStatus.unpaid)
  function note(sum: Sum) {
    if (sum.trade_state !== 'SUCCESS' || sum.isNoted) return
    sum.isNoted = true
    for (const id of sum.orders) Object.assign(orderOf(id), { status: orderStatus.paid, pay_status: '1' })
  }

  const routes: Record<string, (input: Record<string, string>) => unknown> = {
    json: () => ({ ip: '1.1.1.1' }),
    findOrder: ({ ID }) => ({ reorder: orderOf(ID) }),
    getWxShopList: () => ({ list: [{ merchant_id: 'm' }] }),
    updateOrderStatus: ({ ID, status }) => {
      const order = orderOf(ID)
      if (order.status !== orderStatus.unpaid) return refused
      if (isPaid(order.ID)) faults.push(`${ID} is cancelled though it is paid`)
      order.status = Number(status)
    },
    updateOrderStatusAndProcess: ({ ID }) => {
      if (orderOf(ID).status !== orderStatus.unpaid) faults.push(`${ID} is set back to unpaid`)
    },
    wechatTransactionsH5: ({ out_trade_no, attach, amount }) => {
      const { total } = amount as unknown as { total: number }
      const known = sums.filter(sum => sum.out_trade_no === out_trade_no)
      if (known.some(sum => sum.trade_state === 'SUCCESS')) return refused
      if (!isLenient && known.some(sum => sum.total !== total)) return refused
      sums.push({
        out_trade_no,
        orders: attach.split(',').map(Number),
        total,
        phone,
        trade_state: 'NOTPAY',
        lag: 0,
      })
      return { resp: { h5_url: `https://pay.example/${sums.length - 1}` } }
    },
    getPaymentOrderWeChatList: ({ out_trade_no }) => {
      // Of what was paid elsewhere nobody else can tell.
      if (isClosed && !unseen().length) return refused
      const order = orders.find(({ order_id }) => order_id === out_trade_no)!
      const known = sums.filter(sum =>
        isSpread ? sum.orders.includes(order.ID) : sum.out_trade_no === out_trade_no,
      )
      const told = known.filter(sum => sum.lag-- <= 0 && sum.trade_state !== 'NOTPAY')
      const rows = told.map(sum => ({
        ID: 1,
        trade_state: sum.trade_state,
        total: isSpread ? order.price : totalOf(sum),
        attach: attach(sum),
      }))
      return { list: rows }
    },
  }
  async function serve(address: string, { body }: { body?: string }) {
    const { pathname, searchParams } = new URL(address, 'https://mall.example')
    const name = pathname.split('/').at(-1)!
    const isLost = isDown && below(6) === 0
    if (isLost && below(2)) throw lost
    if (!below(8)) sums.forEach(note)
    const input = body?.startsWith('{') ? JSON.parse(body) : Object.fromEntries(searchParams)
    const data = routes[name]?.(input)
    if (isLost) throw lost
    const answer = data === refused ? refused : { code: 0, msg: '', data: data ?? {} }
    return {
      status: 200,
      headers,
      text: async () => JSON.stringify(name === 'json' ? data : answer),
    }
  }
  vi.stubGlobal('fetch', serve)
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => phones[phone].storage.get(key) ?? null,
    setItem: (key: string, value: string) => void phones[phone].storage.set(key, value),
    removeItem: (key: string) => void phones[phone].storage.delete(key),
  })

  return {
    below,
    pick,
    orders,
    orderOf,
    sums,
    faults,
    isPaid,
    mayPay,
    unseen,
    note,
    phones,
    take(next: number) {
      phone = next
      // It takes longer than the news.
      if (sums.some(sum => sum.phone !== next)) sums.forEach(sum => (sum.lag = 0))
      setStorage({ uid: 5, utoken: 'token', userType: 1 })
      return phones[phone]
    },
    /** How the network and the provider's list are from now on. */
    trouble(down: boolean, closed: boolean) {
      isDown = down
      isClosed = closed
    },
  }
}

const settled = () => new Promise(resolve => setImmediate(resolve))

/** A page that stands on a phone, with what it is made of. */
function show<T>(make: () => T) {
  const events = ['show', 'hide', 'refresh', 'scroll', 'backPress']
  const page = {
    path: '',
    query: {},
    visible: true,
    listeners: Object.fromEntries(events.map(event => [event, new Set<() => void>()])),
  } as unknown as Page
  let made!: T
  const app = createApp({ setup: () => ((made = make()), () => null) })
  stack.splice(0, stack.length, page)
  app.provide(pageKey, page).mount(document.createElement('div'))
  return { page, made, close: () => app.unmount() }
}
const open = (ids: number[]) => ({ ids, ...show(() => usePayment(ids.join())) })
type Visit = ReturnType<typeof open>

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] })
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(undefined as never)
  vi.mocked(dialog).mockResolvedValue(true)
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

async function runCourse(seed: number, attach: (sum: Sum) => unknown) {
  vi.clearAllMocks()
  const world = openWorld(seed, attach)
  const { below, pick, orders, orderOf, sums, faults, isPaid } = world

  /** Nothing that a phone says is paid is unpaid. */
  async function checkWords(visit: Visit) {
    await settled()
    for (const { orders: all, open: left } of visit.made.payments)
      for (const order of all.filter(({ ID, status }) => !status && !left.some(other => other.ID === ID)))
        if (!isPaid(order.ID)) faults.push(`${order.ID} is called paid`)
    if (visit.made.stage === 'ended' && visit.made.failure?.trade_state === 'SUCCESS')
      faults.push('a success is called a failure')
    const [path, query] = vi.mocked(redirect).mock.calls.at(-1) ?? []
    vi.mocked(redirect).mockClear()
    if (!path?.includes('success')) return Boolean(path)
    const result = show(() => usePaymentResult(String(query!.orderid).split(',').map(Number)))
    await settled()
    if (result.made.isPaid)
      for (const { ID } of result.made.paid) if (!isPaid(ID)) faults.push(`${ID} is called paid at the end`)
    result.close()
    return true
  }

  /** The payer stands in the payment application. */
  function decide() {
    const address = vi.mocked(openApplication).mock.calls.at(-1)?.[0]
    vi.mocked(openApplication).mockClear()
    if (!address) return
    const sum = sums[Number(address.split('/').at(-1))]
    if (!world.mayPay(sum)) return
    sum.trade_state = pick(['SUCCESS', 'SUCCESS', 'NOTPAY', 'PAYERROR', 'USERPAYING'])
    sum.lag = below(3)
  }

  /** Somebody who has just paid on one phone waits before they pay the same on the other. */
  const isOutOfReach = (ids: number[]) =>
    world.unseen().some(sum => sum.orders.some(id => ids.includes(id)) && !ids.includes(sum.orders[0]))

  async function cancelFromList(id: number, seen = { ...orderOf(id) }) {
    const { close } = show(() => {})
    await operate(cancel, seen, {}, 'list')
    close()
  }

  const pages = [[11], [12], [13], [11, 12], [11, 12, 13], [12, 13], [12, 14], [11, 12, 14]]
  for (let step = 0; step < 12; step++) {
    // The payment page wants ten seconds between two payments.
    vi.setSystemTime(Date.now() + 11_000)
    const phone = world.take(below(2))
    world.trouble(below(3) === 0, below(4) === 0)
    if (!below(4)) sums.forEach(world.note)
    for (const sum of sums)
      if (sum.trade_state === 'USERPAYING' && below(2))
        sum.trade_state = world.mayPay(sum) ? pick(['SUCCESS', 'NOTPAY']) : 'NOTPAY'

    if (!below(5)) {
      const id = pick(orders).ID
      if (!isOutOfReach([id])) await cancelFromList(id)
      continue
    }
    if (!phone.visit || !below(3)) {
      phone.visit?.close()
      phone.visit = open(phone.visit && below(2) ? phone.visit.ids : pick(pages))
    } else {
      stack.splice(0, stack.length, phone.visit.page)
      phone.visit.page.listeners.show.forEach(listener => listener())
    }
    const { visit } = phone
    let isGone = await checkWords(visit)
    if (isGone || !visit.made.current || isOutOfReach(visit.ids)) {
      // Nothing is offered, or the buyer waits.
    } else if (['open', 'ended'].includes(visit.made.stage)) {
      if (below(4)) visit.made.doDeposit()
      else void visit.made.cancelorder()
      isGone = await checkWords(visit)
    } else if (visit.made.stage === 'paying' && visit.made.address) {
      visit.made.visit()
    }
    decide()
    if (!isGone && below(2)) {
      void visit.made.look()
      isGone = await checkWords(visit)
    }
    if (!isGone) continue
    visit.close()
    phone.visit = undefined
  }

  // In the end all news has arrived, and what is left can be paid or cancelled.
  world.take(0)
  world.trouble(false, below(2) > 0)
  for (const sum of sums) if (sum.trade_state === 'USERPAYING') sum.trade_state = 'NOTPAY'
  sums.forEach(world.note)
  for (const { ID } of orders.filter(({ status }) => status === orderStatus.unpaid)) {
    // A payment that was opened may arrive for ten minutes.
    vi.setSystemTime(Date.now() + 600_000)
    const visit = open([ID])
    await settled()
    visit.made.doDeposit()
    await settled()
    const isOffered = vi.mocked(openApplication).mock.calls.length > 0
    vi.mocked(openApplication).mockClear()
    visit.close()
    if (isOffered && below(2)) continue
    vi.setSystemTime(Date.now() + 600_000)
    await cancelFromList(ID)
    if (orderOf(ID).status === orderStatus.unpaid) faults.push(`${ID} can't be cancelled`)
  }
  for (const { visit } of world.phones) visit?.close()
  for (const { ID } of orders) if (isPaid(ID) > 1) faults.push(`${ID} is paid twice`)
  return faults
}

const courses = 150

test.each(Object.entries(attachments))(
  'nobody pays twice, no paid order is cancelled, no unpaid one is called paid: the provider names %s',
  async (name, attach) => {
    const faults: string[] = []
    // Each provider has courses of its own.
    const first = Object.keys(attachments).indexOf(name) * courses
    for (let course = first; course < first + courses; course++)
      faults.push(...(await runCourse(course, attach)).map(fault => `${fault} in course ${course}`))
    expect(faults).toEqual([])
  },
)
