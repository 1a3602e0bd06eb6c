/*
 * Filters, sorts and counts orders for the lists and their tabs. Listing and counting share one
 * set of rules and the same tab classes, so a badge and its tab agree on which states belong
 * together.
 */
import { type OrderState, stateOf } from '../../../src/features/order/records'
import { type Input, number, text } from '../../input'
import { list, type ListRules } from '../../store'
import type { Order } from './tables'

/** What each tab of the order lists shows, by the code that it sends. */
const classes: Partial<Record<string, OrderState[]>> = {
  1: ['unpaid'],
  2: ['paid', 'refundRefused'],
  3: ['shipped', 'toPickUp'],
  4: ['received'],
  6: ['returnAsked', 'exchangeAsked'],
  7: ['returning', 'exchanging'],
  8: ['returnRefused', 'exchangeRefused', 'exchanged'],
  10: ['refundAsked'],
  11: ['refundRefused'],
  12: ['refunding'],
  13: ['refunded', 'refundFailed', 'refundClosed'],
  18: ['done'],
}

/**
 * The code comes from the request, so hasOwn keeps a word such as "constructor" from reaching an
 * inherited property. An unknown code matches nothing.
 */
const inClass = (order: Order, code: string) =>
  Object.hasOwn(classes, code) && classes[code]!.includes(stateOf(order)!)

const rules: ListRules<Order> = {
  filters: {
    userID: (order, id) => order.userID === number(id),
    ShopID: (order, id) => order.ShopID === number(id),
    supplier_id: (order, id) => order.supplier_id === number(id),
    dispatch_id: (order, id) => order.dispatch_id === number(id),
    order_id: (order, id) => order.order_id === id,
    // Code 0 is the tab for all orders and has no class.
    classify: (order, code) => code === '0' || inClass(order, code),
    // Takes raw status numbers, so "1,2" keeps orders whose status is 1 or 2.
    multiStatus: (order, codes) => codes.split(',').includes(String(order.status)),
    keyword: ({ order_id, GoodsName, deliver_express_numbers }, word) =>
      [order_id, GoodsName, deliver_express_numbers].some(field => field?.includes(word)),
  },
}

/** The newest first, or those that changed last. */
export function listOrders(orders: Order[], input: Input) {
  // Both fields are ISO strings, so comparing them as text compares the times. Equal times fall
  // back to the higher ID. The sort reorders the array that was passed in.
  const time = text(input.sequence).startsWith('updated_at') ? 'UpdatedAt' : 'CreatedAt'
  return list(
    orders.sort((a, b) => b[time].localeCompare(a[time]) || b.ID - a.ID),
    input,
    rules,
  )
}

/** How many orders wait for something. */
export function countOrders(orders: Order[], input: Input) {
  const found = list(orders, { ...input, page: 1, pageSize: 0 }, rules).list
  // An order counts once, even if several of the codes cover its state.
  const count = (...codes: string[]) => found.filter(order => codes.some(code => inClass(order, code))).length
  return {
    WaitPay: count('1'),
    WaitSent: count('2'),
    WaitGet: count('3'),
    WaitSay: count('4'),
    ReturnGoods: count('6', '7', '10', '12'),
  }
}
