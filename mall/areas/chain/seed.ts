/*
 * Builds the rows that the mall's chain tables start with, plus the paid orders that let those
 * chains grow. Rows are derived from one another: `chains` picks from the sellable goods to give
 * `chainGoods`, which gives `chainSkus`, and the same goods are bought in `chainOrders`.
 * `chainSeed` hands all rows to their tables, and `growChains` then books the orders one by one,
 * so it needs a store that already holds them. Fixed IDs tie the parts together: chain 3 is the
 * one with identities, and user 5 stands first among the buyers of chain 2.
 */
import type { UserRecord } from '../../../src/common/session'
import { applicationStatus, type ChainApplication } from '../../../src/features/chain/applications'
import type { ChainLevel } from '../../../src/features/chain/levels'
import {
  type ChainCashback,
  type ChainGoods,
  type ChainIdentity,
  type ChainRecord,
  type ChainReview,
  type ChainSku,
  chainStatus,
  type ChainVersions,
  goodsStatus,
  identityVersion,
  type SpecialGoods,
  versionRules,
} from '../../../src/features/chain/records'
import { isOnOffer } from '../../../src/features/goods/records'
import { byCourier, orderStatus } from '../../../src/features/order/records'
import { orderAmounts } from '../../../src/features/order/summary'
import type { Mall, Seed } from '../../mall'
import { daysAgo } from '../../time'
import { goods } from '../goods/seed/goods'
import { skus } from '../goods/seed/skus'
import { goodsFields, newOrder, orderNumber } from '../order/record'
import type { Order, Payment } from '../order/tables'
import { shops } from '../shop/seed/shops'
import { bookOrder } from './booking'
import type { ChainNode } from './tables'

const sellable = goods.filter(item => isOnOffer(item) && !item.city_name)

/**
 * The version's rules are spread last, so they win over any field above with the same name; a
 * version without rules gets the three flags written here. The shop must be in `shops`, as its
 * name is read without a check.
 */
const chain = (
  ID: number,
  name: string,
  [shop, version_id]: number[],
  icon: string,
  explain: string,
): ChainRecord => ({
  ID,
  name,
  shop_id: shop,
  shop_name: shops.find(one => one.ID === shop)!.name,
  version_id,
  icon: `/pictures/icon/${icon}.svg`,
  cover: `/pictures/goods/${icon}-0.svg`,
  explain,
  doorsill: 1,
  status: 1,
  ...(versionRules(version_id) ?? { is_open: true, is_tightening: true, is_for_oneself: false }),
})

const shared = '买过的好物推荐给朋友，朋友下单你有返现。'
/**
 * Chains 2 and 3 belong to the same shop, so shop 305's goods have to be divided between them;
 * `teapots` does that. The IDs are repeated as plain numbers in the founders, identities, orders
 * and applications below.
 */
export const chains = [
  chain(1, '鲜果合伙人', [301, 1], 'orange', shared),
  chain(2, '好茶分享官', [305, 1], 'teapot', shared),
  chain(
    3,
    '茶器经销',
    [305, identityVersion],
    'teapot',
    '买过汝窑开片茶壶，或团队业绩达到1000元，即可成为经销商：从此每一单推荐都有佣金，团队成员的推荐另有管理佣金。普通成员可以先以会员身份购买和了解。',
  ),
]

export const reviews: ChainReview[] = chains.map(({ ID, shop_id, shop_name, version_id }) => ({
  ID,
  chain_id: ID,
  shop_id,
  shop_name,
  version: version_id,
  status: chainStatus.approved,
  money: 0,
  try_time: '',
  expiration: '',
  reason: '',
}))

/**
 * The window closed 300 days ago, so a purchase booked today counts with `multiplier`: the tree
 * test expects three times the money charged.
 */
const cashbacks: ChainCashback[] = chains.map(({ ID, shop_id }) => ({
  ID,
  chain_id: ID,
  user_id: shop_id,
  multiplier: 3,
  activity_multiplier: 5,
  begin_time: daysAgo(400),
  end_time: daysAgo(300),
}))

