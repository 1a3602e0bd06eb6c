import { reactive, ref } from 'vue'
import { requireSignIn } from '@/common/requireSignIn'
import type { Query } from '@/runtime/address'
import { onShow } from '@/runtime/page'
import type { GoodsPageHost } from './hosts'
import type { SkuChoice } from './useSpecification'

/** What a guest was about to buy. Signing in opens the goods page anew, which goes on with this choice. */
let interrupted: (SkuChoice & { goods: number }) | undefined

export function takeInterrupted(goods: number) {
  const found = interrupted?.goods === goods ? interrupted : undefined
  interrupted = undefined
  return found
}

/** Asks a guest to sign in and leads them back to these goods, bound to who shared them. */
export function useBuyerSignIn(host: GoodsPageHost, query: Query, chainId: () => number) {
  const isShown = ref(false)
  const urlparams = ref<Query>({})

  // Who comes back to this page without having signed in finds it as it was: no later visit goes on buying.
  onShow(() => isShown.value || (interrupted = undefined))

  function ask(buying?: SkuChoice) {
    const { id, shopid, userid, chainid, chainkeyid, sharephone, isfast } = query
    interrupted = buying && { ...buying, goods: Number(query.id) }
    // Without a shop the guest comes from a buyer's shared mall, and the purchase counts for that buyer.
    const share = shopid
      ? { shopid, chainid: chainId() || chainid, chainkeyid, userid, sharephone }
      : { userid }
    const parameters = { goodsid: id, ...share, isfast: host.quickBuy ? isfast : undefined }
    const given = Object.entries(parameters).filter(([, value]) => value)
    urlparams.value = Object.fromEntries(given.map(([key, value]) => [key, String(value)]))
    if (host.signIn === 'popup') isShown.value = true
    else requireSignIn({ query: urlparams.value })
  }

  function close() {
    isShown.value = false
    interrupted = undefined
  }
  return reactive({ isShown, urlparams, ask, close })
}

export type BuyerSignIn = ReturnType<typeof useBuyerSignIn>
