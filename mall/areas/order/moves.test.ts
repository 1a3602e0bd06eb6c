/*
 * Checks who may move an order from which state to which, through the real routes. The tests share
 * one mall and one order, which is put back into a chosen state before each attempt, so they run
 * one after the other and none relies on what the last one left. The first test tries each pair of
 * different states for seven accounts; the others look at repeated changes, addresses and pick-up
 * codes.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { unsetTime } from '../../../src/common/dates'
import { type OrderState, orderStatus } from '../../../src/features/order/records'
import { type Person, testMall } from '../../asking'
import type { Order } from './tables'

const mall = testMall()
afterAll(() => mall.close())

const accounts = ['buyer01', 'owner01', 'supplier01', 'staff01', 'staff02', 'buyer02', 'owner03'] as const
/**
 * Filled in beforeAll, after the test table has been built. That is why the table names accounts
 * instead of holding persons.
 */
const people = {} as Record<(typeof accounts)[number], Person>
beforeAll(async () => {
  mall.store.shops.update(303, { audit_status: 3 })
  for (const account of accounts) people[account] = await mall.as(account)
  // They do everything in the shop but orders.
  mall.store.assistants.update(people.staff01.id, { role: '0,1,3,4' })
})

/** Where each side can lead an order from each state; all else is refused. */
const buyerLeads: Partial<Record<OrderState, OrderState[]>> = {
  unpaid: ['cancelled'],
  paid: ['refundAsked', 'toPickUp'],
  shipped: ['received'],
  received: ['returnAsked', 'done', 'exchangeAsked'],
  done: ['returnAsked', 'exchangeAsked'],
  refundRefused: ['refundAsked'],
  toPickUp: ['refundAsked'],
}
/**
 * Owner, supplier and permitted staff share this table, as the order has a supplier.
 */
const sellerLeads: Partial<Record<OrderState, OrderState[]>> = {
  unpaid: ['cancelled'],
  paid: ['shipped'],
  returnAsked: ['returning', 'returnRefused'],
  returning: ['refunding'],
  exchangeAsked: ['exchanging', 'exchangeRefused'],
  refundAsked: ['refunding', 'refundRefused'],
  refundRefused: ['shipped'],
}

const states = Object.keys(orderStatus) as OrderState[]
/**
 * Long enough ago to have happened, but too recent for a shipped order to count as received by
 * itself.
 */
const yesterday = new Date(Date.now() - 86_400_000).toISOString()

/** An order that nothing but its state holds back. */
const free: Partial<Order> = {
  pay_status: '1',
  way: 1,
  code: '123456',
  paid_time: yesterday,
  receive_time: unsetTime,
  deliver_time: yesterday,
  return_change_time: unsetTime,
  integral_id: 0,
}
/**
 * Sent with each change, so that none is refused for a missing reason or parcel number. Method 1
 * fits the pick-up order above; a courier would be refused.
 */
const details = {
  deliver_method: 1,
  deliver_company: 'ZTO',
  deliver_express_numbers: '778',
  refundDesc: '不想要了',
  return_change_reason: '价格变化',
}

const isSupplied = ({ supplier_id, status }: Order) => supplier_id > 0 && status === orderStatus.paid
/**
 * The tests read this record directly after each request, so they count on the store changing it
 * in place.
 */
const order = mall.store.orders.all().find(isSupplied)!

test.each([
  ['buyer01', buyerLeads],
  ['owner01', sellerLeads],
  ['staff02', sellerLeads],
  ['supplier01', sellerLeads],
  ['staff01', {}],
  ['buyer02', {}],
  ['owner03', {}],
] as const)(
  '%s leads an order only where they may',
  async (account, leads) => {
    const reached: Partial<Record<OrderState, OrderState[]>> = {}
    for (const from of states) {
      // A change to the same state is left out here, because it may count as a repetition instead
      // of a move.
      for (const to of states.filter(state => state !== from)) {
        // Starts each attempt afresh, whatever the last one did. The new CreatedAt keeps an unpaid
        // order from being cancelled for its age.
        mall.store.orders.update(order.ID, {
          ...free,
          status: orderStatus[from],
          CreatedAt: new Date().toISOString(),
        })
        const body = { ID: order.ID, status: orderStatus[to], ...details }
        const { code } = await people[account]('PUT', '/api/order/updateOrderStatus', body)
        // A granted change must have arrived, and a refused one must have left the state alone.
        expect(order.status).toBe(orderStatus[code === 0 ? to : from])
        if (code === 0) (reached[from] ??= []).push(to)
      }
    }
    // The lists are compared in order too, so the tables above must name their targets in the
    // order of orderStatus.
    expect(reached).toEqual(leads)
  },
  30_000,
)

