/*
 * Tries every move between two different states on a single order, once for each of six accounts,
 * and compares the accepted moves with the tables below. The requests go through the mall's own
 * API, while the order is put back into its starting state directly in the store. All cases share
 * one mall and that one order, so they must run one after another.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { unsetTime } from '../src/common/dates'
import { type OrderState, orderStatus } from '../src/features/order/records'
import { type Person, testMall } from './asking'
import type { Order } from './orders/record'

const mall = testMall()
afterAll(() => mall.close())

const accounts = ['buyer01', 'owner01', 'supplier01', 'staff02', 'buyer02', 'owner03'] as const
/**
 * Filled only in beforeAll, after test.each has already read its rows; that is why the rows name
 * accounts instead of holding people.
 */
const people = {} as Record<(typeof accounts)[number], Person>
beforeAll(async () => {
  mall.store.shops.update(303, { audit_status: 3 })
  for (const account of accounts) people[account] = await mall.as(account)
})

/** Where each side can lead an order from each state; all else is refused. */
const buyerLeads: Partial<Record<OrderState, OrderState[]>> = {
  unpaid: ['cancelled'],
  paid: ['refundAsked', 'toPickUp'],
  shipped: ['received'],
  received: ['returnAsked', 'done', 'exchangeAsked'],
  done: ['returnAsked', 'exchangeAsked'],
  refundRefused: ['refundAsked'],
}
const sellerLeads: Partial<Record<OrderState, OrderState[]>> = {
  unpaid: ['cancelled'],
  paid: ['shipped'],
  returnAsked: ['returning', 'returnRefused'],
  returning: ['refunding'],
  exchangeAsked: ['exchanging', 'exchangeRefused'],
  refundAsked: ['refunding', 'refundRefused'],
  refundRefused: ['shipped'],
}
/**
 * Finishing a pick-up is the one move that the shop and its staff have beyond the supplier.
 */
const shopLeads = { ...sellerLeads, toPickUp: ['done'] as OrderState[] }

const states = Object.keys(orderStatus) as OrderState[]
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
const details = {
  deliver_method: 2,
  deliver_company: 'ZTO',
  deliver_express_numbers: '778',
  refundDesc: '不想要了',
  return_change_reason: '价格变化',
}

const isSupplied = ({ supplier_id, status }: Order) => supplier_id > 0 && status === orderStatus.paid
/**
 * Chosen while the file loads, before a case overwrites the status that isSupplied looks for. It
 * needs a supplier, or supplier01 would have no part in it.
 */
const order = mall.store.orders.all().find(isSupplied)!

test.each([
  ['buyer01', buyerLeads],
  ['owner01', shopLeads],
  ['staff02', shopLeads],
  ['supplier01', sellerLeads],
  ['buyer02', {}],
  ['owner03', {}],
] as const)('%s leads an order only where they may', async (account, leads) => {
  const reached: Partial<Record<OrderState, OrderState[]>> = {}
  for (const from of states) {
    for (const to of states.filter(state => state !== from)) {
      // Without this reset, an accepted move would become the starting point of the next attempt.
      mall.store.orders.update(order.ID, {
        ...free,
        status: orderStatus[from],
        CreatedAt: new Date().toISOString(),
      })
      const body = { ID: order.ID, status: orderStatus[to], ...details }
      const { code } = await people[account]('PUT', '/api/order/updateOrderStatus', body)
      // Reads the record itself, not the reply: a refusal must also leave the status untouched.
      // From unpaid, buyer01 asking for cancelled gets code 0 and the order is cancelled; asking
      // for shipped must leave it unpaid.
      expect(order.status).toBe(orderStatus[code === 0 ? to : from])
      if (code === 0) (reached[from] ??= []).push(to)
    }
  }
  // Moves are collected in the key order of orderStatus and toEqual minds the order of arrays, so
  // the lists in the tables must follow it too. A state that leads nowhere gets no key, hence the
  // empty tables for outsiders.
  expect(reached).toEqual(leads)
})
