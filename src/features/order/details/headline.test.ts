/*
 * Runs `headline` through a table of states, sides and changed fields, against a fixed clock. The
 * expected texts hold dates, so `now` and the times of the shared order are all set relative to
 * each other.
 */
import { expect, test } from 'vitest'
import { type OrderRecord, type OrderState, orderStatus, type Side } from '../records'
import { headline } from './headline'

/**
 * Built from local parts, since the expected texts show local time; months count from 0, so 4 is
 * May.
 */
const now = new Date(2026, 4, 2, 8).getTime()
const at = (hoursAgo: number) => new Date(now - hoursAgo * 3_600_000).toISOString()
/**
 * Created at 05:00 and paid at 06:00 on May 2, which puts both 24-hour limits on May 3.
 */
const order = { price: 1000, total: 2, freight: 500, CreatedAt: at(3), paidTime: at(2), latest_time: 24 }

test.each<[OrderState, Side, Partial<OrderRecord>, string, string | undefined]>([
  ['unpaid', 'buyer', {}, '等待付款', '请在5月3日 05:00前付款，逾期自动取消'],
  ['unpaid', 'buyer', { CreatedAt: at(25) }, '等待付款', '付款期限已过，订单将自动取消'],
  ['paid', 'shop', {}, '等待发货', '请在5月3日 06:00前发货，剩余21小时'],
  ['paid', 'buyer', {}, '等待商家发货', '商家承诺5月3日 06:00前发货'],
  ['paid', 'buyer', { paidTime: at(30) }, '等待商家发货', '已超过承诺的发货时间，可以联系卖家'],
  ['paid', 'shop', { paidTime: at(30) }, '等待发货', '已超时未发货，请尽快发货'],
  ['shipped', 'buyer', { deliver_method: 3 }, '商家已发货', '收到商品后请确认收货'],
  ['refunding', 'buyer', {}, '退款中', '￥25.00 正在原路退回'],
  ['refundRefused', 'buyer', { return_change_fail_reason: '已打包' }, '退款申请未通过', '原因：已打包'],
  ['refundRefused', 'buyer', {}, '退款申请未通过', undefined],
  ['toPickUp', 'supplier', {}, '待自提', '请买家出示取货码后交货'],
  ['refundClosed', 'buyer', {}, '付款异常', '退款没有到账，请联系卖家重新申请'],
  ['paymentClosed', 'buyer', {}, '支付关闭', undefined],
])('%s, seen by the %s with %o', (state, side, fields, text, next) => {
  // `status` comes last, so the state in the table wins over the fields.
  const stand = { order: { ...order, ...fields, status: orderStatus[state] } as OrderRecord, side, now }
  expect(headline(stand)).toEqual({ state: text, next })
})
