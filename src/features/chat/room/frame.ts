import { type Party, publicSelf, self } from '@/common/messaging'
import { buyer, owner, staff, type User, type UserType } from '@/common/session'
import { asNumber, asRecord, asText, fields, pictures, type Reader, readJson } from '@/common/text'
import { settings } from '@/store/settings'
import { customerService } from '../roomId'

export const kinds = { text: 1, picture: 2, file: 3, video: 4, voice: 5, goods: 6 } as const
export type Kind = (typeof kinds)[keyof typeof kinds]
const heartbeat = 99

/** What stands for a message in one line, unless it is text. */
export const kindNames: Record<number, string> = {
  [kinds.picture]: '[图片]',
  [kinds.file]: '[文件]',
  [kinds.video]: '[视频]',
  [kinds.voice]: '[语音]',
  [kinds.goods]: '[商品信息]',
}

/** The room that a frame goes to; in a chain's group there is no other party. */
export interface Place {
  id: string
  type: number
  other?: Party
}

/** What was said, as its row shows it. */
export interface Message {
  /** The service's own mark: it tells messages apart, and nothing of their order. */
  id: string
  kind: number
  /** In whose name it stands: in customer service, staff speak as their shop. */
  from: Party
  writer: Party
  /** Unix seconds by the writer's phone. */
  time: number
  payload: string
  /** The payload's text or address. */
  content: string
  /** A file's name, or the seconds of a voice. */
  extra: string
}

/** A frame as it travels; the service fills in the ID. */
export type Frame = Record<string, string | number>

/** What goes out, its fields in the service's order. */
export function writeFrame(
  user: User,
  room: Place,
  kind: Kind | typeof heartbeat,
  payload: string,
  time: number,
): Frame {
  const from = room.type === customerService ? publicSelf(user) : self(user)
  const writer = self(user)
  const { other } = room
  return {
    ID: '',
    from_account: from.id,
    from_type: from.type,
    from_organize: from.org,
    actual_from_account: writer.id,
    actual_from_type: writer.type,
    actual_from_organize: writer.org,
    to_account: other ? String(other.id) : '',
    to_type: other ? String(other.type) : '',
    to_organize: other ? String(other.type === owner ? 0 : other.org) : '',
    biz_type: kind,
    timestamp: time,
    platform: 1,
    read: 0,
    expire: 0,
    payload,
    channel: room.id,
    channel_type: room.type,
    side: 1,
    ...(kind !== heartbeat && { extend: '' }),
    m_type: 1,
    m_sub_type: kind === heartbeat ? 0 : 1,
    website: settings.website,
  }
}

export const writeHeartbeat = (user: User, room: Place, time: number) =>
  writeFrame(user, room, heartbeat, 'heartCheck', time)

/** A web address, whole; nothing for one that leads elsewhere. */
function webAddress(text: string) {
  try {
    const { protocol, href } = new URL(text, settings.webOrigin)
    return /^https?:$/.test(protocol) ? href : ''
  } catch {
    return ''
  }
}

/** Splits "address**extra" of a file's message; other messages are text alone. A file's name may contain "**" itself. */
function splitPayload(kind: number, payload: string): [content: string, extra: string] {
  if (kind < kinds.picture || kind > kinds.voice) return [payload, '']
  const [address, ...rest] = payload.split('**')
  const isNamed = kind === kinds.picture || kind === kinds.video
  const extra = rest.length || !isNamed ? rest.join('**') : address.slice(address.lastIndexOf('/') + 1)
  return [webAddress(address), extra]
}

const asUserType: Reader<UserType> = value =>
  ([buyer, owner, staff] as const).find(type => type === asNumber(value))

/** Reads a stored row or a pushed frame; nothing when it is no message at all. */
export function readMessage(row: Record<string, unknown>): Message | undefined {
  const party = (prefix: string): Party => ({
    id: asNumber(row[`${prefix}_account`]) ?? 0,
    type: asUserType(row[`${prefix}_type`]) ?? 0,
    org: asNumber(row[`${prefix}_organize`]) ?? 0,
  })
  const id = asText(row.ID)
  const kind = asNumber(row.biz_type) ?? 0
  if (!id || kind <= 0) return
  const payload = asText(row.payload) ?? ''
  const [content, extra] = splitPayload(kind, payload)
  return {
    id,
    kind,
    from: party('from'),
    writer: party('actual_from'),
    time: asNumber(row.timestamp) ?? 0,
    payload,
    content,
    extra,
  }
}

/** What a pushed frame says to people; heartbeats, receipts, unknown and broken frames say nothing. */
export function hearFrame(text: string): Message | undefined {
  const message = readMessage(readJson(text, asRecord, {}))
  return message && message.kind <= kinds.goods ? message : undefined
}

/**
 * Whether a message stands on the user's side. A buyer is known by id alone: the shop that they belong to may have
 * changed since. Staff see all that their shop has said to customers as their own.
 */
export function isOwn({ from }: Message, user: User, roomType: number) {
  const asShop = roomType === customerService && user.userType === staff
  const speaker = asShop ? publicSelf(user) : self(user)
  return from.id === speaker.id && from.type === speaker.type
}

/**
 * The message that a frame has become: its sender's words, among those that are new since it went out. The service
 * may give it a time of its own, so `earlier` holds the ids that were known by then; what stands above them is older.
 */
export function findEcho(messages: Message[], frame: Frame, earlier: Set<string>) {
  const start = messages.findIndex(({ id }) => earlier.has(id))
  const { from, writer, kind, payload } = readMessage({ ...frame, ID: 'sent' })!
  const isSame = (a: Party, b: Party) => a.id === b.id && a.type === b.type
  return messages.find(
    (message, index) =>
      index > start &&
      !earlier.has(message.id) &&
      isSame(message.from, from) &&
      // Colleagues all speak as their shop.
      (!message.writer.id || isSame(message.writer, writer)) &&
      message.kind === kind &&
      message.payload.trim() === payload.trim(),
  )
}

const asGoodsCard = fields({
  ID: asNumber,
  name: asText,
  marketPrice: asNumber,
  bannerImgs: asText,
  detailImgs: asText,
})

/** The item on a goods card; a broken card shows none. */
export function readGoodsCard(payload: string) {
  const { ID = 0, name, marketPrice: cents, bannerImgs, detailImgs } = readJson(payload, asGoodsCard, {})
  const [picture] = [...pictures(bannerImgs), ...pictures(detailImgs)]
  return ID > 0 ? { ID, name, cents, picture } : undefined
}

/** In service rooms a shop's people learn who of them wrote; everybody else, only that somebody did. */
export function writerNote({ from, writer }: Message, user: User, nameOf: (party: Party) => string) {
  if (from.type !== owner || writer.type !== staff) return ''
  const isColleague = user.userType !== buyer && user.shopID === from.id
  const name = isColleague && nameOf(writer)
  return name ? `(客服:${name})` : '(客服)'
}