/** Sets the order to a state and asks for changes one after the other; answers what the mall says to each. */
async function changes(from: OrderState, ...asked: [keyof typeof people, OrderState, object][]) {
  // The return number is cleared because a number from an earlier run would make the next one look
  // like a change.
  mall.store.orders.update(order.ID, { ...free, return_change_numbers: '', status: orderStatus[from] })
  const told: string[] = []
  for (const [account, to, fields] of asked) {
    // The fields of one request come last and override the common details.
    const body = { ID: order.ID, status: orderStatus[to], ...details, ...fields }
    const { code, msg } = await people[account]('PUT', '/api/order/updateOrderStatus', body)
    told.push(code ? msg : 'done')
  }
  return told
}

// The first request overrides the method with a courier and is refused. The second falls back to
// method 1, and goes through because the refusal left the order paid.
test('what its buyer picks up leaves the shop by no courier', async () => {
  const byCourier = { deliver_method: 2 }
  const told = await changes('paid', ['owner01', 'shipped', byCourier], ['owner01', 'shipped', {}])
  expect(told).toEqual(['自提订单不能发快递', 'done'])
})

test('the same change sent again is one; another one is refused and changes nothing', async () => {
  const [first, second] = [{ deliver_express_numbers: 'YT1' }, { deliver_express_numbers: 'YT2' }]
  // The second request equals the first and is answered as done without a new change. Another
  // number is refused, and so is the same parcel when the supplier sends it.
  const shipping = await changes(
    'paid',
    ['owner01', 'shipped', first],
    ['owner01', 'shipped', first],
    ['owner01', 'shipped', second],
    ['supplier01', 'shipped', first],
  )
  expect(shipping).toEqual(['done', 'done', '该订单已发货', '该订单已发货'])
  expect(order).toMatchObject({ deliver_express_numbers: 'YT1', deliver_user_type: 2 })

  const [mine, other, none] = ['SF1', 'SF2', ''].map(return_change_numbers => ({ return_change_numbers }))
  // Here the state stays the same and the buyer just adds the return number. Once it is there,
  // neither another number nor an empty one replaces it.
  const returning = await changes(
    'returning',
    ['buyer01', 'returning', mine],
    ['buyer01', 'returning', mine],
    ['buyer01', 'returning', other],
    ['buyer01', 'returning', none],
  )
  expect(returning).toEqual(['done', 'done', '退货快递单号提交后不可更改', '退货快递单号提交后不可更改'])
  expect(order.return_change_numbers).toBe('SF1')
})

test('only its buyer sends an order elsewhere, and only before it is paid', async () => {
  const address = { uid: people.supplier01.id, name: '别人', address_mobile: '13900000000', isDefault: false }
  const own = mall.store.addresses.all().find(({ uid }) => uid === people.buyer01.id)!
  const theirs = mall.store.addresses.create({ ...own, ...address })
  const mine = mall.store.addresses.create({ ...own, name: '新家' })
  // Answers the recipient's name after the request, which tells whether the address was taken
  // over.
  const send = async (account: keyof typeof people, from: OrderState, to: OrderState, address_id: number) => {
    mall.store.orders.update(order.ID, { ...free, status: orderStatus[from], realName: '小满' })
    const body = { ...details, ID: order.ID, status: orderStatus[to], address_id }
    await people[account]('PUT', '/api/order/updateOrderStatusAndProcess', body)
    return order.realName
  }
  // The supplier offers an address of their own, to show that a seller's request doesn't redirect
  // the parcel.
  expect(await send('supplier01', 'paid', 'shipped', theirs.ID)).toBe('小满')
  expect(await send('buyer01', 'paid', 'refundAsked', mine.ID)).toBe('小满')
  // An unpaid order stays unpaid and takes the new address.
  expect(await send('buyer01', 'unpaid', 'unpaid', mine.ID)).toBe('新家')
})

test('a code can not be found by trying', async () => {
  mall.store.orders.update(order.ID, { ...free, status: orderStatus.toPickUp })
  const tryCode = async (code: string) =>
    (await people.owner01('DELETE', '/api/order/deleteOrderCode', { id: order.ID, code })).msg
  // Five wrong codes use up the tries, so the right one is refused as the sixth.
  for (const code of ['000001', '000002', '000003', '000004', '000005'])
    expect(await tryCode(code)).toBe('取货码不符')
  expect(await tryCode('123456')).toContain('次数过多')
  // Added to the time rather than set, as the mall is shared by the tests above. After ten minutes
  // the right code works again.
  mall.time.ahead += 10 * 60_000
  await tryCode('123456')
  expect(order.is_code_used).toBe(true)
})
