import { computed, reactive, ref, shallowRef } from 'vue'
import { askChains } from '@/common/market'
import { buyer, signedIn } from '@/common/session'
import { findGoodsChain, type GoodsChain } from '@/features/goods/goodsChain'

/** A buyer's membership in a chain, under which they buy and share. */
interface ChainKey {
  chain_user_id: number
  /** The chain. */
  ID: number
  version_id: number
  icon: string
  name: string
}

/** The marketing chain of an item, if it has one, and the buyer's keys in it. */
export function useChain(goods_id: number, withKeys: boolean) {
  const active = shallowRef<GoodsChain>()
  const keys = shallowRef<ChainKey[]>([])
  const chosenKey = ref<number>()

  async function load() {
    active.value = (await findGoodsChain(goods_id))?.chain
    const user = signedIn()
    if (!active.value || !withKeys || user?.userType !== buyer) return
    const own = await askChains<{ ids?: ChainKey[] }>('getChainUserID', {
      chain_id: active.value.ID,
      user_id: user.uid,
    })
    keys.value = (own.ok && own.data.ids) || []
    chosenKey.value ??= keys.value[0]?.chain_user_id
  }

  return reactive({
    id: computed(() => active.value?.ID ?? 0),
    icon: computed(() => active.value?.icon ?? ''),
    keys,
    chosenKey,
    load,
  })
}

export type Chain = ReturnType<typeof useChain>
