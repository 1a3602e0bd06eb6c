import type { UserRecord } from '../../../src/common/session'
import { approved } from '../../../src/features/goods/records'
import { byCourier, orderStatus } from '../../../src/features/order/records'
import { orderAmounts } from '../../../src/features/order/summary'
import type { Seed } from '../../mall'
import { daysAgo } from '../../time'
import { goods } from '../goods/seed/goods'
import { skus } from '../goods/seed/skus'
import { goodsFields, newOrder, orderNumber } from '../order/record'
import type { Order, Payment, Refund } from '../order/tables'
import { shops } from '../shop/seed/shops'

const shop = shops.find(({ ID }) => ID === 301)!
const month = 30.4

const names =
  '春风里 阿拙 豆花 江小渔 十里桂 蔷薇岛 老周 一碗面 南山南 小确幸 阿树 青梅 听雨 大橘 阿宁 冬瓜 米粒 归舟 石榴 木木夕 小舟 阿昭 半夏 云朵 橙子皮 麦田'

/** Customers of one shop who have joined it month by month. */
export const customers: UserRecord[] = names.split(' ').map((nickname, index, all) => ({
  ID: 41 + index,
  username: `customer${String(index + 1).padStart(2, '0')}`,
  nickname,
  avatar: index % 5 ? `/pictures/avatar/face-${index + 2}.svg` : '',
  mobile: `15100000${String(index + 1).padStart(3, '0')}`,
  shop_id: shop.ID,
  parent_id: 0,
  // More of them of late.
  CreatedAt: daysAgo(9 * month * (1 - index / all.length) ** 1.6),
}))

const sold = goods.filter(item => item.ShopID === shop.ID && item.status === approved && !item.is_serve)

/** What they have bought there since: long done, and some of it paid back. */
const pastOrders: Order[] = []

customers.forEach((customer, index) => {
  const since = (Date.now() - Date.parse(customer.CreatedAt!)) / 86_400_000
  for (let days = since - 1; days > 12; days -= 21 + ((index * 7) % 25)) {
    const ID = 101 + pastOrders.length
    const item = sold[(ID * 5) % sold.length]
    const sku = skus.find(({ goodsID }) => goodsID === item.ID)!
    const isBack = ID % 9 === 0
    const order: Order = {
      ...newOrder({
        status: isBack ? orderStatus.refunded : orderStatus.done,
        UpdatedAt: daysAgo(days - 6),
        pay_status: isBack ? '2' : '1',
        paidTime: daysAgo(days - 0.01),
        paid_time: daysAgo(days - 0.01),
        userID: customer.ID,
        nickname: customer.nickname,
        user_shop_id: shop.ID,
        ...goodsFields(item, sku, shop),
        GoodsService: '1',
        total: 1 + (ID % 3),
        latest_time: 24,
        realName: customer.nickname,
        mobile: customer.mobile,
        address: '浙江省 杭州市 西湖区 橙屿路1号',
        ...(isBack
          ? { refundDesc: '不想要了', refundTime: daysAgo(days - 1) }
          : {
              deliver_method: byCourier,
              deliver_company: 'ZTO',
              deliver_express_numbers: `7790${ID}`,
              deliver_time: daysAgo(days - 1),
              deliver_user_type: 2,
              deliver_user_id: shop.ID,
              receive_time: daysAgo(days - 4),
              is_money: 1,
            }),
      }),
      ID,
      CreatedAt: daysAgo(days),
    }
    order.order_id = orderNumber(order)
    order.totalFee = orderAmounts(order).due
    pastOrders.push(order)
  }
})

const pastPayments: Payment[] = pastOrders.map(({ ID, totalFee, paid_time }) => ({
  ID,
  prepay_id: `past-${ID}`,
  order_ids: [ID],
  total: totalFee,
  trade_state: 'SUCCESS',
  success_time: paid_time,
}))

const pastRefunds: Refund[] = pastOrders
  .filter(({ status }) => status === orderStatus.refunded)
  .map(({ ID, refundTime }) => ({
    ID,
    order_id: ID,
    create_time: refundTime,
    success_time: refundTime,
    ends: Date.parse(refundTime),
  }))

export const merchantSeed: Seed = {
  buyers: customers,
  orders: pastOrders,
  payments: pastPayments,
  refunds: pastRefunds,
}
