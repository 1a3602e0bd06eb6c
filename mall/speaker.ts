import { hasRole } from '../src/common/roles'
import { buyer, owner, staff, type UserRecord } from '../src/common/session'
import type { People, SignInType } from './people'
import { expired } from './replies'

/** The user who asks. All of it comes from the mall's own records, nothing from the request. */
export interface Speaker {
  userType: SignInType
  id: number
  /** The shop that an owner or a staff member speaks for; 0 for a buyer. */
  shop: number
  /** The account on the messaging service: an owner speaks there as the shop. */
  wsUserId: number
  user: UserRecord
  /** Whether the user does this work in the shop (see `roleNames`); an owner does all of it. */
  may: (role: number) => boolean
}

export function speakerFor(people: People, userType: SignInType, id: number): Speaker {
  const user = people.of[userType].find(id)
  if (!user) throw expired()
  const shop = { [buyer]: 0, [owner]: user.ShopID ?? 0, [staff]: user.shop_id ?? 0 }[userType]
  const may = (role: number) => userType === owner || (userType === staff && hasRole(user, role))
  return { userType, id, shop, wsUserId: userType === owner ? shop : id, user, may }
}

/** Whose a record is. A side that it doesn't have is absent or 0. */
export interface Sides {
  /** A buyer's id. */
  buyer?: number
  /** A shop's id: its owner and its staff. */
  shop?: number
  /** The only staff who are let in: those with this role. */
  role?: number
  /** The id of the buyer who supplies the goods. */
  supplier?: number
}

/** On which side of a record somebody stands; nothing for a stranger, who may neither see nor change it. */
export function sideOf(speaker: Speaker, sides: Sides): 'buyer' | 'shop' | 'supplier' | undefined {
  const { userType, id, shop, may } = speaker
  if (userType === buyer) {
    if (sides.buyer === id) return 'buyer'
    return sides.supplier === id ? 'supplier' : undefined
  }
  if (!shop || sides.shop !== shop) return
  return sides.role === undefined || may(sides.role) ? 'shop' : undefined
}