export const versions: ChainVersions & { ID: number } = {
  ID: 1,
  illustrate:
    '聚合链路把买过商品的顾客变成推荐人：顾客分享商品，朋友购买后加入他的团队，推荐人得带货佣金，再上一级得管理佣金。',
  number: 4,
  ask: '每个版本可开通一条链路。加入链路的商品须是店铺在售的正品，并提供完整的售后服务。',
  version1_illustrate: '直销提成，适合刚开始做推荐的店铺。',
  version1_describe: '成员分享商品，直接推荐得带货佣金，下级的推荐得管理佣金。',
  version1_status: 1,
  version2_illustrate: '双轨制，适合已有稳定顾客的店铺。',
  version2_describe: '在直销提成之上建立横向和纵向两条线，团队一起成长。',
  version2_status: 1,
  version3_illustrate: '成员身份，适合有经销体系的店铺。',
  version3_describe: '自定成员身份与门槛：普通成员先体验，达到门槛后成为经销商并获得佣金。',
  version3_status: 1,
  version4_illustrate: '面向连锁品牌的双轨制。',
  version4_describe: '多家门店共用一支推广团队，适合连锁品牌。',
  version4_status: 1,
}

/**
 * The position in this list also picks the row of `thresholds` and the icon, so a new name needs
 * an entry in both. Position 1 becomes level 2, with 5 people, 100_00 of one's own and 1000_00 of
 * the team.
 */
const levelNames = ['新芽', '青枝', '繁花', '硕果', '橙王']
/** People, and cents of one's own and of the team. */
const thresholds = [
  [0, 0, 0],
  [5, 100_00, 1000_00],
  [20, 300_00, 5000_00],
  [100, 800_00, 50_000_00],
  [1000, 3000_00, 500_000_00],
]
export const levels: (ChainLevel & { ID: number })[] = levelNames.map((level_name, index) => ({
  ID: index + 1,
  level_name,
  level_icon: `/pictures/icon/${['plant', 'flower', 'apple', 'orange', 'bear'][index]}.svg`,
  level_up1: thresholds[index][0],
  level_up2: thresholds[index][1],
  level_up3: thresholds[index][2],
}))

/** What their shops have not put into a chain yet, and what belongs to the one with identities. */
const free = [1230, 1235, 1259, 1012, 1112, 1050]
/**
 * The filter in `chainGoods` sends these to the chain with `identityVersion` and keeps them out of
 * the others. Both must be sellable, as `bought` looks them up without a check.
 */
const teapots = [1136, 1237]

/** An item belongs to one chain. */
export const chainGoods: ChainGoods[] = chains
  .flatMap(({ ID: chain_id, shop_id, version_id }) =>
    sellable
      .filter(({ ID, ShopID }) => ShopID === shop_id && !free.includes(ID))
      .filter(({ ID }) => teapots.includes(ID) === (version_id === identityVersion))
      .map((item, index) => ({
        chain_id,
        version_id,
        goods_id: item.ID,
        goods_name: item.name,
        goods_img: item.GoodsBannerImgs!.split(',')[0],
        price: item.marketPrice,
        status: goodsStatus.approved,
        reason: '',
        is_special: !index,
        is_off: 0,
      })),
  )
  .map((row, index) => ({ ...row, ID: index + 1 }))

/**
 * Commissions are set per piece and rounded to whole cents: a price of 10000 gives 800 to the
 * first level and 300 to the second. Points work alike, so an `integral_res` of 100 gives 20 and
 * 5.
 */
export const chainSkus: ChainSku[] = chainGoods
  .flatMap(({ chain_id, goods_id }) => {
    const { integral_res = 0 } = sellable.find(({ ID }) => ID === goods_id)!
    return skus
      .filter(({ goodsID }) => goodsID === goods_id)
      .map(sku => ({
        good_id: goods_id,
        goods_id,
        chain_id,
        shop_id: sku.ShopID!,
        sku_id: sku.ID,
        sku_name: sku.skuName,
        sku_img: sku.sku_thumb!,
        sale_price: sku.price,
        purchase_price: sku.purchase_price,
        first_proportion: Math.round(sku.price * 0.08),
        second_proportion: Math.round(sku.price * 0.03),
        first_integral_proportion: Math.round(integral_res * 0.2),
        second_integral_proportion: Math.round(integral_res * 0.05),
        is_off: 0,
      }))
  })
  .map((row, index) => ({ ...row, ID: index + 1 }))

