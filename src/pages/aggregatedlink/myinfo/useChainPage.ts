/*
 * Loads what the page of a chain displays: its record, the sums over its members and a list of
 * what members paid. The sums need the version and shop from the record and so come after it,
 * while the paid list needs only the id and loads alongside.
 */
import { computed, reactive } from 'vue'
import { askMarket } from '@/common/market'
import type { PageOf } from '@/common/usePagedList'
import { useRecord } from '@/common/useRecord'
import { owner, signedIn } from '@/common/session'
import type { ChainSums } from '@/features/chain/members'
import { findChain, queryMembers } from '@/features/chain/requests'

interface Ranked {
  avatar: string
  nickname: string
  paid: number
  user_id: number
}

/** A chain as everybody may see it. */
export function useChainPage(id: number) {
  const record = useRecord(() => findChain(id))
  const chain = computed(() => record.value)
  const sums = useRecord(async () => {
    const { version_id, shop_id } = chain.value!
    // Only `list1` is used, so one row per page is enough.
    const reply = await queryMembers({ chain_id: id, version_id, shop_id, page: 1, pageSize: 1 })
    return reply.ok ? { ...reply, data: reply.data.list1 as ChainSums } : reply
  })
  const ranked = useRecord(async () => {
    const reply = await askMarket<PageOf<Ranked>>('getChainUserPaidList', { chain_id: id })
    // An answer without a `list` becomes an empty one.
    return reply.ok ? { ...reply, data: reply.data.list ?? [] } : reply
  })

  async function loadChain() {
    await record.renew()
    // The sums read `chain.value!` and would throw without a record.
    if (chain.value) await sums.renew()
  }

  return reactive({
    id,
    state: record.list,
    chain,
    sums,
    ranked,
    load: () => Promise.all([loadChain(), ranked.renew()]),
    /** Only its own shop changes a chain. */
    isOwn: computed(() => {
      const user = signedIn()
      return user?.userType === owner && user.shopID === chain.value?.shop_id
    }),
  })
}
export type ChainPage = ReturnType<typeof useChainPage>
