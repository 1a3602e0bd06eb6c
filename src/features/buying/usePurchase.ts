import { computed, reactive, ref } from 'vue'
import { useOnce } from '@/common/useOnce'
import { useAnswer } from '@/common/useAnswer'
import { buyer, signedIn } from '@/common/session'
import { receiverText } from '@/features/address/addresses'
import { addressGone, useReceiver } from '@/features/address/useReceiver'
import { createOrderBody } from '@/features/order/body'
import { createOrder, tellOfOrder, withoutId } from '@/features/order/createOrder'
import { getOrder } from '@/features/order/findOrders'
import { findMerchant } from '@/features/order/money/merchant'
import { returnBaseNoticeFromOrder } from '@/features/order/notice'
import { noticeKinds, sendOrderNotices } from '@/features/order/sendNotices'
import { bindShare } from '@/features/sharing/bindShare'
import type { Query } from '@/runtime/address'
import { toast } from '@/runtime/feedback'
import { open, redirect, usePage } from '@/runtime/page'
import { stayingHere, topPage } from '@/runtime/stack'
import { wait } from '@/runtime/wait'
import { approved, type GoodsRecord } from '@/features/goods/records'
import type { GoodsPageHost } from './hosts'
import { describeSku } from './specification'
import type { BuyerSignIn } from './useBuyerSignIn'
import type { Chain } from './useChain'
import type { Discounts } from './useDiscounts'
import type { Goods } from './useGoods'
import type { Specification } from './useSpecification'

interface Offer extends Pick<Goods, 'goods' | 'state' | 'shop' | 'shopId'> {
  host: GoodsPageHost
  query: Query
  sellingShop?: number
  isFast: boolean
  specification: Specification
  discounts: Discounts
  chain: Chain
  signIn: BuyerSignIn
  /** Does it at once, or when the goods are there. */
  whenReady: (go: () => unknown) => unknown
  /** Reads the goods, their stock and prices again. */
  renew: () => Promise<unknown>
}

/** Sends the shop a notice of the new order. If that fails, the order is made all the same. */
async function tellShop(ID: number) {
  const reply = await getOrder(ID, 'buyer', { retry: true, hideToast: true })
  const order = reply.ok && reply.data
  if (!order) return
  await sendOrderNotices('buyer', order, [
    { subType: noticeKinds.trade, payload: { ...returnBaseNoticeFromOrder(order) } },
  ])
}

/** How long ordering waits for the chain, the invitation and the discounts, in milliseconds. */
const patience = 15_000

/** The way from a tap on a buy button to the payment of the order. */
export function usePurchase(offer: Offer) {
  const { host, query, goods, state, shop, specification, discounts, chain, signIn } = offer
  const page = usePage()
  const { isBusy, once } = useOnce()
  const isOpen = ref(false)
  /** The sheet was opened to look and choose: its button first takes over the choice. */
  const isChoosing = ref(false)
  const isChecked = ref(false)
  const { address, renewAddress, settleAddress } = useReceiver()
  const lacksAddress = ref(false)

  /** Tells the mall who has shared these goods, so that they earn their commission. */
  const invitation = useAnswer(
    async () =>
      (await bindShare({ ...query, goodsid: query.id, userid: query.userid || query.shareid })) ?? {
        ok: true,
        data: undefined,
      },
    () => true,
  )

  const checked = computed(() =>
    isChecked.value && specification.chosen ? describeSku(specification.chosen) : '',
  )

  const isSoldOut = computed(() => !(Number(goods.value?.remainCount) > 0))

  /** Why this user can't buy these goods. */
  function obstacle() {
    const user = signedIn()
    if (user?.userType !== buyer) return '当前用户不是买家'
    if (goods.value!.status !== approved) return '该商品已失效'
    if (!goods.value!.isOnSale) return '该商品已下架'
    if (isSoldOut.value) return '该商品已售罄'
    if (host.order === 'goods' && goods.value!.supplierID === user.uid)
      return '平台禁止供应商账户采购其自行上架的商品'
  }

  const currentChoice = () => ({
    sku: specification.chosen?.ID ?? 0,
    quantity: specification.quantity,
  })

  /** What the sheet and its button say. Only this is ordered: a change that comes after the tap is shown first. */
  const offered = () =>
    [
      specification.chosen?.ID,
      specification.quantity,
      discounts.price.due,
      receiverText(address.value),
    ].join()

  function buy() {
    if (!signedIn()) return signIn.ask(currentChoice())
    if (state.value !== 'ready') return offer.whenReady(buy)
    const why = obstacle()
    if (why) return toast(why)
    invitation.clear()
    invitation.renew()
    // What was lost when the page opened may come now.
    discounts.settle()
    isChoosing.value = false
    isOpen.value = true
  }

  function showSpec() {
    if (goods.value?.status !== approved) return toast('该商品已失效')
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
    })
  }

  /** After a refusal: reads again what may have changed, which is stock, prices, discounts and the address. */
  function renew() {
    renewAddress()
    return offer.renew()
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
    if (shop.isKnown && !shop.value) {
      toast('没有商品的店铺id')
      return false
    }
    const texts = { refused: '获取商家的商户号失败' }
    return (await findMerchant(offer.shopId.value!, texts)) !== undefined
  }

  /** The item may have joined a chain since. When that isn't told soon, what is known counts. */
  const newestChain = () => Promise.race([chain.renew(), wait(3000).then(chain.settle)])

  /** Waits for the answers on which commission and price depend. Without them the order is made all the same. */
  const settle = () =>
    Promise.race([Promise.all([newestChain(), invitation.settle(), discounts.settle()]), wait(patience)])

  async function order() {
    const why = obstacle()
    if (why) return toast(why)
    const needsAddress = !(host.sendsDocuments && goods.value!.document_url)
    lacksAddress.value = needsAddress && !address.value
    if (lacksAddress.value) return toast('请选择收货地址')
    const isHere = stayingHere()
    const tapped = offered()
    const [isPayable, isAddressKnown] = await Promise.all([
      hasMerchant(),
      !needsAddress || settleAddress(),
      settle(),
    ])
    // Who has closed the sheet or the page meanwhile orders nothing.
    if (!isPayable || !isAddressKnown || !isHere()) return
    // The red packet has just arrived: the buyer sees it, and the new price, before they order.
    if (discounts.red.isNew) return
    if (offered() !== tapped)
      return toast(needsAddress && !address.value ? addressGone : '订单内容已变化，请重新确认')

    const deadline = host.endsWithActivity && discounts.rules[0]?.dead_line
    if (deadline && Date.parse(deadline) < Date.now()) {
      const { id, chainid, userid, shopid } = query
      toast('积分活动已结束')
      return redirect('/pages/goods/goods', { id, chainid, userid, shopid })
    }

    const coupon = discounts.price.coupon ? discounts.choice.coupon : undefined
    const orderid = await makeOrder()
    if (!orderid) return
    discounts.spend(coupon)
    tellShop(orderid)
    if (topPage() !== page) return tellOfOrder()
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
    /** A new buyer sees their red packet first; its buttons lead on to this sheet. */
    isShown: computed({
      get: () => isOpen.value && !discounts.red.isNew,
      set: open => (isOpen.value = open),
    }),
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
