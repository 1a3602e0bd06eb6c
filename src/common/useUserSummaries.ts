import { apiaxios } from './request'
import type { UserRecord } from './session'
import { useSummaries } from './useSummaries'

export type UserSummary = Pick<UserRecord, 'ID' | 'nickname' | 'username' | 'avatar'>

/** Names and pictures of other buyers, by their id. */
export const useUserSummaries = () =>
  useSummaries(async ID => {
    const reply = await apiaxios<{ reshopuser?: UserSummary }>({
      url: '/shopuser/findSimpleShopUser',
      data: { ID },
      hideToast: true,
    })
    return reply.ok ? { ok: true, data: reply.data.reshopuser } : reply
  })
