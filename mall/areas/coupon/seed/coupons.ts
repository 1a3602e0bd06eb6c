/*
 * Builds the coupons the mall starts with, the claims of one buyer, the shops' applications and
 * the greetings. Offers state only what is special about them and are filled up with defaults,
 * taking their items from the goods seed. IDs follow from positions, and the claims refer to
 * coupons by those IDs, so a new offer belongs at the end of its list.
 */
import {
  byInvitation,
  type CouponApplication,
  type CouponRecord,
  expanding,
  plain,
  published,
  refused,
} from '../../../../src/features/coupon/records'
import { shortYuan } from '../../../../src/features/coupon/rules'
import { isOnOffer } from '../../../../src/features/goods/records'
import { daysAgo } from '../../../time'
import { goods } from '../../goods/seed/goods'

/**
 * Keeps the order of the goods seed, on which the picks by place below depend.
 */
const sellable = (shop: number) =>
  goods.filter(item => item.ShopID === shop && isOnOffer(item) && !item.is_serve)

/** The item of a shop for which points pay too. */
export const flagship = (shop: number) => sellable(shop).find(({ max_value }) => max_value)!

type Offer = Partial<CouponRecord> & Pick<CouponRecord, 'shop_id' | 'money_door' | 'denomination'>

/**
 * One coupon for each way of use: plain, by invitation and expanding. Without a use_type the
 * default, plain, applies.
 */
const ways = [
  { coupon_name: '满30减4', money_door: 3000, denomination: 400 },
  {
    coupon_name: '邀2位新友，满80减20',
    money_door: 8000,
    denomination: 2000,
    use_type: byInvitation,
    activation_number: 2,
  },
  {
    coupon_name: '膨胀券，最高12元',
    money_door: 2000,
    denomination: 1200,
    mix_denomination: 300,
    expansion_denomination: 200,
    use_type: expanding,
  },
]

/**
 * The shop must have an item with a max_value, since flagship promises one and its ID is read at
 * once.
 */
const ofEachWay = (shop_id: number): Offer[] =>
  ways.map(way => ({ ...way, shop_id, able_goods_id: flagship(shop_id).ID }))

/** Amounts are in cents. The first three are for everybody to find. */
const offers: Offer[] = [
  { shop_id: 301, money_door: 9900, denomination: 1500 },
  { shop_id: 306, money_door: 19_900, denomination: 4000 },
  { shop_id: 304, money_door: 3950, denomination: 500 },
  ...ofEachWay(301),
  ...ofEachWay(308),
  { shop_id: 301, money_door: 2000, denomination: 300, dead_line: daysAgo(3) },
  { shop_id: 301, money_door: 5000, denomination: 800, examine_status: 0 },
  {
    shop_id: 301,
    money_door: 1000,
    denomination: 900,
    examine_status: refused,
    fail_reason: '优惠金额接近售价，请确认没有填错',
  },
  ...[304, 306, 307, 309, 310, 311, 312, 313].flatMap(shop_id =>
    [2, 3].map(place => {
      // Rounds the price down to whole thousands of cents, with 500 for anything below 1000. A
      // price of 3950 gives a threshold of 3000 and 300 off; 800 gives 500 and 100 off. Places 2
      // and 3 are the third and fourth sellable items, so each of these shops needs at least four.
      const money_door = Math.floor(sellable(shop_id)[place].marketPrice / 1000) * 1000 || 500
      const denomination = Math.ceil(money_door / 1000) * 100
      return { shop_id, money_door, denomination, able_goods_id: sellable(shop_id)[place].ID }
    }),
  ),
]

/** An item that costs enough for a coupon, if the shop has one. */
const worthy = ({ shop_id, money_door }: Offer) =>
  sellable(shop_id).find(({ marketPrice }) => marketPrice >= money_door) ?? sellable(shop_id)[0]

/**
 * The offer is spread last so that its own values win over the defaults. With 28 offers, remaining
 * falls from 320 to 50; a longer list would bring it to zero after five more.
 */
export const coupons: CouponRecord[] = offers.map((offer, index) => ({
  ID: index + 1,
  coupon_name: `满${shortYuan(offer.money_door)}减${shortYuan(offer.denomination)}`,
  card_type: index % 2 ? 1 : 2,
  use_type: plain,
  mix_denomination: 0,
  expansion_denomination: 0,
  activation_number: 0,
  number: 500,
  remaining: 320 - index * 10,
  able_goods_id: offer.able_goods_id ?? worthy(offer).ID,
  dead_line: daysAgo(-30),
  examine_status: published,
  fail_reason: '',
  ...offer,
}))

/**
 * Coupon 1 stands at index 0, hence the minus one. The terms are a copy, so a claim can differ
 * from its coupon: the claim of 13 has run out ten days ago while the coupon itself runs on.
 */
const held = (coupon_id: number, status = 0, terms: Partial<CouponRecord> = {}) => ({
  user_id: 5,
  coupon_id,
  status,
  terms: { ...coupons[coupon_id - 1], ...terms },
})

/** What `buyer01` holds: a usable dozen, used ones and such as have run out. */
export const couponHoldings = [
  held(6),
  held(2, 1),
  held(3, 1),
  held(10),
  held(13, 0, { dead_line: daysAgo(10) }),
  ...coupons.slice(13, 24).map(({ ID }) => held(ID)),
].map((holding, index) => ({ ID: index + 1, ...holding }))

/** Shops that have coupons have been let to make them; one more has asked for it in vain. */
export const couponApplications: CouponApplication[] = [...new Set(coupons.map(({ shop_id }) => shop_id))]
  .map(shop_id => ({ shop_id, status: 1, reason: '' }))
  .map((application, index) => ({ ID: index + 1, ...application }))

/**
 * The groups of pictures below take their classify_id from their position, so both lists must keep
 * the same order.
 */
export const greetingClasses = ['早安晚安', '节日祝福', '山水四季'].map((name, index) => ({
  ID: index + 1,
  name,
}))

/** Backgrounds of greetings. */
export const greetings = [
  ['sunrise', 'night', 'tea'],
  ['lantern', 'birthday', 'flowers'],
  ['mountains', 'sea', 'autumn', 'snow'],
]
  .flatMap((names, index) =>
    names.map(name => ({ classify_id: index + 1, url: `/pictures/greeting/${name}.svg` })),
  )
  .map((greeting, index) => ({ ID: index + 1, ...greeting }))
