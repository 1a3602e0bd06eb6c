import { computed, reactive, shallowRef } from 'vue'
import { setStorage } from '@/common/session'
import { type CartItem, cartlist, changeCart, costOf, fitLine, removeFromCart } from '@/features/cart/cart'
import { findSkus } from '@/features/goods/skus'
import { askNote } from '@/features/order/askNote'
import { toast } from '@/runtime/feedback'
import { open } from '@/runtime/page'

/** The cart on this phone: everything is counted and stored at once, the stock follows from the server. */
export function useCart() {
  const goodsList = shallowRef<CartItem[]>([])
  /** What is left of each specification, as far as it is known. */
  const stocks = shallowRef<Record<number, number>>({})

  const isSoldOut = ({ id }: CartItem) => stocks.value[id] === 0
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
    const skus = await findSkus(goodsID)
    if (!skus) return
    const skuOf = ({ id, price }: CartItem) => skus.find(({ ID }) => ID === id) ?? { price, Stock: 0 }
    const lines = cartlist().filter(({ goodsid }) => goodsid === goodsID)
    stocks.value = {
      ...stocks.value,
      ...Object.fromEntries(lines.map(line => [line.id, skuOf(line).Stock])),
    }
    change(line => (line.goodsid === goodsID ? fitLine(line, skuOf(line)) : line))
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
    stocks,
    load,
    update,
    allSelect,
    remove,
    editNote,
    toConfirmation,
  })
}