/**
 * The first entry gets a `team_total` and `flag` of 0, the second 1000_00 and 1, which is the
 * 1000元 that the description of chain 3 promises.
 */
export const identities: ChainIdentity[] = ['普通成员', '经销商'].map((identity_name, index) => ({
  ID: index + 1,
  chain_id: 3,
  identity_name,
  identity_type: index + 1,
  doorsill_type: true,
  team_total: index * 1000_00,
  proportion: 0,
  flag: index,
  is_use: false,
}))
/**
 * Buying this item is the other way to become a dealer, besides the team's total; identity 2 is
 * the second one above.
 */
export const specialGoods: SpecialGoods[] = [{ ID: 1, chain_identity_id: 2, goods_id: teapots[0] }]

/**
 * A higher ID means a later date: place 1 is 319 days old and place 8 is 312, all before the first
 * order of 300 days ago.
 */
const node = (ID: number, chain_id: number, user_id: number, father: number, name: string): ChainNode => ({
  ID,
  chain_id,
  user_id,
  father,
  name,
  CreatedAt: daysAgo(320 - ID),
})

/** Those who were there before anybody bought; `buyer01` has two places in the first chain. */
const founders = [
  node(1, 1, 5, 0, '我的果园'),
  node(2, 1, 5, 0, '办公室拼单'),
  node(3, 1, 6, 1, '阿屿的果篮'),
  node(4, 1, 21, 1, '周末水果局'),
  node(5, 1, 22, 1, '柚子研究会'),
  node(6, 1, 23, 1, '老陈家的果盘'),
  node(7, 1, 24, 0, 'Momo的果汁店'),
  node(8, 3, 6, 0, '阿屿的茶桌'),
]

/** How many members the chain of teas has on each of its levels, and the first of them: `buyer01`. */
const sizes = [10, 50, 100, 40]
const firstMember = 3001
const called =
  '晚风 山茶 小橘灯 鹿鸣 三七 半糖 松子 阿黎 云雀 拾光 米酒 青石 七里香 阿鲤 白露 枇杷 长安 栗子'.split(' ')
/**
 * The leading space makes the first ending empty, so the first 18 members carry a bare name and
 * the nineteenth is 晚风妈妈. With 18 names and 12 endings, 216 members can be told apart.
 */
const kind = ' 妈妈 同学 的茶席 在路上 1990 爱喝茶 学姐 先生 小铺 的早晨 的店'.split(' ')

export const members: UserRecord[] = Array.from({ length: 199 }, (_, index) => ({
  ID: firstMember + index,
  username: `member${String(index + 1).padStart(3, '0')}`,
  nickname: called[index % called.length] + kind[Math.floor(index / called.length)],
  avatar: index % 4 ? `/pictures/avatar/face-${(index % 20) + 2}.svg` : '',
  gender: index % 3,
  mobile: `15200000${String(index + 1).padStart(3, '0')}`,
  email: '',
  shop_id: 305,
  parent_id: 0,
  CreatedAt: daysAgo(301 - index * 1.5),
}))
/**
 * The position here decides a buyer's level, order ID and date. There are 200 entries, exactly the
 * sum of `sizes`; with more, `broughtBy` would find no level for the last ones.
 */
const everybody = [5, ...members.map(({ ID }) => ID)]

/** Who has brought the member at this place; half of the second level came through `buyer01`. */
function broughtBy(index: number) {
  let start = 0
  // The search adds up sizes until it passes `index`, which leaves `start` at the end of the level
  // found. For index 75 that is level 2 and 160, so `first` is 60, `above` is 10 and `place` is
  // 15.
  const level = sizes.findIndex(size => index < (start += size))
  if (!level) return 0
  const first = start - sizes[level]
  const above = first - sizes[level - 1]
  const place = index - first
  // The remainder spreads a level over the one above it: index 75 gets position 10 + 15 = 25,
  // which is user 3025. The result stands before `index`, so whoever brought a buyer has ordered
  // earlier.
  return everybody[level === 1 && place % 2 ? 0 : above + (place % sizes[level - 1])]
}

const teas = chainGoods.filter(({ chain_id }) => chain_id === 2)

