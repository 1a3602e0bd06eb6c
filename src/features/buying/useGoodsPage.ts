/*
 * Joins the state and actions of a goods page and decides when each part is read. The item comes
 * first, since the discounts read its ID; specifications, discounts and chain follow only once its
 * state is "ready". load serves the first visit and a retry after a failure, while renew refreshes
 * a page that is shown again. Taps that come too early are held back until the item is there.
 */
import { computed, watch } from 'vue'
import { buyer, signedIn, updOrbmartHistroyGood } from '@/common/session'
import { openShopChat } from '@/features/chat/openShopChat'
import { openShopHome } from '@/features/shop/openShopHome'
import { hideToast, toast } from '@/runtime/feedback'
import { onLoad, onShow, usePage } from '@/runtime/page'
import { topPage } from '@/runtime/stack'
import { approved } from '@/features/goods/records'
import { settings } from '@/store/settings'
import { useFavourite } from '@/features/goods/useFavourite'
import { isQuickPurchase } from '@/features/sharing/share'
import type { GoodsPageHost } from './hosts'
import { takeInterrupted, useBuyerSignIn } from './useBuyerSignIn'
import { useChain } from './useChain'
import { useDiscounts } from './useDiscounts'
import { useGoods } from './useGoods'
import { usePurchase } from './usePurchase'
import { useSpecification } from './useSpecification'

/** All that a goods page knows and can do. */
export function useGoodsPage(host: GoodsPageHost) {
  const page = usePage()
  const { query } = page
  const id = Number.parseInt(query.id) || 0
  // A missing or unreadable shopid becomes undefined, and so does "0"; useGoods then falls back to
  // the item's own shop.
  const sellingShop = Number.parseInt(query.shopid) || undefined
  const isFast = host.quickBuy && isQuickPurchase(query)

  const { goods, state, shop, isShopSettled, shopId, load: loadGoods } = useGoods(id, sellingShop)
  const specification = useSpecification(goods)
  const discounts = useDiscounts(goods, shopId, specification, host, Number(query.usecoupon))
  const chain = useChain(id, host.chainKeys)
  // Passed as a function because the chain is still unknown here; its id is read when a guest is
  // asked to sign in.
  const signIn = useBuyerSignIn(host, query, () => chain.id)
  const favourite = useFavourite(() => ({ ID: id, ShopID: goods.value?.ShopID }))

  async function renew() {
    if ((await loadGoods()) !== 'ready') return
    await Promise.all([specification.load(), discounts.load(), chain.renew()])
  }
  /** A tap while the goods load counts once they are there. */
  let awaited: (() => unknown) | undefined
  // Keeps one action at most: a second early tap replaces the first. After a failure the tap also
  // starts the load again.
  function whenReady(go: () => unknown) {
    if (state.value === 'ready') return go()
    awaited = go
    toast('商品信息还未加载，请稍候')
    if (state.value === 'failed') load()
  }
  watch(state, () => {
    // The action is dropped if another page lies on top by now, so that nothing happens behind the
    // user's back.
    if (awaited && state.value === 'ready' && topPage() === page) {
      hideToast()
      awaited()
    }
    // Going from "failed" to "waiting", as a tap on a failed page does, must keep the action. Any
    // other change ends its turn, so a later renewal can't run it.
    if (state.value !== 'waiting') awaited = undefined
  })

  const purchase = usePurchase({
    host,
    query,
    sellingShop,
    isFast,
    goods,
    state,
    shop,
    shopId,
    specification,
    discounts,
    chain,
    signIn,
    whenReady,
    renew,
  })

  async function load() {
    // Taking the choice also clears it, so a second load doesn't buy again.
    const interrupted = takeInterrupted(id)
    if ((await loadGoods()) !== 'ready') return
    page.title = goods.value!.name
    // Runs beside the specifications. The purchase below needs the restored choice and therefore
    // waits for specification.load, but not for this promise.
    const rest = Promise.all([discounts.load(), chain.settle()])
    await specification.load(interrupted)
    if (interrupted && signedIn()?.userType === buyer) purchase.buy()
    await rest
  }

  // An order may have been cancelled above this page, and the goods sold on another phone.
  onShow(() => {
    // While "waiting", nothing is started, so a renewal doesn't double the first load.
    if (state.value === 'failed') load()
    else if (state.value !== 'waiting') renew()
  })

  /** The older page knows the home of the goods' own shop alone. */
  function enterShop() {
    const own = goods.value?.ShopID
    if (host.shopEntry === 'decorated' && own) openShopHome(own, 'older')
    else if (shopId.value) openShopHome(shopId.value)
  }

  onLoad(() => {
    updOrbmartHistroyGood(settings.recordLatelyLimit, id)
    load()
  })

  return {
    id,
    isFast,
    goods,
    state,
    shop,
    isShopSettled,
    shopId,
    specification,
    discounts,
    chain,
    signIn,
    favourite,
    purchase,
    load,
    enterShop: () => whenReady(enterShop),
    chat: () => whenReady(() => openShopChat({ shopId: goods.value?.ShopID, goodsId: id }, signIn.ask)),
    /** Also true while the goods load, when the tapped card has told enough to show them. */
    isOffered: computed(() =>
      state.value === 'ready'
        ? goods.value?.status === approved && goods.value.isOnSale && !purchase.isSoldOut
        : state.value === 'waiting' && Boolean(goods.value),
    ),
  }
}
