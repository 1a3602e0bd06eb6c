/** Which notices of one kind the reader has been shown; times are unix seconds, 0 is none. */
export interface ReadWindow {
  latestRowTs: number
  earliestRowTs: number
  /** All notices since the last sign-in have been shown: `earliestRowTs` no longer moves. */
  earliestRowFlag: boolean
}

/** Keyed by notice kind: `m_type`, or `m_type` and `m_sub_type` joined by "-". */
export type UnreadMap = Record<string, ReadWindow>

export const nothingShown: ReadWindow = { latestRowTs: 0, earliestRowTs: 0, earliestRowFlag: false }

/** Whether a notice of this time has not been shown: one that came since, or one further down. */
export const isOutside = ({ latestRowTs, earliestRowTs }: ReadWindow, time: number) =>
  time > latestRowTs || time < earliestRowTs

/** The window once notices of these times have been shown too. */
export function widen(window: ReadWindow, times: number[], lastLogin: number): ReadWindow {
  if (!times.length) return window
  const latestRowTs = Math.max(window.latestRowTs, ...times)
  if (window.earliestRowFlag) return { ...window, latestRowTs }
  const earliestRowTs = Math.min(window.earliestRowTs || Infinity, ...times)
  return { ...window, latestRowTs, earliestRowTs, earliestRowFlag: earliestRowTs <= lastLogin }
}

const kinds = ['0', '0-1', '0-2', '0-3', '3-1', '3-2', '3-3', '3-4', '3-5', '4', '5']

export function initFrontNoticeCache(): UnreadMap {
  return Object.fromEntries(kinds.map(kind => [kind, { ...nothingShown }]))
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
