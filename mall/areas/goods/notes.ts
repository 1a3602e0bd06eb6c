/*
 * Joins the notes on goods to the items and stores changes to them. Both exported functions find a
 * note by `goods_id`, and `writeNote` creates one only where that lookup finds none.
 */
import type { Mall } from '../../mall'
import { sideOf, type Speaker } from '../../speaker'
import type { GoodsNote, MallGoods } from './tables'

const noteOf = ({ store }: Mall, goods: number) =>
  store.goodsNotes.all().find(({ goods_id }) => goods_id === goods)

/** An item as those who sell it see it; others read nothing more than the item itself. */
export function withNote(mall: Mall, asking: Speaker | undefined, goods: MallGoods) {
  const side = asking && sideOf(asking, { shop: goods.ShopID, supplier: goods.supplierID })
  if (!side) return goods
  const { sellerNote, reason } = noteOf(mall, goods.ID) ?? {}
  const nickname = mall.store.buyers.find(goods.supplierID)?.nickname
  // Spreading `false` adds nothing, so a supplier gets the reason and nickname but no `sellerNote`
  // key.
  return { ...goods, nickname, reason, ...(side === 'shop' && { sellerNote }) }
}

export function writeNote(mall: Mall, goods_id: number, fields: Partial<GoodsNote>) {
  const note =
    noteOf(mall, goods_id) ?? mall.store.goodsNotes.create({ goods_id, sellerNote: '', reason: '' })
  // Only the fields passed in change.
  Object.assign(note, fields)
}
