import { fitQuantity } from '@/common/quantity'
import { getStorage, setStorage } from '@/common/session'
import { findGoods } from '@/features/goods/categoryGoods'
import { quote } from '@/features/goods/quote'
import { approved } from '@/features/goods/records'
import { findSkus } from '@/features/goods/skus'

/** A line of the cart: one specification of a goods item. Money is in cents. */
export interface CartItem {
  /** The specification's id. */
  id: number
  goodsid: number
  shopID: number
  name: string
  /** The specification as the buyer reads it. */
  spec: string
  /** Its name as the shop gave it. */
  sku_name: string
  img: string
  /** Of one piece. */
  price: number
  number: number
  /** Paid once, however many pieces. */
  freight: number
  service: number | string
  sku_purchase_price: number
  /** Ticked to be ordered. */
  selected: boolean
  /** The buyer's note to the shop. */
  buyer_comments?: string
  /** The same at each try to order it, so that a late or lost answer makes no second order. */
  order_key?: string
  /** Where that order goes. */
  receiver?: string
}

/** A line that is being ordered. */
export interface BuyItem extends CartItem {
  /** Its order, once there is one. */
  orderid?: number
  /** Why there is none yet. */
  fault?: string
}

declare module '@/common/session' {
  interface SessionRecord {
    /** The cart, which lives on this phone alone. */
    cartlist: CartItem[]
    /** What the buyer is about to order from it. */
    buylist: BuyItem[]
  }
}

export const cartlist = () =>
  (getStorage('cartlist') ?? []).map(line => ({ ...line, number: fitQuantity(Number(line.number)).quantity }))

/** Changes the cart as it is stored now: another page may have taken lines out since it was last read. */
export function changeCart(change: (lines: CartItem[]) => CartItem[]) {
  const changed = change(cartlist())
  setStorage({ cartlist: changed })
  return changed
}

/** What has been ordered leaves the cart. */
export const removeFromCart = (...ids: number[]) =>
  changeCart(lines => lines.filter(({ id }) => !ids.includes(id)))

/** The total of some lines, computed as the mall will charge it. */
export function costOf(lines: CartItem[]) {
  const quotes = lines.map(line => quote({ sku: line, quantity: line.number, freight: line.freight }))
  const sum = (part: 'goods' | 'freight' | 'due') => quotes.reduce((total, price) => total + price[part], 0)
  return { goods: sum('goods'), freight: sum('freight'), due: sum('due') }
}

/** What a shop sells of a line now. */
export interface Offer {
  price: number
  freight: number
  /** 0 is sold out. */
  Stock: number
  isWithdrawn?: boolean
}

/** The offers for lines of one goods item, by their specification; nothing when they can't be known. */
export async function findOffers(goodsID: number, lines: CartItem[]) {
  const [skus, found] = await Promise.all([findSkus(goodsID), findGoods(goodsID, { hideToast: true })])
  if (!skus || !found.ok) return
  const goods = found.data.reshop_goods
  const isWithdrawn = !goods?.isOnSale || goods.status !== approved
  const offers = lines.map(({ id, price, freight }): [number, Offer] => {
    const sku = skus.find(({ ID }) => ID === id)
    const Stock = isWithdrawn ? 0 : (sku?.Stock ?? 0)
    return [id, { price: sku?.price ?? price, freight: goods?.freight ?? freight, Stock, isWithdrawn }]
  })
  return Object.fromEntries(offers) as Record<number, Offer>
}

/** Brings a line up to what the shop sells now; what is not there can't be ordered. */
export function fitLine<Line extends CartItem>(line: Line, { price, freight, Stock }: Offer): Line {
  return {
    ...line,
    price,
    freight,
    number: fitQuantity(line.number, Stock).quantity,
    selected: line.selected && Stock > 0,
  }
}
