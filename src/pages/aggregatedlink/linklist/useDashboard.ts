/*
 * Gathers what the page of a chain shows into one reactive object: the chain, its levels, its
 * members and the figures derived from them. load() fetches the chain first, because the other
 * requests take fields from it. The first rows of members bring a summary along, which is kept as
 * the buyer's own record or as the shop's sums, and standing, level and progress follow from that.
 */
import { computed, reactive, shallowRef } from 'vue'
import { askMarket } from '@/common/market'
import { usePagedList } from '@/common/usePagedList'
import { useRecord } from '@/common/useRecord'
import { buyer, setStorage, signedIn } from '@/common/session'
import { assetIndex, levelOf, memberStanding, progress, shopStanding } from '@/features/chain/levels'
import type { ChainMember, ChainSums } from '@/features/chain/members'
import { identityVersion } from '@/features/chain/records'
import { findChain, getLevels, queryMembers } from '@/features/chain/requests'
import type { Query } from '@/runtime/address'
import { filterFields, type MemberFilter, noFilter } from './memberFilter'

/** A chain as one of its members sees it, or the shop that owns it. */
export function useDashboard({ id, ver, chainuserid }: Query) {
  const user = signedIn()!
  const isBuyer = user.userType === buyer

  const record = useRecord(async () => {
    const reply = await findChain(Number(id))
    // Failed replies, buyers and the owning shop pass; for another shop a successful reply is
    // turned into a refusal.
    if (!reply.ok || isBuyer || reply.data?.shop_id === user.shopID) return reply
    return { ok: false, why: 'refused', msg: '只能查看自己店铺的链路' }
  })
  const chain = computed(() => record.value)
  const table = useRecord(async () => {
    const reply = await getLevels({ refused: '获取等级失败', failed: '获取等级出错' })
    if (!reply.ok) return reply
    const found = reply.data.list ?? []
    setStorage({ chainleveltable: found })
    return { ...reply, data: found }
  })
  const levels = computed(() => table.value ?? [])
  const own = shallowRef<ChainMember>()
  const sums = shallowRef<ChainSums>()
  const cashback = useRecord(async () => {
    const query = { chain_id: id, user_id: user.uid }
    const reply = await askMarket<{ number?: number }>('getChainUserCashbackNumber', query)
    return reply.ok ? { ...reply, data: reply.data.number ?? 0 } : reply
  })
  const filter = shallowRef<MemberFilter>(noFilter())

  // A function, so that each request reads the chain as it is by then. A version named in the
  // address goes before the chain's own.
  const base = () => ({
    chain_id: id,
    version_id: ver ?? chain.value?.version_id,
    is_tightening: chain.value?.is_tightening,
  })

  const members = usePagedList<ChainMember>({
    renewsAtOnce: true,
    async load(paging) {
      // A missing or unreadable chainuserid is sent as 0, since NaN is falsy.
      const whose = isBuyer
        ? { user_id: user.uid, ID: Number(chainuserid) || 0 }
        : { shop_id: chain.value?.shop_id }
      const reply = await queryMembers({ ...paging, ...base(), ...whose, ...filterFields(filter.value) })
      if (reply.ok && reply.data.list1) takeSummary(reply.data.list1)
      else if (!reply.ok && reply.why === 'refused' && own.value) startAgain()
      return reply
    },
  })

  /** Loads all anew. A buyer who has left the chain meanwhile reads that they are no member. */
  function startAgain() {
    // Cleared before the new start, as load() starts again only while there is an own record. A
    // second refusal then ends there instead of asking without end.
    own.value = undefined
    members.start()
  }

  function takeSummary(summary: ChainMember | ChainSums) {
    if (isBuyer) own.value = summary as ChainMember
    else sums.value = summary as ChainSums
    // Has to follow the assignments above: standing is computed from them, and stored earlier it
    // would be the previous one.
    setStorage({ summarized: standing.value })
  }

  const standing = computed(() => {
    if (own.value) return memberStanding(own.value)
    return sums.value && shopStanding(sums.value)
  })

  async function load() {
    await record.renew()
    // Without a chain there is no shop, version or tightening to ask with, so nothing more is
    // requested. The cashback is asked for buyers alone.
    if (chain.value) await Promise.all([members.renew(), table.renew(), isBuyer && cashback.renew()])
  }

  function search(wanted: MemberFilter) {
    // Set before the start, because the list's load reads the filter when it sends its request.
    filter.value = wanted
    return members.start()
  }

  return reactive({
    user,
    isBuyer,
    chain,
    levels,
    own,
    sums,
    cashback,
    filter,
    members,
    base,
    load,
    search,
    standing,
    /** Without the table of levels nobody's level is known. */
    hasNoLevels: computed(() => table.list.state === 'failed'),
    /** The list whose state the page shows until the rest can be drawn. */
    state: computed(() => (record.value ? members : record.list)),
    hasRanges: computed(() => {
      // The nickname doesn't count here; one filled end of the three ranges is enough.
      const { joined, income, paid } = filter.value
      return [joined, income, paid].flat().some(Boolean)
    }),
    /** The member's own; a link may not name it. */
    place: computed(() => Number(chainuserid) || (own.value?.chain_key_id ?? 0)),
    level: computed(() => standing.value && levelOf(levels.value, standing.value)),
    index: computed(() => standing.value && assetIndex(standing.value)),
    /** Figures are for who earns: in a chain with identities, an ordinary member doesn't. */
    hasFigures: computed(
      () => !isBuyer || chain.value?.version_id !== identityVersion || Boolean(own.value?.flag),
    ),
    people: computed(() => standing.value && progress(levels.value, 'level_up1', standing.value.team_count)),
    turnover: computed(
      () => standing.value && progress(levels.value, 'level_up3', standing.value.turnover, isBuyer),
    ),
  })
}
export type Dashboard = ReturnType<typeof useDashboard>
