import { shallowRef } from 'vue'
import { apiaxios, type Reply, type RequestOptions } from '@/common/request'
import {
  buyer,
  currentUser,
  owner,
  removeStorage,
  type SessionRecord,
  setStorage,
  signedIn,
  staff,
  type User,
  type UserRecord,
} from '@/common/session'
import { getShopInfo } from '@/features/shop/shopInfo'
import { shopOf } from './record'

/** Where each kind of user has its record, and what of the session it renews. */
const profiles = {
  [buyer]: {
    url: '/shopuser/findShopUser',
    field: 'reshopuser',
    renews: () => ({}),
  },
  [owner]: {
    url: '/user/findUserById',
    field: 'userInfo',
    renews: ({ ShopID }: UserRecord) => ({ shopID: ShopID }),
  },
  [staff]: {
    url: '/shop_assistant/findShop_assistant',
    field: 'reshop_goods',
    renews: ({ shop_id, role, role_status }: UserRecord): Partial<SessionRecord> => ({
      shopID: shop_id,
      ...(role !== undefined && { role }),
      ...(role_status !== undefined && { role_status }),
    }),
  },
}

/** A user's own record as the main server has it now. */
export async function findOwnRecord(
  userType: keyof typeof profiles,
  ID: number,
  options?: Partial<RequestOptions>,
): Promise<Reply<UserRecord | undefined>> {
  const { url, field } = profiles[userType]
  const reply = await apiaxios<Record<string, UserRecord | undefined>>({ url, data: { ID }, ...options })
  return reply.ok ? { ok: true, data: reply.data[field] } : reply
}

/** `onShop` hears that the user's shop has been read too, which nobody waits for. */
async function repeatGetUserInfo({ uid, userType, utoken, userInfo: known }: User, onShop: () => void) {
  if (userType === 0) return
  const reply = await findOwnRecord(userType, uid)
  // Somebody else may have signed in meanwhile.
  const now = signedIn()
  if (now?.utoken !== utoken) return

  if (reply.ok) {
    const userInfo = reply.data
    // What the user has changed meanwhile is newer than this answer.
    if (!userInfo || JSON.stringify(now.userInfo) !== JSON.stringify(known)) return
    setStorage({ userInfo, ...profiles[userType].renews(userInfo) })
    const shop = shopOf(userInfo, userType)
    if (shop) getShopInfo(shop, userType).then(onShop)
  } else if (reply.why === 'expired') {
    // The user is a guest now: with the expired token each visit would lead to the sign-in page again.
    removeStorage('utoken')
  }
}

/**
 * Who is signed in, for a page. `getuserinfo` takes over a sign-in or sign-out made elsewhere and
 * renews the record from the main server; calls at the same time share one request.
 */
export function useUser() {
  const user = shallowRef(currentUser())
  let renewal: Promise<void> | undefined

  const read = () => (user.value = currentUser())

  async function renew() {
    read()
    if (user.value) await repeatGetUserInfo(user.value, read)
    read()
  }

  return { user, getuserinfo: () => (renewal ??= renew().finally(() => (renewal = undefined))) }
}
