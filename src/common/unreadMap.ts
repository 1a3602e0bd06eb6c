/** How far the loaded notices of one kind reach; times are unix seconds, 0 is none. */
interface NoticeWindow {
  latestRowTs: number
  earliestRowTs: number
  /** The loaded notices reach back to the last sign-in, or all are loaded. */
  earliestRowFlag: boolean
}

/** Keyed by notice kind: `m_type`, or `m_type` and `m_sub_type` joined by "-". */
export type UnreadMap = Record<string, NoticeWindow>

const kinds = ['0', '0-1', '0-2', '0-3', '3-1', '3-2', '3-3', '3-4', '3-5', '4', '5']

export function initFrontNoticeCache(): UnreadMap {
  return Object.fromEntries(
    kinds.map(kind => [kind, { latestRowTs: 0, earliestRowTs: 0, earliestRowFlag: false }]),
  )
}

const keyOfAudience: Record<string, string> = {
  '1': '0-2', // platform to shops
  '2': '0-1', // platform to buyers
  '5': '0', // platform to everyone
  '4': '4', // a shop to its members
  '3': '5', // a shop to its followers
  '6': '', // on the shop's page only, never counted
}

/** The unread map's key for a notice's audience; "" is never counted. */
export function acceptToTypeKey(accept: unknown): string {
  if (accept === '' || accept === undefined || accept === null) return ''
  return typeof accept === 'string' ? (keyOfAudience[accept] ?? '0-0') : '0-0'
}
