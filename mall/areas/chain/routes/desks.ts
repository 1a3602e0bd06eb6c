/*
 * Builds the operator's two queues, one for chain applications and one for goods put into chains.
 * Each lists its waiting rows as a title, facts and pictures, and its decide step assigns the
 * verdict and the reason to the row found in the store. Both queues are filtered by status on
 * every read, so no separate list of open requests is kept.
 */
import { yuan } from '../../../../src/common/money'
import { chainStatus, goodsStatus } from '../../../../src/features/chain/records'
import type { Desk } from '../../../area'
import type { Mall } from '../../../mall'

/** What shops have asked the operator for. */
export function chainDesks({ store }: Mall): Record<string, Desk> {
  const waitingGoods = () =>
    store.chainGoods.all().filter(({ status, is_off }) => status === goodsStatus.waiting && !is_off)
  return {
    chain: {
      waiting: () =>
        store.chainReviews
          .all()
          .filter(({ status }) => status === chainStatus.waiting)
          .map(({ ID, chain_id, version }) => {
            const { name, shop_name, explain, icon, cover } = store.chains.find(chain_id)!
            const title = `${shop_name}：开通链路V${version}.0「${name}」`
            return { ID, title, facts: [explain], pictures: [icon, cover] }
          }),
      decide(ID, isApproved, reason) {
        const review = store.chainReviews.find(ID)
        // An unknown ID, or a review that has been settled already, changes nothing, so the first
        // verdict stands.
        if (review?.status !== chainStatus.waiting) return
        const status = isApproved ? chainStatus.approved : chainStatus.refused
        Object.assign(review, { status, reason })
      },
    },
    chainGoods: {
      waiting: () =>
        waitingGoods().map(({ ID, chain_id, goods_id, goods_name, goods_img }) => ({
          ID,
          title: `${store.chains.find(chain_id)?.name}：${goods_name}`,
          facts: store.chainSkus
            .all()
            .filter(sku => sku.goods_id === goods_id && !sku.is_off)
            .map(
              sku =>
                `${sku.sku_name} ￥${yuan(sku.sale_price)}，带货佣金${yuan(sku.first_proportion)}元，管理佣金${yuan(sku.second_proportion)}元`,
            ),
          pictures: [goods_img],
        })),
      decide(ID, isApproved, reason) {
        // The search covers waiting rows only, so goods that were decided or taken off after the
        // desk was read stay as they are.
        const goods = waitingGoods().find(row => row.ID === ID)
        if (goods)
          Object.assign(goods, { status: isApproved ? goodsStatus.approved : goodsStatus.refused, reason })
      },
    },
  }
}
