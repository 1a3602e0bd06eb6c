import { dropStorage, readStorage, writeStorage } from '@/runtime/storage'
import type { UnreadMap } from './unreadMap'

export type UserType = 0 | 1 | 2 | 3
export const guest = 0
export const buyer = 1
export const owner = 2
export const staff = 3

/** A user as the main server returns it; the fields differ by the kind of user. */
export interface UserRecord {
  ID: number
  username?: string
  /** An owner's account. */
  userName?: string
  nickname?: string
  avatar?: string
  gender?: number
  /** Number of a buyer or staff member; an owner's stands in `phone`. */
  mobile?: string
  phone?: string
  email?: string
  /** A buyer's or a staff member's shop; an owner's stands in `ShopID`. */
  shop_id?: number
  ShopID?: number
  audit_status?: number
  role?: string
  role_status?: number
  /** Of a staff member; `sex` as a buyer's `gender`. */
  real_name?: string
  sex?: number
  remark?: string
  parent_id?: number
  wx_openid?: string
  wxUnionid?: string
  /** When an identity card was accepted. */
  identifiedAt?: string
  CreatedAt?: string
}

export interface ShopRecord {
  ID: number
  name: string
  head_img?: string
  avatar?: string
  /** The owner's account. */
  usernames?: string
  responsible_person_name?: string
  responsible_person_email?: string
  mobile?: string
  /** 1 under review, 3 approved, 4 refused for a `reason`. */
  audit_status?: number
  reason?: string
  shop_type?: number
  store_type?: number
  CreatedAt?: string
}

/**
 * Who is signed in and what the client remembers for them: one object under "orbmart".
 * A feature that keeps a cache here adds its field by declaration merging beside its own code.
 */
export interface SessionRecord {
  uid: number
  utoken: string
  userType: UserType
  userInfo: UserRecord
  shopID: number
  shopInfo: ShopRecord
  role: string
  role_status: number
  /** Unix seconds. */
  lastLogin: number
  noticeTempTimeRecord: UnreadMap
  /** Personalised recommendations. */
  isSwitch: boolean
  /** The running build is the operator's own. */
  shopShow: boolean
  handle_app_update: boolean
}

const sessionKey = 'orbmart'
const toolsKey = 'orbmartTools'
const viewedKey = 'orbmart_histroy_good'

type Fields = Record<string, unknown>

const read = (key: string) => readStorage<Fields>(key) ?? {}
const merge = (key: string, fields: Fields) => writeStorage(key, { ...read(key), ...fields })

/** Merges fields into the session record; a given field replaces the stored one whole. */
export function setStorage(fields: Partial<SessionRecord>) {
  merge(sessionKey, fields)
}

export function getStorage<K extends keyof SessionRecord>(field: K): SessionRecord[K] | undefined {
  return read(sessionKey)[field] as SessionRecord[K] | undefined
}

export function removeStorage(field: keyof SessionRecord) {
  const record = readStorage<Fields>(sessionKey)
  if (!record) return
  delete record[field]
  writeStorage(sessionKey, record)
}

/** What outlives a sign-out: see `signOut` for what does not. */
interface ToolsRecord {
  /** The buyer `uid` was registered by the last sign-in and may claim the new-user red packet. */
  isnew: boolean
  /** The red packet that was last requested for them; without an answer, they may have it already. */
  requestedPacket: number
  uid: number
  registerUrl: Record<string, string> | null
}

/** Stores fields that outlive a sign-out. */
export function ssg(fields: Partial<ToolsRecord>) {
  merge(toolsKey, fields)
}

/** Reads a field that outlives a sign-out. */
export function gsg<K extends keyof ToolsRecord>(field: K): ToolsRecord[K] | undefined {
  return read(toolsKey)[field] as ToolsRecord[K] | undefined
}

/** The signed-in user, or nothing for a guest. The record alone proves nothing: a guest has one too. */
export function signedIn():
  | (Pick<SessionRecord, 'uid' | 'utoken' | 'userType' | 'userInfo' | 'shopID'> &
      Partial<Pick<SessionRecord, 'shopInfo'>>)
  | undefined {
  const record = read(sessionKey) as Partial<SessionRecord>
  return record.utoken && record.uid ? (record as SessionRecord) : undefined
}

type Session = NonNullable<ReturnType<typeof signedIn>>

export interface User extends Session {
  /** The account on the messaging service: an owner speaks there as the shop. */
  wsUserId: number
}

/** The signed-in user as stored now, or nothing for a guest. */
export function currentUser(): User | undefined {
  const session = signedIn()
  if (!session) return undefined
  const { userType, shopID, userInfo } = session
  return { ...session, wsUserId: userType === owner ? shopID : userInfo?.ID }
}

/** What the app remembers of its user only while it runs. */
const memory = new Map<string, unknown>()

/** What the user left here before, if they did: for what no storage takes, such as files on their way. */
export function remembered<T>(name: string, make: () => T): T {
  if (!memory.has(name)) memory.set(name, make())
  return memory.get(name) as T
}

/** Forgets the user and all caches; the switches of the operator's own build stay. */
export function signOut() {
  memory.clear()
  const shopShow = getStorage('shopShow')
  const isSwitch = getStorage('isSwitch')
  dropStorage(sessionKey)
  dropStorage(viewedKey)
  if (shopShow) setStorage({ shopShow, isSwitch })
}

/** Ids repeat between the kinds of user. */
const userOf = ({ uid, userType }: Fields) => (uid ? `${userType}-${uid}` : undefined)

/** Answers later whether nobody else has taken the user's place. A guest who signs in is still the same person. */
export function stayingUser() {
  const user = userOf(read(sessionKey))
  return () => !user || user === userOf(read(sessionKey))
}

/** Calls the listener when somebody signs out, or signs in as another user, in another window of the app. */
export function onUserGone(listener: () => void) {
  addEventListener('storage', ({ key, oldValue, newValue }) => {
    const user = key === sessionKey && userOf(JSON.parse(oldValue ?? '{}'))
    if (!user || user === userOf(JSON.parse(newValue ?? '{}'))) return
    memory.clear()
    listener()
  })
}

export function viewedGoods(): string[] {
  const text = readStorage(viewedKey)
  return text ? String(text).split(',') : []
}

/** Puts a goods id first among the recently viewed; the oldest fall out beyond the limit. */
export function updOrbmartHistroyGood(limit: number, id: number | string) {
  if (!(limit > 0) || !id) return
  const others = viewedGoods().filter(viewed => viewed !== String(id))
  writeStorage(viewedKey, [String(id), ...others].slice(0, limit).join(','))
}
