import { computed, reactive, type Ref, ref } from 'vue'
import { signInPage } from '@/common/leadToSignIn'
import { useOnce } from '@/common/useOnce'
import { buyer, type ShopRecord, signedIn } from '@/common/session'
import { type Address, addressInUse, currentAddress } from '@/features/address/addresses'
import { createOrderBody } from '@/features/order/body'
import { createOrder, withoutId } from '@/features/order/createOrder'
import { findMerchant } from '@/features/order/money/merchant'
import { returnBaseNoticeFromOrder } from '@/features/order/notice'
import { noticeKinds, sendOrderNotices } from '@/features/order/sendNotices'
import { getOrder } from '@/features/order/useOrder'
import { bindShare } from '@/features/sharing/bindShare'
import type { Query } from '@/runtime/address'
import { toast } from '@/runtime/feedback'
import { onHide, onShow, open, redirect, usePage } from '@/runtime/page'
import { topPage } from '@/runtime/stack'
import { approved, type GoodsRecord } from '@/features/goods/records'
import type { GoodsPageHost } from './hosts'
import { forgetOrderKey, orderKeyFor } from './orderKey'
import { describeSku } from './specification'
import type { BuyerSignIn } from './useBuyerSignIn'
import type { Chain } from './useChain'
import type { Discounts } from './useDiscounts'
import type { Specification } from './useSpecification'

interface Offer {
  host: GoodsPageHost
  query: Query
  sellingShop?: number
  isFast: boolean
  goods: Ref<GoodsRecord | undefined>
  shop: Ref<ShopRecord | undefined>
  specification: Specification
  discounts: Discounts
  chain: Chain
  signIn: BuyerSignIn
  /** Reads the goods, their stock and prices again. */
  renew: () => Promise<unknown>
}

/** Sends the shop a notice of the new order. If that fails, the order is made all the same. */
async function tellShop(ID: number) {
  const reply = await getOrder(ID, undefined, { hideToast: true })
  const order = reply.ok ? reply.data : undefined
  if (!order) return
  await sendOrderNotices('buyer', order, [
    { subType: noticeKinds.trade, payload: { ...returnBaseNoticeFromOrder(order) } },
  ])
}

/** The way from a tap on a buy button to the payment of the order. */
export function usePurchase(offer: Offer) {
  const { host, query, goods, shop, specification, discounts, chain, signIn } = offer
  const page = usePage()
  const { isBusy, once } = useOnce()
  const isOpen = ref(false)
  /** The sheet was opened to look and choose: its button first takes over the choice. */
  const isChoosing = ref(false)
  const isChecked = ref(false)
  const address = ref<Address>()
  const lacksAddress = ref(false)

  onShow(() => (address.value = addressInUse()))
  // An expired session leads to the sign-in page, which opens this one anew afterwards: the choice is kept.
  onHide(() => isOpen.value && topPage().path === signInPage && signIn.keep(currentChoice()))

  const checked = computed(() =>
    isChecked.value && specification.chosen ? describeSku(specification.chosen) : '',
  )

  const isSoldOut = computed(() => !(Number(goods.value?.remainCount) > 0))

  /** Why these goods can't be chosen. A record that came from the tapped card has no `status` yet. */
  function unavailable() {
    if (goods.value?.status === undefined) return '商品信息还未加载，请稍候'
    if (goods.value.status !== approved) return '该商品已失效'
  }

  /** Why this user can't buy these goods. */
  function obstacle() {
    const user = signedIn()
    if (user?.userType !== buyer) return '当前用户不是买家'
    const why = unavailable()
    if (why) return why
    if (!goods.value!.isOnSale) return '该商品已下架'
    if (isSoldOut.value) return '该商品已售罄'
    if (host.order === 'goods' && goods.value!.supplierID === user.uid)
      return '平台禁止供应商账户采购其自行上架的商品'
  }

  const currentChoice = () => ({
    sku: specification.chosen?.ID ?? 0,
    quantity: specification.quantity,
  })

  function buy() {
    if (!signedIn()) return signIn.ask(currentChoice())
    const why = obstacle()
    if (why) return toast(why)
    bindShare({ ...query, goodsid: query.id, userid: query.userid || query.shareid })
    isChoosing.value = false
    isOpen.value = true
  }

  function showSpec() {
    const why = unavailable()
    if (why) return toast(why)
    isChoosing.value = true
    isOpen.value = true
  }

  function orderBody() {
    const user = signedIn()!
    return createOrderBody(host.order, {
      ...discounts.choice,
      goods: goods.value! as Required<GoodsRecord>,
      sku: specification.chosen!,
      buyer: { ID: user.uid, shop_id: user.userInfo?.shop_id },
      address: address.value,
      sellingShop: offer.sellingShop,
      sharer: Number(query.shareid) || 0,
      chain: chain.id,
      chainKey: chain.chosenKey,
      isFast: offer.isFast,
      orderKey: orderKeyFor(goods.value!.ID),
    })
  }

  /** After a refusal: reads again what may have changed, which is stock, prices, discounts and the address. */
  async function renew() {
    forgetOrderKey()
    const { uid } = signedIn()!
    const [current] = await Promise.all([address.value && currentAddress(uid, address.value), offer.renew()])
    address.value = current
  }

  /** Answers the new order's id. */
  async function makeOrder() {
    const reply = await createOrder(orderBody())
    if (reply.ok) {
      if (!reply.data.ID) toast(withoutId)
      return reply.data.ID
    }
    if (reply.why === 'refused') await renew()
  }

  async function hasMerchant() {
    if (!shop.value?.ID) {
      toast('没有商品的店铺id')
      return false
    }
    return (await findMerchant(shop.value.ID, { refused: '获取商家的商户号失败' })) !== undefined
  }

  async function order() {
    const why = obstacle()
    if (why) return toast(why)
    const needsAddress = !(host.sendsDocuments && goods.value!.document_url)
    lacksAddress.value = needsAddress && !address.value
    if (lacksAddress.value) return toast('请选择收货地址')
    if (!(await hasMerchant())) return

    const deadline = host.endsWithActivity && discounts.rules[0]?.dead_line
    if (deadline && Date.parse(deadline) < Date.now()) {
      const { id, chainid, userid, shopid } = query
      toast('积分活动已结束')
      return redirect('/pages/goods/goods', { id, chainid, userid, shopid })
    }

    const { coupon } = discounts.choice
    const usesCoupon = discounts.price.coupon > 0
    const orderid = await makeOrder()
    if (!orderid) return
    if (coupon && usesCoupon) discounts.markUsed(coupon)
    discounts.useCoupon()
    discounts.usePoints(0)
    tellShop(orderid)
    // A buyer who has left the page meanwhile finds the order in their list, or by ordering here again.
    if (topPage() !== page) return
    forgetOrderKey()
    const lead = host.payment === 'open' ? open : redirect
    lead('/pages/pay/payment/payment', { orderid })
  }

  /** The sheet's button: takes over the choice, or orders. */
  function completeselect() {
    if (isBusy.value) return toast('不要重复点击')
    if (!specification.chosen) return toast('未选择规格')
    if (!signedIn()) {
      isOpen.value = false
      return signIn.ask(currentChoice())
    }
    isChecked.value = true
    if (isChoosing.value) isChoosing.value = false
    else once(order)
  }

  return reactive({
    isOpen,
    isChoosing,
    isBusy,
    isSoldOut,
    checked,
    address,
    lacksAddress,
    buy,
    showSpec,
    completeselect,
  })
}

export type Purchase = ReturnType<typeof usePurchase>