function bought(index: number, userID: number, goodsId: number, chain_id: number, share: number): Order {
  const ID = 6001 + index
  // Orders lie about a day and a half apart, from 300 days ago down to no less than 4, where the
  // last few meet.
  const days = Math.max(4, 300 - index * 1.49)
  const item = sellable.find(one => one.ID === goodsId)!
  const sku = skus.find(({ goodsID }) => goodsID === goodsId)!
  // Position 187 paid 21.37 days ago and is done; position 188, at 19.88 days, is only received.
  const isKept = days > 20
  const order: Order = {
    ...newOrder({
      status: orderStatus[isKept ? 'done' : 'received'],
      UpdatedAt: daysAgo(days - 5),
      pay_status: '1',
      paidTime: daysAgo(days),
      paid_time: daysAgo(days),
      userID,
      nickname: members.find(one => one.ID === userID)?.nickname ?? '小满',
      user_shop_id: item.ShopID,
      ...goodsFields(
        item,
        sku,
        shops.find(one => one.ID === item.ShopID),
      ),
      GoodsService: '1',
      total: userID === 5 ? 6 : 1 + (index % 2),
      latest_time: 24,
      realName: '茶友',
      mobile: '15200000000',
      address: '浙江省 杭州市 西湖区 龙井路8号',
      deliver_method: byCourier,
      deliver_company: 'ZTO',
      deliver_express_numbers: `7791${ID}`,
      deliver_time: daysAgo(days - 1),
      deliver_user_type: 2,
      deliver_user_id: item.ShopID,
      receive_time: daysAgo(Math.max(1, days - 4)),
      chain_id,
      share_user_id: share,
    }),
    ID,
    CreatedAt: daysAgo(days + 0.01),
  }
  // The number and the amount due are worked out from the complete order, so they come after its
  // ID, date, goods and total are in place.
  order.order_id = orderNumber(order)
  order.totalFee = orderAmounts(order).due
  return order
}

/**
 * The sequence matters, since `growChains` books in it and a sharer needs a place before those
 * they bring. The 200 buyers take order IDs 6001 to 6200, so the two teapots continue at 200 and
 * 201.
 */
const chainOrders: Order[] = [
  ...everybody.map((user, index) =>
    bought(index, user, teas[(index * 5) % teas.length].goods_id, 2, broughtBy(index)),
  ),
  // A dealer, who has brought somebody.
  bought(200, members[0].ID, teapots[0], 3, 0),
  bought(201, members[1].ID, teapots[1], 3, members[0].ID),
]

const chainPayments: Payment[] = chainOrders.map(({ ID, totalFee, paid_time }) => ({
  ID,
  prepay_id: `chain-${ID}`,
  order_ids: [ID],
  total: totalFee,
  trade_state: 'SUCCESS',
  success_time: paid_time,
}))

/** The chains grow by their orders, as they do from now on. */
export function growChains(mall: Mall) {
  // The clock is set to each order's time of payment, so that what is booked falls in the past and
  // not at the start of the mall. The order is taken from the store by its ID, because booking
  // writes to it.
  for (const order of chainOrders)
    bookOrder({ ...mall, now: () => Date.parse(order.paid_time) }, mall.store.orders.find(order.ID)!)
}

/** Those who would like to join without having bought. */
export const applications: ChainApplication[] = [25, 26].map((user_id, index) => ({
  ID: index + 1,
  chain_id: 2,
  version_id: 1,
  user_id,
  shop_id: 305,
  status: applicationStatus.waiting,
  nick_name: ['一只小鹿', '西湖边的猫'][index],
  head_img: `/pictures/avatar/face-${index + 8}.svg`,
  gender: index,
  money: 0,
  way: 1 + index,
  inviter_id: index && 5,
  create_time: daysAgo(2 + index),
  join_time: daysAgo(2 + index),
}))

/**
 * Purchases and earnings are left out because booking creates them. `chainKeys` holds only the
 * founders, so chain 2 has no places until `growChains` has run.
 */
export const chainSeed: Seed = {
  buyers: members,
  chains,
  chainReviews: reviews,
  chainVersions: [versions],
  chainLevels: levels,
  chainCashbacks: cashbacks,
  chainGoods,
  chainSkus,
  chainIdentities: identities,
  specialGoods,
  chainKeys: founders,
  chainApplications: applications,
  orders: chainOrders,
  payments: chainPayments,
}
