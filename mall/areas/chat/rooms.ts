import { asShop, type Party } from '../../../src/common/messaging'
import { role } from '../../../src/common/roles'
import { buyer, owner, staff } from '../../../src/common/session'
import {
  chainGroup,
  checkRoomMember,
  customerService,
  partiesOf,
  partyText,
  speaker as publicly,
} from '../../../src/features/chat/roomId'
import { settings } from '../../../src/store/settings'
import type { Mall } from '../../mall'
import type { Speaker } from '../../speaker'
import type { Conversation, Message, Room } from './tables'

const platform = partyText(asShop(settings.sysShop))

const partyOf = ({ wsUserId, userType, shop }: Speaker): Party => ({
  id: wsUserId,
  type: userType,
  org: userType === staff ? shop : 0,
})

/** On which side a message was said. */
const sideOf = ({ from_account: id, from_type: type, from_organize }: Message) =>
  partyText({ id, type, org: type === staff ? from_organize : 0 })

/** Each type of room has its own rules, so one must not lead into another. */
export const isSameRoom = (a: Room, b: Room) => a.channel === b.channel && a.channel_type === b.channel_type

/** A message as phones get it: its id is a text, which they can only compare. */
export const written = (message: Message) => ({ ...message, ID: `m${message.ID}` })

/** Who belongs to which room, and what each side of it has not read yet. */
export function chatRooms({ store, now }: Pick<Mall, 'store' | 'now'>) {
  const { messages, conversations, chains, chainKeys } = store

  /** A chain's group holds its owner and the members directly below. */
  function sideInGroup({ channel }: Room, { userType, wsUserId }: Speaker) {
    const [, chainId, owning, owningType, node = 0] = channel.split('_').map(Number)
    const own = partyText({ id: wsUserId, type: userType, org: 0 })
    const below = chainKeys.all().filter(({ chain_id, father }) => chain_id === chainId && father === node)
    const isOwned =
      owningType === buyer
        ? chainKeys.find(node)?.user_id === owning && chainKeys.find(node)?.chain_id === chainId
        : owningType === owner && chains.find(chainId)?.shop_id === owning && !node
    if (!isOwned) return
    const belongs =
      (userType === owningType && wsUserId === owning) ||
      (userType === buyer && below.some(({ user_id }) => user_id === wsUserId))
    return belongs ? own : undefined
  }

  /** As which party somebody speaks and reads in a room; nothing for who doesn't belong there. */
  function sideIn(room: Room, speaker: Speaker): string | undefined {
    const { channel, channel_type } = room
    if (channel_type === chainGroup) return sideInGroup(room, speaker)
    const own = partyOf(speaker)
    const named = partiesOf(channel)
    const belongs = named?.some(other =>
      checkRoomMember(channel, channel_type, [own.id, own.type, own.org, other.id, other.type, other.org]),
    )
    if (!named || !belongs) return
    if (channel_type !== customerService) return partyText(own)
    const isWithPlatform = speaker.shop !== settings.sysShop && named.map(partyText).includes(platform)
    if (own.type === staff && !isWithPlatform && !speaker.may(role.service)) return
    return partyText(publicly(own))
  }

  const inRoom = (room: Room) => messages.all().filter(one => isSameRoom(one, room))

  const find = (room: Room, side: string) =>
    conversations.all().find(one => isSameRoom(one, room) && one.side === side)

  const seconds = () => Math.floor(now() / 1000)

  return {
    sideIn,
    inRoom,
    find,
    /** The side's conversation, made when it has none yet. */
    open: ({ channel, channel_type }: Room, side: string) =>
      find({ channel, channel_type }, side) ??
      conversations.create({ channel, channel_type, side, read: 0, entered: 0, left: 0 }),
    /** All conversations that somebody may see; staff see those of their shop that their roles cover. */
    of: (speaker: Speaker) => conversations.all().filter(one => one.side === sideIn(one, speaker)),
    unread: (conversation: Conversation) =>
      inRoom(conversation).filter(one => one.ID > conversation.read && sideOf(one) !== conversation.side)
        .length,
    /** Marks everything said so far as read. */
    enter(conversation: Conversation) {
      const read = inRoom(conversation).at(-1)?.ID ?? 0
      conversations.update(conversation.ID, { entered: seconds(), read })
    },
    /** Marks as read what was said before somebody last saw the room; what was read before stays so. */
    leave(conversation: Conversation, left: number) {
      const before = ({ CreatedAt, timestamp }: Message) =>
        (CreatedAt ? Date.parse(CreatedAt) / 1000 : timestamp) < left
      const last = inRoom(conversation).findLast(before)?.ID ?? 0
      conversations.update(conversation.ID, { left, read: Math.max(conversation.read, last) })
    },
  }
}
