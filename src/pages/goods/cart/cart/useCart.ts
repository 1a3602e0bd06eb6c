import { computed, reactive, shallowRef } from 'vue'
import { apiaxios } from '@/common/request'
import { setStorage } from '@/common/session'
import { type CartItem, cartlist, changeCart, costOf, fitLine, removeFromCart } from '@/features/cart/cart'
import type { SkuRecord } from '@/features/goods/records'
import { prompt, toast } from '@/runtime/feedback'
import { open } from '@/runtime/page'

const longestNote = 255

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
    const reply = await apiaxios<{ list?: SkuRecord[] }>({
      url: '/Sk/getSkuList',
      data: { goodsID },
      hideToast: true,
    })
    if (!reply.ok) return
    const skus = reply.data.list ?? []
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
    let text: string | undefined = buyer_comments
    do {
      text = await prompt({ title: '备注', placeholder: '请输入内容', value: text })
      if (text === undefined) return
      text = text.trim()
      if (text.length > longestNote) toast(`文字长度不能超过${longestNote}`)
    } while (text.length > longestNote)
    update(id, { buyer_comments: text })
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
