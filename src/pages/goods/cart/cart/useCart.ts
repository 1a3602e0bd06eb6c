import { computed, reactive, shallowReactive, shallowRef } from 'vue'
import { setStorage } from '@/common/session'
import {
  type CartItem,
  cartlist,
  changeCart,
  costOf,
  findOffers,
  fitLine,
  type Offer,
  removeFromCart,
} from '@/features/cart/cart'
import { askNote } from '@/features/order/askNote'
import { toast } from '@/runtime/feedback'
import { open } from '@/runtime/page'

const isSame = (line: CartItem, other: CartItem) =>
  Object.entries(line).every(([field, value]) => other[field as keyof CartItem] === value)

/** The cart on this phone: everything is counted and stored at once, the stock follows from the server. */
export function useCart() {
  const goodsList = shallowRef<CartItem[]>([])
  /** What the shops sell now of each line, as far as it is known. */
  const offers = shallowReactive<Record<number, Offer>>({})

  const isSoldOut = ({ id }: CartItem) => offers[id]?.Stock === 0
  const selectedList = computed(() => goodsList.value.filter(({ selected }) => selected))
  const isAllselected = computed(() => {
    const orderable = goodsList.value.filter(line => !isSoldOut(line))
    return orderable.length > 0 && orderable.every(({ selected }) => selected)
  })
  const sumPrice = computed(() => costOf(selectedList.value).goods)

  const change = (by: (line: CartItem) => CartItem) => void (goodsList.value = changeCart(l => l.map(by)))
  const update = (id: number, fields: Partial<CartItem>) =>
    change(line => (line.id === id ? { ...line, ...fields } : line))

  /** The lines of one goods item as the shop sells it now. */
  async function renew(goodsID: number) {
    const lines = goodsList.value.filter(({ goodsid }) => goodsid === goodsID)
    const found = await findOffers(goodsID, lines)
    if (!found) return
    Object.assign(offers, found)
    const fit = (line: CartItem) => (found[line.id] ? fitLine(line, found[line.id]) : line)
    // Storing and drawing a long cart anew for each of its goods takes seconds.
    if (goodsList.value.some(line => !isSame(line, fit(line)))) change(fit)
  }

  function load() {
    goodsList.value = cartlist()
    new Set(goodsList.value.map(({ goodsid }) => goodsid)).forEach(renew)
  }

  function allSelect() {
    const selected = !isAllselected.value
    change(line => ({ ...line, selected: selected && !isSoldOut(line) }))
  }

  function remove(...lines: CartItem[]) {
    goodsList.value = removeFromCart(...lines.map(({ id }) => id))
  }

  async function editNote({ id, buyer_comments }: CartItem) {
    const note = await askNote(buyer_comments)
    if (note !== undefined) update(id, { buyer_comments: note })
  }

  function toConfirmation() {
    if (!selectedList.value.length) return toast('请选择一件商品结算')
    setStorage({ buylist: selectedList.value })
    open('/pages/order/confirmation')
  }

  return reactive({
    goodsList,
    selectedList,
    isAllselected,
    sumPrice,
    offers,
    load,
    update,
    allSelect,
    remove,
    editNote,
    toConfirmation,
  })
}
