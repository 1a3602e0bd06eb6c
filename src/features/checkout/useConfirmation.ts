import { computed, reactive, shallowRef } from 'vue'
import { useOnce } from '@/common/useOnce'
import { getStorage, removeStorage, setStorage, signedIn } from '@/common/session'
import { requireSignIn } from '@/common/requireSignIn'
import { receiverText } from '@/features/address/addresses'
import { addressGone, useReceiver } from '@/features/address/useReceiver'
import {
  type BuyItem,
  cartlist,
  changeCart,
  costOf,
  findOffers,
  fitLine,
  removeFromCart,
} from '@/features/cart/cart'
import { createOrderBody } from '@/features/order/body'
import { createOrder, tellOfOrder, withoutId } from '@/features/order/createOrder'
import { orderStatus } from '@/features/order/records'
import { noticeKinds, sendOrderNotices } from '@/features/order/sendNotices'
import { toast } from '@/runtime/feedback'
import { onHide, onShow, onUnload, redirect, usePage } from '@/runtime/page'
import { randomText } from '@/runtime/random'
import { topPage } from '@/runtime/stack'

/**
 * Makes an order of each line that the buyer has chosen in the cart. What has become of a line is stored with it, so
 * that neither a second tap nor a page that is loaded again orders it twice.
 */
export function useConfirmation() {
  const page = usePage()
  const { isBusy, once } = useOnce()
  const buylist = shallowRef<BuyItem[]>(getStorage('buylist') ?? [])
  const { address, renewAddress, settleAddress } = useReceiver()
  const price = computed(() => costOf(buylist.value))
  const orderids = computed(() => buylist.value.flatMap(({ orderid }) => orderid ?? []))

  const inCart = () => new Set(cartlist().map(({ id }) => id))
  /** While the buyer is elsewhere. */
  let before: ReturnType<typeof inCart> | undefined
  onHide(() => (before = inCart()))
  onShow(() => {
    // What has left the cart there was ordered or removed.
    const now = inCart()
    buylist.value = buylist.value.filter(({ id, orderid }) => orderid || now.has(id) || !before?.has(id))
    before = undefined
    setStorage({ buylist: buylist.value })
  })

  /** Another confirmation may have stored its own lines by now, above this one or in another window. */
  const isStored = () => JSON.stringify(getStorage('buylist')) === JSON.stringify(buylist.value)
  onUnload(() => {
    if (isStored()) removeStorage('buylist')
  })

  function change(by: (line: BuyItem) => BuyItem) {
    const changed = buylist.value.map(by)
    if (isStored()) setStorage({ buylist: changed })
    buylist.value = changed
  }
  const update = (id: number, fields: Partial<BuyItem>) =>
    change(line => (line.id === id ? { ...line, ...fields } : line))

  /** Brings a refused line up to what its shop sells now, and the address up to what it is now. */
  async function renew(line: BuyItem) {
    renewAddress()
    const offers = await findOffers(line.goodsid, [line])
    const offer = offers?.[line.id]
    if (offer?.Stock) update(line.id, fitLine(line, offer))
  }

  /**
   * Gives each line that is left the key of its order; one to another address is another order. The cart keeps them too,
   * for a buyer who goes back to it meanwhile.
   */
  function giveKeys(receiver: string) {
    change(line => {
      if (line.orderid) return line
      const order_key = line.receiver === receiver ? line.order_key : randomText()
      return { ...line, order_key, receiver, fault: undefined }
    })
    const tried = new Map(buylist.value.map(({ id, order_key }) => [id, { order_key, receiver }]))
    changeCart(lines => lines.map(line => ({ ...line, ...tried.get(line.id) })))
  }

  async function order(line: BuyItem) {
    const { uid, userInfo } = signedIn()!
    const body = createOrderBody('cart', {
      goods: { ID: line.goodsid, ShopID: line.shopID, service: line.service },
      sku: {
        ID: line.id,
        skuName: line.sku_name,
        price: line.price,
        purchase_price: line.sku_purchase_price,
      },
      quantity: line.number,
      freight: line.freight,
      buyer: { ID: uid, shop_id: userInfo?.shop_id },
      address: address.value,
      comments: line.buyer_comments,
      // Another quantity is another order.
      orderKey: `${line.order_key}-${line.number}`,
    })
    const reply = await createOrder(body, { hideToast: true })
    if (!reply.ok) {
      if (reply.why === 'refused') await renew(line)
      return update(line.id, { fault: reply.msg })
    }
    const { ID } = reply.data
    if (!ID) return update(line.id, { fault: withoutId })
    update(line.id, { orderid: ID })
    removeFromCart(line.id)
    // The order stands, whether or not the shop hears of it now.
    sendOrderNotices('buyer', { ShopID: line.shopID, userID: uid }, [
      { subType: noticeKinds.trade, payload: { orderStatus: orderStatus.unpaid, orderId: ID } },
    ])
  }

  function jump() {
    redirect('/pages/pay/payment/payment', { orderid: orderids.value.join(',') })
  }

  async function orderAll() {
    const receiver = receiverText(address.value)
    if (!(await settleAddress())) return
    if (receiverText(address.value) !== receiver)
      return toast(address.value ? '收货地址已变化，请重新确认' : addressGone)
    giveKeys(receiver)
    await Promise.all(buylist.value.filter(({ orderid }) => !orderid).map(order))
    if (topPage() !== page && orderids.value.length) return tellOfOrder()
    const left = buylist.value.length - orderids.value.length
    if (left) toast(`${left}件商品未能下单`)
    else jump()
  }

  function toPay() {
    if (!requireSignIn()) return
    if (!address.value) return toast('请选择收货地址')
    once(orderAll)
  }

  return reactive({ buylist, address, price, orderids, isBusy, toPay, jump })
}
