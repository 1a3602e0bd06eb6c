import { apiaxios, type Reply } from './request'
import type { UserRecord } from './session'

/** The public profile of any buyer; nothing when there is no such buyer. */
export async function findUser(ID: number | string): Promise<Reply<UserRecord | undefined>> {
  const reply = await apiaxios<{ reshopuser?: UserRecord }>({
    url: '/shopuser/findSimpleShopUser',
    data: { ID },
    hideToast: true,
    retry: true,
  })
  return reply.ok ? { ok: true, data: reply.data.reshopuser } : reply
}
