// @vitest-environment happy-dom
import { setImmediate } from 'node:timers'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { numbersFrom } from '@/common/numbersFrom'
import { setStorage } from '@/common/session'
import { noteWrite } from '@/common/writes'
import { type Address, receiverText } from '@/features/address/addresses'
import { lookAtAddresses } from '@/features/address/useReceiver'
import type { BuyItem } from '@/features/cart/cart'
import { useConfirmation } from '@/features/checkout/useConfirmation'
import { usePayment } from '@/features/checkout/usePayment'
import { type OrderRecord, orderStatus } from '@/features/order/records'
import { toast } from '@/runtime/feedback'
import { pageKey } from '@/runtime/page'
import { back, open, type Page, redirect, stack } from '@/runtime/stack'
import { wait } from '@/runtime/wait'
import AddressPage from './address.vue'

vi.mock('@/runtime/device')
vi.mock('@/runtime/feedback')
vi.mock('@/runtime/firstPaint')
vi.mock('@/runtime/wait')
// The stack itself stays real, but moving between pages is taken over: goBack carries out back at
// once, while calls of open and redirect are kept until follow plays them.
vi.mock('@/runtime/stack', async original => ({
  ...(await original<object>()),
  redirect: vi.fn(),
  back: vi.fn(),
  open: vi.fn(),
}))
vi.mock('vant/es', () => ({ Icon: () => null }))
vi.mock('vant/es/icon/style/index', () => ({}))

type Screen = { page: Page; root: HTMLElement; close: () => void } & (
  | { kind: 'confirmation'; made: ReturnType<typeof useConfirmation> }
  | { kind: 'payment'; made: ReturnType<typeof usePayment> }
  | { kind: 'addresses' }
)

/**
 * Comes from node:timers and is not faked, so the promise callbacks already queued have run before
 * it resolves.
 */
const turn = () => new Promise(resolve => setImmediate(resolve))

