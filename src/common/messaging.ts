import { settings } from '@/store/settings'
import { apiaxios2, type RequestOptions } from './request'
import { buyer, getStorage, owner, staff, type User, type UserType } from './session'
import { staffScopeFlags } from './staffScope'

/** A participant on the messaging service. Ids are unique within one `type` only. */
export interface Party {
  /** Of a shop the id of the shop, not its owner's. */
  id: number
  type: UserType
  /** The shop that a buyer belongs to or a staff member works for; a shop itself has none. */
  org: number
}

export const asShop = (id: number): Party => ({ id, type: owner, org: 0 })

/** A user under their own name; an owner speaks as the shop itself. */
export const self = ({ wsUserId, userType, shopID }: User): Party => ({
  id: wsUserId,
  type: userType,
  org: userType === owner ? 0 : (shopID ?? 0),
})

/** A user as customers and the platform see them: staff speak for their shop. */
export const publicSelf = (user: User) => (user.userType === staff ? asShop(user.shopID) : self(user))

/** Rooms and conversations know a buyer without the shop that they belong to now. */
export const inRoom = (party: Party): Party => (party.type === buyer ? { ...party, org: 0 } : party)

/** How requests name the party whose messages they are about, and the other side. */
export const ownFields = ({ id, type, org }: Party) => ({ userId: id, userType: type, userOrg: org })
export const otherFields = ({ id, type, org }: Party) => ({
  otherUserId: id,
  otherUserType: type,
  otherUserOrg: org,
})

/** Asks the messaging service. */
export const askMessages = <T = unknown>(path: string, options: Omit<RequestOptions, 'url'> = {}) =>
  apiaxios2<T>({ url: `${settings.wsHttpAddress}/user/${path}`, ...options })

/**
 * Whose messages a request is about. Of a staff member's shop, the roles say which: some requests take all
 * of them, some only the first, and some are about the user alone.
 */
export function whose(user: User, roles: 'all' | 'first' | 'none' = 'none') {
  const held = { role: getStorage('role'), role_status: getStorage('role_status') }
  return {
    website: settings.website,
    ...ownFields(self(user)),
    ...(user.userType === staff && roles !== 'none' && staffScopeFlags(held, roles)),
  }
}

/** The same for requests about chats. */
export const whoseChats = (...about: Parameters<typeof whose>) => ({
  ...whose(...about),
  ...ownFields(inRoom(self(about[0]))),
})
