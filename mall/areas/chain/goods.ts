import { chainStatus, goodsStatus } from '../../../src/features/chain/records'
import { isOnOffer } from '../../../src/features/goods/records'
import type { Store } from '../../mall'

export const reviewOf = ({ chainReviews }: Store, chain: number) =>
  chainReviews.all().find(({ chain_id }) => chain_id === chain)

/** A chain works as long as the operator lets it. */
export const isOpen = (store: Store, chain: number) => reviewOf(store, chain)?.status === chainStatus.approved

export const bindingOf = ({ chainGoods }: Store, goods: number) =>
  chainGoods.all().find(({ goods_id, is_off }) => goods_id === goods && !is_off)

/** What a specification pays now. */
export const offerOf = ({ chainSkus }: Store, sku: number) =>
  chainSkus.all().find(({ sku_id, is_off }) => sku_id === sku && !is_off)

/** The chain in which an item earns commissions now. */
export function activeBinding(store: Store, goods: number) {
  const binding = bindingOf(store, goods)
  return binding?.status === goodsStatus.approved && isOpen(store, binding.chain_id) ? binding : undefined
}

/** The ids of all items that earn commissions now. */
export function spreadGoods(store: Store) {
  const open = new Set(
    store.chains
      .all()
      .map(({ ID }) => ID)
      .filter(ID => isOpen(store, ID)),
  )
  const spread = store.chainGoods
    .all()
    .filter(
      ({ chain_id, status, is_off }) => open.has(chain_id) && status === goodsStatus.approved && !is_off,
    )
  return new Set(spread.map(({ goods_id }) => goods_id))
}

/** The items of chains as their lists show them: the item as it is now, with its chain. */
export function chainGoodsRows(store: Store, { isOffered = true } = {}) {
  const spread = spreadGoods(store)
  return store.chainGoods.all().flatMap(({ ID, chain_id, goods_id, is_off, status, reason, is_special }) => {
    const item = store.goods.find(goods_id)
    const chain = store.chains.find(chain_id)
    if (!item || !chain || is_off || (isOffered && !(spread.has(goods_id) && isOnOffer(item)))) return []
    return {
      ...item,
      ID,
      chain_id,
      goods_id,
      goods_name: item.name,
      goods_img: item.GoodsBannerImgs,
      price: item.marketPrice,
      icon: chain.icon,
      status,
      reason,
      is_special,
      IntegralRes: item.integral_res,
      Sale: isOnOffer(item),
    }
  })
}
