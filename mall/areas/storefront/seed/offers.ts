import { isOnOffer } from '../../../../src/features/goods/records'
import { goods } from '../../goods/seed/goods'

/** What a shop puts in its window: goods that can be bought, one of each kind first. */
export function offers(shop: number) {
  const own = goods.filter(item => item.ShopID === shop && isOnOffer(item) && item.remainCount)
  const firsts = own.filter(
    (item, index) => own.findIndex(({ second_id }) => second_id === item.second_id) === index,
  )
  return [...firsts, ...own.filter(item => !firsts.includes(item))]
}
export const ids = (shop: number, from: number, to: number) =>
  offers(shop)
    .slice(from, to)
    .map(({ ID }) => ID)
