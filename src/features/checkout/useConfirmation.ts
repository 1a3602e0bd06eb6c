import { computed, reactive, shallowRef } from 'vue'
import { useOnce } from '@/common/useOnce'
import { getStorage, removeStorage, setStorage, signedIn } from '@/common/session'
import { requireSignIn } from '@/common/requireSignIn'
import { type Address, addressInUse, currentAddress } from '@/features/address/addresses'
import { type BuyItem, changeCart, costOf, findOffers, fitLine, removeFromCart } from '@/features/cart/cart'
import { createOrderBody } from '@/features/order/body'
import { createOrder, withoutId } from '@/features/order/createOrder'
import { orderStatus } from '@/features/order/records'
import { noticeKinds, sendOrderNotices } from '@/features/order/sendNotices'
import { toast } from '@/runtime/feedback'
import { onShow, onUnload, redirect, usePage } from '@/runtime/page'
import { randomText } from '@/runtime/random'
import { topPage } from '@/runtime/stack'

/**
 * Makes an order of each line that the buyer has chosen in the cart. What has become of a line is stored with it, so
 * that neither a second tap nor a page that is loaded again orders it twice.
 */
export function useConfirmation() {
  const page = usePage()
  const { isBusy, once } = useOnce()
  const buylist = shallowRef<BuyItem[]>([])
  const address = shallowRef<Address>()
  const price = computed(() => costOf(buylist.value))
  const orderids = computed(() => buylist.value.flatMap(({ orderid }) => orderid ?? []))
  let isGoingToPay = false
  let isLeft = false

  onShow(() => {
    address.value = addressInUse()
    if (!isBusy.value) buylist.value = getStorage('buylist') ?? []
  })
  onUnload(() => {
    isLeft = true
    removeStorage('buylist')
    removeStorage('invoicehead')
    // The payment page stores the chosen address once more: an order whose answer was lost may have an older one.
    if (!isGoingToPay) removeStorage('chooseaddress')
  })

  function update(id: number, fields: Partial<BuyItem>) {
    buylist.value = buylist.value.map(line => (line.id === id ? { ...line, ...fields } : line))
    // The answer to an order may come when another choice has been stored.
    if (!isLeft) setStorage({ buylist: buylist.value })
  }

  /** Brings a refused line up to what its shop sells now, and the address up to what it is now. */
  async function renew(line: BuyItem) {
    const { uid } = signedIn()!
    const [offers, current] = await Promise.all([
      findOffers(line.goodsid, [line]),
      address.value && currentAddress(uid, address.value),
    ])
    address.value = current
    const offer = offers?.[line.id]
    if (offer?.Stock) update(line.id, fitLine(line, offer))
  }

  /** Gives each line the key of its order. The cart keeps them too, for a buyer who goes back to it meanwhile. */
  function giveKeys() {
    buylist.value = buylist.value.map(line => ({
      ...line,
      order_key: line.order_key ?? randomText(),
      fault: undefined,
    }))
    setStorage({ buylist: buylist.value })
    const keys = new Map(buylist.value.map(({ id, order_key }) => [id, order_key]))
    changeCart(lines => lines.map(line => ({ ...line, order_key: keys.get(line.id) ?? line.order_key })))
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
    isGoingToPay = true
    redirect('/pages/pay/payment/payment', { orderid: orderids.value.join(',') })
  }

  async function orderAll() {
    giveKeys()
    await Promise.all(buylist.value.filter(({ orderid }) => !orderid).map(order))
    if (topPage() !== page) return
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
