import { asShop, type Party } from '@/common/messaging'
import { buyer, owner, staff } from '@/common/session'
import { settings } from '@/store/settings'

export const oneToOne = 1
export const chainGroup = 2
export const customerService = 3

type Numeric = number | string

/** Rooms know the organisation of staff alone. */
const asParty = (id: Numeric, type: Numeric, org: Numeric, keepOrg = false): Party => ({
  id: Number(id),
  type: Number(type) as Party['type'],
  org: Number(type) === staff || (keepOrg && Number(type) === buyer) ? Number(org) : 0,
})
const platform = asShop(settings.sysShop)

/** How a room's id names a party. */
export const partyText = ({ id, type, org }: Party) => `${id}-${type}-${org}`
const same = (a: Party, b: Party) => partyText(a) === partyText(b)
const roomOf = (first: Party, second: Party) => `dc_${partyText(first)}_${partyText(second)}`

/** In customer service a staff member speaks as the shop. */
export const speaker = (party: Party) => (party.type === staff ? asShop(party.org) : party)

const areColleagues = (a: Party, b: Party) => a.type === staff && b.type === staff && a.org === b.org
const arePeers = (a: Party, b: Party) => (a.type === buyer && b.type === buyer) || areColleagues(a, b)
const worksFor = (a: Party, b: Party) => a.type === staff && b.type === owner && a.org === b.id

function customerServiceRoom(a: Party, b: Party) {
  if (same(a, platform)) return roomOf(b, a)
  if (same(b, platform)) return roomOf(a, b)
  if (a.type === buyer && b.type !== buyer) return roomOf(a, speaker(b))
  if (b.type === buyer && a.type !== buyer) return roomOf(b, speaker(a))
  return ''
}

function oneToOneRoom(a: Party, b: Party) {
  if (arePeers(a, b)) {
    if (b.id === 1) return ''
    return a.id < b.id ? roomOf(a, b) : roomOf(b, a)
  }
  if (worksFor(a, b)) return roomOf(a, b)
  if (worksFor(b, a)) return roomOf(b, a)
  return ''
}

function chainGroupRoom(owning: Party, chain: number, chainKey: number, noKeySuffix: boolean) {
  if (!owning.id || !chain || (owning.type !== buyer && owning.type !== owner)) return ''
  const room = `chainGroup_${chain}_${owning.id}_${owning.type}`
  if (owning.type === owner || noKeySuffix) return room
  return chainKey > 0 ? `${room}_${chainKey}` : ''
}

/**
 * The room in which two parties chat, or "" when they may not. Both sides compute the same id.
 * A chain's group room takes its owner's id and type, the chain, 1, 0 and the owner's chain key in these places.
 */
export function assembleRoomId(
  roomType: Numeric,
  idA: Numeric,
  typeA: Numeric,
  orgA: Numeric,
  idB: Numeric,
  typeB: Numeric,
  orgB: Numeric,
  keepOrg = false,
  noKeySuffix = false,
): string {
  const a = asParty(idA, typeA, orgA, keepOrg)
  if (Number(roomType) === chainGroup) {
    return Number(idB) === 1 ? chainGroupRoom(a, Number(orgA), Number(orgB), noKeySuffix) : ''
  }
  const b = asParty(idB, typeB, orgB, keepOrg)
  const nobody = [a, b].some(({ id, type, org }) => !id || (type === staff && !org))
  if (nobody || (a.id === b.id && a.type === b.type)) return ''
  if (Number(roomType) === customerService) return customerServiceRoom(a, b)
  return Number(roomType) === oneToOne ? oneToOneRoom(a, b) : ''
}

/** The two parties that a room's id names, or nothing when it is malformed. */
export function partiesOf(roomId: string): [Party, Party] | undefined {
  const pieces = roomId.split('_')
  const [first, second] = pieces.slice(1).map(piece => {
    const [id, type, org] = piece.split('-').map(Number)
    return { id, type, org } as Party
  })
  return pieces.length === 3 && roomOf(first, second) === roomId ? [first, second] : undefined
}

/** Whether the room is one of these two: id, type and organisation of the user, then of the other side. */
export function checkRoomMember(roomId: string, roomType: Numeric, sides: Numeric[]): boolean {
  const kind = Number(roomType)
  if (!roomId || !(kind >= 0 && kind <= 3)) return false
  if (kind === chainGroup) return true
  const room = partiesOf(roomId)
  if (!room || sides.length !== 6) return false
  const [idA, typeA, orgA, idB, typeB, orgB] = sides
  const a = asParty(idA, typeA, orgA)
  const b = asParty(idB, typeB, orgB)
  const isNamed = (party: Party) => room.some(named => same(named, party))
  if (kind === customerService) return isNamed(speaker(a)) && isNamed(speaker(b))
  if (same(a, b) || !isNamed(a) || !isNamed(b)) return false
  return arePeers(...room) ? a.id !== 1 : worksFor(...room)
}

/** On which side of a customer-service room the user speaks: 1, 2, or 0 for neither. */
export function checkUserSide(
  roomId: string,
  roomType: Numeric,
  id: Numeric,
  type: Numeric,
  org: Numeric,
): 0 | 1 | 2 {
  const room = Number(roomType) === chainGroup ? undefined : partiesOf(roomId)
  if (!room) return 0
  const user = speaker(asParty(id, type, org))
  if (same(room[1], platform)) return same(user, platform) ? 2 : 1
  if (same(room[0], user)) return 1
  return same(room[1], user) ? 2 : 0
}