/** A buyer who chooses, corrects and deletes addresses, orders and pays, on a phone that forgets its pages. */
async function runCourse(seed: number) {
  localStorage.clear()
  setStorage({ uid: 5, utoken: 'token', userType: 1 })
  // Every choice of the course draws from this one source. A draw more or less, even an unused
  // one, changes all that follows it.
  const random = numbersFrom(seed)
  const below = (limit: number) => Math.floor(random() * limit)
  const pick = <T>(list: readonly T[]) => list[below(list.length)]

  // Numbers are not used again after a deletion, so a deleted address cannot be mistaken for a
  // later one. The number is also part of the address text, where changeAddresses reads it back.
  let newest = 0
  const addresses: Address[] = []
  const addAddress = () =>
    addresses.push({
      ID: ++newest,
      uid: 5,
      name: '小满',
      address: `${newest}号`,
      isDefault: !addresses.length,
    } as Address)
  for (let count = 0; count < 3; count++) addAddress()
  const orders: OrderRecord[] = []
  const faults: string[] = []
  let sent = 0

  /** What the buyer has chosen on each page, by its key; `gone` once that is deleted. */
  const wishes = new Map<string, number | 'gone'>()
  /** The pages from which they have been to their addresses. */
  const looked = new Set<string>()
  /** The page of the last tap, and what it showed. */
  let tapped = { key: '', shown: '' }

  // Runs on the body of each order that arrives, before the order is stored, and holds it against
  // the last tap. Faults are gathered instead of thrown, since an exception in here would look
  // like a failed request to the page.
  function check(body: Partial<OrderRecord>) {
    sent++
    const { address_id, realName, address } = body
    const text = `${realName} ${address}`
    const wish = wishes.get(tapped.key)
    if (text !== tapped.shown) faults.push(`"${text}" is sent, "${tapped.shown}" was read`)
    // A wish of 'gone' equals no ID, so anything sent from a page whose chosen address was deleted
    // is a fault until that wish is dropped.
    if (wish && wish !== address_id) faults.push(`${address_id} is sent, ${wish} was chosen`)
    const current = addresses.find(({ ID }) => ID === address_id)
    // An existing order keeps the address it was made with. A new one has no record yet, and falls
    // back to the first address of the list.
    const own = orders.find(order => order.ID === Number(body.ID))?.address_id ?? addresses[0].ID
    // An ID that is no longer listed passes here: the address may have been deleted after the page
    // had read it.
    if (!wish && current && address_id !== own)
      faults.push(`${address_id} is sent without having been chosen`)
    // A correction is demanded just from pages that have been to the addresses; others may still
    // send the text that they showed.
    if (looked.has(tapped.key) && current && current.address !== address)
      faults.push(`${text} is sent, though it was corrected`)
  }

  const routes: Record<string, (input: Record<string, string>) => unknown> = {
    // A copy, because correct changes the addresses in place and would otherwise reach into what a
    // page has already received.
    getShop_AddressList: () => ({ list: structuredClone(addresses) }),
    createOrder: input => {
      check(input as never)
      const ID = orders.length + 1
      const made = {
        ID,
        order_id: `N${ID}`,
        userID: 5,
        ShopID: 301,
        status: orderStatus.unpaid,
        pay_status: '',
      }
      orders.push({ ...input, ...made, GoodsName: '脐橙', price: 100, freight: 0 } as never)
      return { ID }
    },
    findOrder: ({ ID }) => ({ reorder: orders.find(order => order.ID === Number(ID)) }),
    updateOrderStatusAndProcess: input => {
      // Must come before the assignment, as check compares with the address_id that the order had
      // until now.
      check(input)
      Object.assign(
        orders.find(({ ID }) => ID === Number(input.ID))!,
        input,
      )
    },
    getWxShopList: () => ({ list: [{ merchant_id: 'm' }] }),
    wechatTransactionsH5: () => ({ resp: { h5_url: 'https://pay.example' } }),
    getPaymentOrderWeChatList: () => ({ list: [] }),
  }

  /** Answers on their way. */
  let pending: (() => void)[] = []
  /** What waits for time to pass. */
  let clocks: (() => void)[] = []
  let isDown = false
  // No time really passes: what waits is released by pass, or dropped by loadAnew.
  vi.mocked(wait).mockImplementation(() => new Promise(resolve => clocks.push(resolve)))
  vi.stubGlobal('fetch', (address: string, { body }: { body?: string }) => {
    const { pathname, searchParams } = new URL(address, 'https://mall.example')
    const name = pathname.split('/').at(-1)!
    // The fate is drawn when the request is made. A refused one changes nothing, but a lost one
    // has still been carried out by its route: an order can exist although its page was told of a
    // failure.
    const fate = isDown ? pick(['answered', 'refused', 'lost']) : 'answered'
    const input = body?.startsWith('{')
      ? JSON.parse(body)
      : Object.fromEntries(new URLSearchParams(body ?? searchParams))
    const data = fate === 'refused' ? {} : routes[name]?.(input)
    const answer =
      name === 'json' ? { ip: '1.1.1.1' } : { code: fate === 'refused' ? 7 : 0, msg: '', data: data ?? {} }
    // The answer is fixed as text now and delivered later, so it can be out of date when it
    // arrives.
    const text = JSON.stringify(answer)
    return new Promise((resolve, reject) =>
      pending.push(() =>
        fate === 'lost'
          ? reject(fate)
          : resolve({ status: 200, headers: new Headers(), text: async () => text }),
      ),
    )
  })

  /** Some answers arrive, in any order, or time passes without them; with `isEnd`, until all is quiet. */
  async function pass(isEnd = false) {
    for (let left = isEnd ? 3 : below(6); left > 0; left--) {
      await turn()
      // Anything still on its way sets the count back to 3. After the last delivery it falls to 2,
      // and two more turns without anything new end the loop.
      if (isEnd && pending.length + clocks.length) left = 3
      const isSlow = !pending.length || !below(8)
      // The list is emptied before its entries are called, so a wait that begins in response stays
      // for a later round.
      if (isSlow) clocks.splice(0).forEach(done => done())
      else (below(3) ? pending.pop() : pending.shift())!()
    }
  }

  const screens: Screen[] = []
  const top = () => screens.at(-1)!

  // A page that is made again gets its old key, by which wishes and looked still know it. The
  // random draw happens only where no key is given.
  function show(path: string, query: Page['query'], key = `${seed}-${random()}`) {
    const events = ['show', 'hide', 'refresh', 'scroll', 'backPress']
    const listeners = Object.fromEntries(events.map(event => [event, new Set<() => void>()]))
    const foot = document.createElement('div')
    const page = { key, path, query, visible: true, route: {}, foot, listeners } as unknown as Page
    stack.push(page)
    const root = document.createElement('div')
    let made: unknown
    const kind = (['confirmation', 'payment', 'addresses'] as const).find(name =>
      path.includes(name.slice(0, 7)),
    )!
    const makers = { confirmation: useConfirmation, payment: () => usePayment(String(query.orderid)) }
    const app =
      kind === 'addresses'
        ? createApp(AddressPage)
        : createApp({ setup: () => ((made = makers[kind]()), () => null) })
    // Setup runs during mount, so the page has to be provided before.
    app.provide(pageKey, page).mount(root)
    screens.push({ kind, made, page, root, close: () => app.unmount() } as Screen)
  }
  function cover(path: string, query: Page['query'] = {}) {
    if (screens.length) {
      top().page.visible = false
      top().page.listeners.hide.forEach(listener => listener())
    }
    show(path, query)
  }
  /** Pages of before the phone loaded the app anew; each is made again when the buyer comes back to it. */
  const forgotten: Page[] = []
  function goBack() {
    const left = screens.pop()!
    left.close()
    stack.pop()
    if (screens.length) {
      top().page.visible = true
      top().page.listeners.show.forEach(listener => listener())
    } else if (forgotten.length) {
      const { path, query, key } = forgotten.pop()!
      show(path, query, key)
    }
  }
  function loadAnew() {
    // Unmounting may write to the storage, which a phone that drops the app would not do. The
    // values from before are put back after the pages are closed.
    const stored = { ...localStorage }
    forgotten.push(...screens.map(({ page }) => page))
    // Nothing is told of its end, and no answer comes any more.
    for (const { close } of screens.splice(0).reverse()) close()
    Object.assign(localStorage, stored)
    stack.length = 0
    pending = []
    clocks = []
    // Only the uppermost page is made at once; those below wait in forgotten until goBack reaches
    // them.
    const { path, query, key } = forgotten.pop()!
    show(path, query, key)
  }

  function begin() {
    const line = {
      id: seed,
      goodsid: 1,
      shopID: 301,
      name: '脐橙',
      price: 100,
      number: 1,
      freight: 0,
      sku_name: '大',
    }
    setStorage({ buylist: [line as BuyItem] })
    cover('/pages/order/confirmation')
  }
  /** Follows where a tap has led. */
  function follow() {
    // The calls are taken out as they are read, so each is followed once.
    for (const [path, query] of vi.mocked(open).mock.calls.splice(0))
      cover(path, { ...query } as Page['query'])
    for (const [path, query] of vi.mocked(redirect).mock.calls.splice(0)) {
      const left = screens.pop()!
      left.close()
      stack.pop()
      show(path, { orderid: String(query!.orderid) })
    }
  }

  const addressOn = (screen: Screen) =>
    screen.kind === 'confirmation'
      ? screen.made.address
      : screen.kind === 'payment' && screen.made.open.length
        ? screen.made.addressOf(screen.made.open[0])
        : undefined
  /** Such a page shows nothing to tap. */
  const isLoading = (screen: Screen) => screen.kind === 'payment' && !screen.made.open.length
  function tap() {
    const screen = top()
    vi.setSystemTime(Date.now() + 11_000)
    // Has to be noted before the page acts, because check compares the order with what was
    // readable at this moment.
    tapped = { key: screen.page.key, shown: receiverText(addressOn(screen)) }
    if (screen.kind === 'confirmation') screen.made.toPay()
    const isOffered = screen.kind === 'payment' && screen.made.current && /open|ended/.test(screen.made.stage)
    if (isOffered) screen.made.doDeposit()
  }

  function remove(address: Address) {
    addresses.splice(addresses.indexOf(address), 1)
    // At least two addresses remain, so there is always a first one for new orders and something
    // to choose from.
    if (addresses.length < 2) addAddress()
    for (const [key, wish] of wishes) if (wish === address.ID) wishes.set(key, 'gone')
  }
  // Adds to the end of the text and leaves the number in front readable.
  const correct = (address: Address) => void (address.address += '改')

  function changeAddresses() {
    const { page, root } = top()
    const rows = [...root.querySelectorAll<HTMLElement>('button.address')]
    if (below(2) && rows.length) {
      const row = pick(rows)
      const ID = Number(/(\d+)号/.exec(row.textContent!)![1])
      const address = addresses.find(known => known.ID === ID)
      // Set before the address may be removed below, so that remove finds this wish and turns it
      // into 'gone'. A row can also show an address that was deleted earlier, which is then gone
      // from the start.
      wishes.set(String(page.query.asker), address ? ID : 'gone')
      // Another phone may be faster.
      if (address) pick([remove, correct, () => {}, () => {}])(address)
      return row.click()
    }
    if (!below(3)) {
      goBack()
      // Who has seen that theirs is gone finds the usual one for a new order.
      const asker = String(page.query.asker)
      if (wishes.get(asker) === 'gone' && top().kind === 'confirmation') wishes.delete(asker)
      return
    }
    // Changes the server's list directly, then notes the write and calls the show listeners, as if
    // the buyer had returned from editing.
    pick([remove, correct, correct])(pick(addresses))
    noteWrite()
    page.listeners.show.forEach(listener => listener())
  }

  vi.mocked(back).mockImplementation(goBack)
  // The stack belongs to the module and outlasts a course.
  stack.length = 0
  begin()
  for (let step = 0; step < 40; step++) {
    isDown = below(3) === 0
    // Taken before the step, since a reload or a way back can put another page on top.
    const { kind, page } = top()
    if (!below(6)) loadAnew()
    else if (kind === 'addresses') changeAddresses()
    else if (isLoading(top())) await pass()
    else if (below(2)) {
      looked.add(page.key)
      // Who has read that theirs is gone looks for another.
      if (wishes.get(page.key) === 'gone' && !addressOn(top())) wishes.delete(page.key)
      lookAtAddresses(page.key, addressOn(top())?.ID)
    } else if (kind === 'confirmation' && orders.length && !below(3)) {
      cover('/pages/pay/payment/payment', { orderid: String(pick(orders).ID) })
    } else if (kind === 'payment' && !below(4)) {
      if (screens.length + forgotten.length > 1) goBack()
      else begin()
    } else {
      tap()
      // The page is locked until this is over.
      await pass(true)
      const isGone = kind === 'confirmation' && tapped.shown && !addressOn(top())
      if (isGone && vi.mocked(toast).mock.lastCall?.[0] === '收货地址已变化，请重新确认')
        faults.push('nobody says that the address is gone')
    }
    if (top().kind === 'addresses' || !below(3)) await pass()
    // Lets the page finish reacting, so that follow finds the moves it has asked for.
    await turn()
    follow()
  }
  for (const { close } of screens.reverse()) close()
  return { faults, sent }
}

beforeEach(() => {
  // Date alone is faked: tap moves it forward, while turn needs the real event loop.
  vi.useFakeTimers({ toFake: ['Date'] })
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Requests get no time limit, so their end depends on the drawn fate and on pass alone.
  vi.spyOn(AbortSignal, 'timeout').mockReturnValue(undefined as never)
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('orders go where their page showed at the tap, which is what was chosen there last', async () => {
  const faults: string[] = []
  let sent = 0
  for (let course = 1; course <= 300; course++) {
    const result = await runCourse(course)
    sent += result.sent
    // The course number is the seed, so a reported course can be run again by itself.
    faults.push(...result.faults.map(fault => `${fault} in course ${course}`))
  }
  expect(faults).toEqual([])
  // Without orders there would be no faults either; this shows that the courses really do send
  // some.
  expect(sent).toBeGreaterThan(200)
})
