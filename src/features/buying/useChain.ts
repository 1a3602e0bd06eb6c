import { computed, reactive, ref, watch } from 'vue'
import { askMarket, askOwn } from '@/common/market'
import { useAnswer } from '@/common/useAnswer'
import { findGoodsChain } from '@/features/goods/goodsChain'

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
  const active = useAnswer(
    () => findGoodsChain(goods_id),
    ({ chain }) => chain,
  )
  const keys = useAnswer(
    () =>
      askOwn(user_id =>
        askMarket<{ ids?: ChainKey[] }>('getChainUserID', { chain_id: active.value!.ID, user_id }),
      ),
    ({ ids }) => ids ?? [],
  )
  const chosen = ref<number>()
  watch(
    () => active.value?.ID,
    () => {
      keys.clear()
      chosen.value = undefined
    },
    { flush: 'sync' },
  )

  /** Asks for what is not known yet. */
  async function settle() {
    await active.settle()
    if (active.value && withKeys) await keys.settle()
  }

  return reactive({
    id: computed(() => active.value?.ID ?? 0),
    icon: computed(() => active.value?.icon ?? ''),
    keys: computed(() => keys.value ?? []),
    chosenKey: computed({
      get: () => chosen.value ?? keys.value?.[0]?.chain_user_id,
      set: key => (chosen.value = key),
    }),
    settle,
    /** Asks anew: the item may have joined a chain, or left it. */
    async renew() {
      await Promise.all([active.renew(), active.value && withKeys && keys.renew()])
      await settle()
    },
  })
}

export type Chain = ReturnType<typeof useChain>
