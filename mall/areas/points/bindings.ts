import { isOnOffer } from '../../../src/features/goods/records'
import { type PointsSetup, setupStatus } from '../../../src/features/points/records'
import type { Mall } from '../../mall'
import type { MallGoods } from '../goods/tables'

/** Goods that give points or take them. */
export const isPointsGoods = (goods: MallGoods) =>
  isOnOffer(goods) && !goods.is_serve && Boolean(goods.integral_res || goods.max_value)

export const setupOf = ({ store }: Mall, shop: number) =>
  store.pointsSetups.all().find(({ shop_id }) => shop_id === shop)

/** All points that a shop has issued. */
export const issuedTotal = ({ store }: Mall, shop: number) =>
  (store.pointsSetups.all().find(({ shop_id }) => shop_id === shop)?.issue_total ?? 0) +
  store.topUps
    .all()
    .filter(({ shop_id, status }) => shop_id === shop && status === 1)
    .reduce((total, { wished }) => total + wished, 0)

/** The rules of an item as long as its shop issues points. */
export const activeRules = (mall: Mall, goods: number) =>
  mall.store.pointsRules
    .all()
    .filter(
      ({ goods_id, shop_id }) =>
        goods_id === goods && setupOf(mall, shop_id)?.integral_status === setupStatus.issued,
    )

export function activeRule(mall: Mall, sku: number) {
  const rule = mall.store.pointsRules.all().find(({ sku_id }) => sku_id === sku)
  return rule && activeRules(mall, rule.goods_id).find(({ ID }) => ID === rule.ID)
}

/** Lets the cards of an item promise what its first specification with points gives and takes. */
export function showPromise(mall: Mall, goods: number) {
  const rule = activeRules(mall, goods).find(({ remaining }) => remaining > 0)
  const { rebate = 0, max_value = 0 } = rule ?? {}
  mall.store.goods.update(goods, { integral_res: rebate, max_value })
}

/** Issues a shop's points, or ends that: the cards of its goods say so. */
export function setIssue(mall: Mall, setup: PointsSetup, status: number) {
  setup.integral_status = status
  for (const { shop_id, goods_id } of mall.store.boundGoods.all())
    if (shop_id === setup.shop_id) showPromise(mall, goods_id)
}

/** Points are good until the day that their shop has set. */
export function expirePoints(mall: Mall) {
  for (const setup of mall.store.pointsSetups.all())
    if (setup.integral_status === setupStatus.issued && Date.parse(setup.dead_line) < mall.now())
      setIssue(mall, setup, setupStatus.expired)
}
