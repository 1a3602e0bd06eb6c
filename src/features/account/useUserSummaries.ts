import { shallowReactive } from 'vue'
import { apiaxios } from '@/common/request'
import type { UserRecord } from '@/common/session'

export type UserSummary = Pick<UserRecord, 'ID' | 'nickname' | 'username' | 'avatar'>

/** Names and pictures of other buyers, by their id. Each is asked for once; one that did not come, again. */
export function useUserSummaries() {
  const summaries = shallowReactive(new Map<number, UserSummary>())
  const asked = new Set<number>()

  async function ask(ID: number) {
    asked.add(ID)
    const reply = await apiaxios<{ reshopuser?: UserSummary }>({
      url: '/shopuser/findSimpleShopUser',
      data: { ID },
      hideToast: true,
    })
    if (reply.ok && reply.data.reshopuser) summaries.set(ID, reply.data.reshopuser)
    else if (!reply.ok && reply.why === 'failed') asked.delete(ID)
  }

  return {
    summaries,
    askFor(ids: Iterable<number>) {
      const unknown = [...new Set(ids)].filter(id => id > 0 && !asked.has(id))
      return Promise.all(unknown.map(ask))
    },
  }
}
