import { fitQuantity } from '@/common/quantity'
import { getStorage, setStorage } from '@/common/session'
import { quote } from '@/features/goods/quote'

/** A line of the cart: one specification of a goods item. Money is in cents. */
export interface CartItem {
  /** The specification's id. */
  id: number
  goodsid: number
  shopID: number
  name: string
  /** The specification as the buyer reads it. */
  spec: string
  /** Its name as the order has it. */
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
}

/** A line that is being ordered. */
export interface BuyItem extends CartItem {
  /** The same at each try, so that a lost answer makes no second order. */
  order_key?: string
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

/** What lines cost together, as the mall will charge it. */
export function costOf(lines: CartItem[]) {
  const quotes = lines.map(line => quote({ sku: line, quantity: line.number, freight: line.freight }))
  const sum = (part: 'goods' | 'freight' | 'due') => quotes.reduce((total, price) => total + price[part], 0)
  return { goods: sum('goods'), freight: sum('freight'), due: sum('due') }
}

/** Brings a line up to what the shop sells now; what is sold out can't be ordered. */
export function fitLine(line: CartItem, { price, Stock }: { price: number; Stock: number }): CartItem {
  return {
    ...line,
    price,
    number: fitQuantity(line.number, Stock).quantity,
    selected: line.selected && Stock > 0,
  }
}
