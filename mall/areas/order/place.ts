/*
 * Turns what a buyer chose into a stored order, and puts back what that order took. placeOrder
 * checks the goods, the address and the coupon first, then asks for a quote and compares its
 * figures with those in the request. Stock, the points rule, the coupon and the red packet are
 * lowered after the last of these refusals, and then the order is stored and its points are spent.
 * giveBack works from the amounts kept on the order, so whatever placeOrder takes must also be
 * written there.
 */
import { yuan } from '../../../src/common/money'
import { mostAtOnce } from '../../../src/common/quantity'
import { fullAddress } from '../../../src/features/address/addresses'
import { expanding } from '../../../src/features/coupon/records'
import { isExpired } from '../../../src/features/coupon/rules'
import { quote } from '../../../src/features/goods/quote'
import { approved, isOnOffer } from '../../../src/features/goods/records'
import { orderStatus } from '../../../src/features/order/records'
import { flag, type Input, number, text } from '../../input'
import type { Mall } from '../../mall'
import { Refusal } from '../../replies'
import type { Speaker } from '../../speaker'
import { activeBinding, offerOf } from '../chain/goods'
import { heldCoupon } from '../coupon/coupons'
import { redFor } from '../coupon/redPackets'
import { activeRule, showPromise } from '../points/bindings'
import { balance, earned, spend, unspend } from '../points/ledger'
import { goodsFields, newOrder, orderNumber } from './record'
import type { Order } from './tables'

function ordered({ store }: Mall, input: Input) {
  // The goods are reached through the specification, and GoodsID must then agree, so a SkuID of
  // one item can't be ordered under the id of another.
  const sku = store.skus.find(input.SkuID)
  const item = store.goods.find(sku?.goodsID)
  if (!sku || !item || item.ID !== number(input.GoodsID)) throw new Refusal('商品规格不存在')
  if (item.status !== approved) throw new Refusal('该商品已失效')
  if (!isOnOffer(item)) throw new Refusal('该商品已下架')
  const total = number(input.total)
  if (!Number.isInteger(total) || total < 1 || total > mostAtOnce) throw new Refusal('购买数量不正确')
  if (total > sku.Stock) throw new Refusal(sku.Stock ? `库存不足，仅剩${sku.Stock}件` : '该规格已售罄')
  return { sku, item, total }
}

/** Where an order goes: to an address of its buyer, provided that it still reads as the buyer saw it. */
export function receiver({ store }: Mall, buyer: number, input: Input): Partial<Order> {
  // An id of zero gives an empty object, not a refusal; placeOrder decides whether the goods can
  // do without an address.
  if (!number(input.address_id)) return {}
  const found = store.addresses.find(input.address_id)
  // An address that isn't found has no uid here, so it is refused just like one that belongs to
  // somebody else.
  if (found?.uid !== buyer) throw new Refusal('收货地址已被删除，请重新选择')
  const written = { realName: found.name, mobile: found.address_mobile, address: fullAddress(found) }
  // A field sent blank passes; one that is filled in must equal the stored text exactly.
  const isSeen = ([name, value]: [string, string]) => [value, ''].includes(text(input[name]))
  if (!Object.entries(written).every(isSeen)) throw new Refusal('收货地址已修改，请重新确认')
  return { address_id: found.ID, ...written }
}

/**
 * Makes an order of what a buyer has chosen, at the mall's own price. Where that differs from what the buyer saw,
 * nothing is ordered.
 */
export function placeOrder(mall: Mall, { id: buyer, user }: Speaker, input: Input): Order {
  const { store, now } = mall
  const order_key = text(input.order_key) || undefined
  // Only an unpaid order counts as the same one: a buyer who has paid or cancelled it knows of it.
  const made = store.orders
    .all()
    .find(
      order => order.userID === buyer && order.order_key === order_key && order.status === orderStatus.unpaid,
    )
  // Without a key, the search above also matches unpaid orders that have none, so the key is
  // tested here as well. Dropping that test would hand back an old order in place of a new one.
  if (order_key && made) return made

  const { sku, item, total } = ordered(mall, input)
  if (item.supplierID === buyer) throw new Refusal('平台禁止供应商账户采购其自行上架的商品')
  const to = receiver(mall, buyer, input)
  // Goods with a document_url are the exception that needs no address.
  if (!to.address_id && !item.document_url) throw new Refusal('请选择收货地址')

  const couponId = number(input.coupon_id)
  const held = heldCoupon(store, buyer, couponId)
  // The coupon must be usable, unexpired and meant for this very item. With a couponId of 0 the
  // outcome doesn't matter, as the next line refuses only when a coupon was asked for.
  const isGood = held?.isUsable && !isExpired(held.coupon, now()) && held.coupon.able_goods_id === item.ID
  if (couponId && !isGood) throw new Refusal('优惠券不可用，请重新选择')
  const rule = activeRule(mall, sku.ID)
  const { quota, held: redPacket } = redFor(store, buyer, sku.ID, item.ID)
  const wishesRed = number(input.red_number) > 0

  const price = quote({
    sku,
    quantity: total,
    freight: item.freight,
    coupon: held && { money_door: held.coupon.money_door, denomination: held.worth },
    points: number(input.integral_number),
    ownPoints: balance(store, buyer, item.ShopID),
    pointsRule: rule,
    redQuota: wishesRed ? quota : undefined,
    redPacket,
  })
  // Compares the price of one piece, not the sum. A blank price or freight skips its check.
  if (text(input.price) !== '' && number(input.price) !== sku.price)
    throw new Refusal(`商品价格已变为￥${yuan(sku.price)}，请重新确认`)
  if (text(input.freight) !== '' && number(input.freight) !== price.freight)
    throw new Refusal(`运费已变为￥${yuan(price.freight)}，请重新确认`)
  if (couponId && !price.couponFits) throw new Refusal('订单金额未达到优惠券的使用门槛')
  // The quote may grant fewer points than were asked for: with 300 asked and 200 granted, the
  // order is refused rather than made at a different sum.
  if (price.points !== number(input.integral_number)) throw new Refusal('积分可抵扣的数量已变化，请重新确认')
  if (number(input.integral_id) && !rule?.remaining) throw new Refusal('积分活动已变化，请重新确认')
  if (price.redPacket !== number(input.red_number)) throw new Refusal('活动红包已变化，请重新确认')

  // The refusals written in this function all stand above this line, so a refused request leaves
  // stock, coupon and balances as they were. A new check belongs up there too.
  sku.Stock -= total
  item.remainCount! -= total
  if (held) held.holding.status = 1
  // Only as many pieces earn points as the rule has left: with 3 remaining and 5 ordered,
  // points_pieces is 3 and the rule drops to 0. The order keeps the 3, which giveBack adds again.
  const points_pieces = Math.min(rule?.remaining ?? 0, total)
  if (rule) rule.remaining -= points_pieces
  // The same amount leaves both the buyer's packet and the quota; giveBack returns it to both.
  if (price.redPacket) redPacket!.balance -= price.redPacket
  if (price.redPacket) quota!.available_denominations -= price.redPacket

  const shop = store.shops.find(item.ShopID)
  const chain = activeBinding(store, item.ID)
  // Goods without an active binding give undefined here, which equals no number, so the order then
  // stays outside any chain.
  const isInChain = chain?.chain_id === number(input.chain_id)
  const place = store.chainKeys.find(input.chain_key_id)
  const isOwnPlace = isInChain && place?.user_id === buyer && place.chain_id === chain.chain_id
  // The quoted freight must stay below goodsFields, which brings the item's own freight: in a
  // spread the later value wins.
  const order = store.orders.create(
    newOrder({
      ...to,
      order_key,
      UpdatedAt: new Date(now()).toISOString(),
      userID: buyer,
      nickname: user.nickname,
      user_shop_id: user.shop_id,
      ...goodsFields(item, sku, shop),
      freight: price.freight,
      document_url: item.document_url ?? '',
      buyer_comments: text(input.buyer_comments),
      total,
      coupon_id: couponId,
      use_type: held?.coupon.use_type,
      denomination: held?.coupon.denomination ?? 0,
      expanded_amount: held?.coupon.use_type === expanding ? held.worth : 0,
      integral_number: price.points,
      points_pieces,
      integral_id: price.points || number(input.integral_id) ? rule!.integral_id : 0,
      ...(rule && earned(rule, points_pieces)),
      red: price.redPacket ? quota!.ID : 0,
      red_number: price.redPacket,
      totalFee: price.due,
      is_serve: item.is_serve ?? 0,
      is_fast: flag(input.is_fast),
      chain_id: isInChain ? number(input.chain_id) : 0,
      ...(isInChain && { pays: { ...offerOf(store, sku.ID)! } }),
      chain_key_id: isOwnPlace ? place.ID : 0,
      share_user_id: number(input.share_user_id),
    }),
  )
  // The number is made from ID and CreatedAt, which exist only once the store has created the
  // record.
  order.order_id = orderNumber(order)
  spend(mall, order, price.points, order.integral_id!)
  showPromise(mall, item.ID)
  return order
}

/** What an order had taken comes back when it ends unpaid or is paid back. */
export function giveBack(mall: Mall, order: Order) {
  // Call this once for an order: the amounts are added to whatever the records hold now, so a
  // second call would add them twice. Records that are no longer found are passed over.
  const { store } = mall
  const sku = store.skus.find(order.SkuID)
  const item = store.goods.find(order.GoodsID)
  if (sku) sku.Stock += order.total
  if (item) item.remainCount! += order.total

  const held = order.coupon_id ? heldCoupon(store, order.userID, order.coupon_id) : undefined
  // Undoes the status of 1 that placeOrder set on the same holding.
  if (held) held.holding.status = 0
  unspend(mall, order)
  const rule = store.pointsRules.all().find(({ sku_id }) => sku_id === order.SkuID)
  if (rule) rule.remaining += order.points_pieces ?? 0
  showPromise(mall, order.GoodsID)
  if (order.red_number) {
    const { quota, held: redPacket } = redFor(store, order.userID, order.SkuID, order.GoodsID)
    if (quota) quota.available_denominations += order.red_number
    if (redPacket) redPacket.balance += order.red_number
  }
}
