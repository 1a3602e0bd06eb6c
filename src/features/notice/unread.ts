import { buyer, getStorage, guest, type UserType } from '@/common/session'
import { acceptToTypeKey, isOutside, type UnreadMap } from '@/common/unreadMap'

export interface Dated {
  /** 1 is a chat, 2 a verification, 3 a service notice. */
  m_type?: number
  m_sub_type?: number
  /** Audience code of a notice that the platform or a shop wrote. */
  accept?: string
  /** Unix seconds. */
  timestamp: number
}

export interface Reader {
  lastLogin?: number
  noticeTempTimeRecord?: UnreadMap
}

function unreadKey({ accept, m_type, m_sub_type }: Dated) {
  if (accept) return acceptToTypeKey(accept)
  if (m_type !== 3) return ''
  return m_sub_type ? `3-${m_sub_type}` : '3'
}

/** Whether a notice is unread, by the window of its kind, and not older than the last sign-in; a guest has none. */
export function handleNoticeReorganizeUnreadFunc(
  notice: Dated | undefined,
  { lastLogin = 0, noticeTempTimeRecord }: Reader,
) {
  if (!notice || notice.m_type === 1 || notice.m_type === 2) return false
  const window = noticeTempTimeRecord?.[unreadKey(notice)]
  return (
    window !== undefined &&
    lastLogin > 0 &&
    notice.timestamp >= lastLogin &&
    isOutside(window, notice.timestamp)
  )
}

/** Who reads now, with what they have been shown until now. */
export const currentReader = (): Reader => ({
  lastLogin: getStorage('lastLogin'),
  noticeTempTimeRecord: getStorage('noticeTempTimeRecord'),
})

export const isUnread = (notice: Dated) => handleNoticeReorganizeUnreadFunc(notice, currentReader())

/** The notices that a kind of user is shown: shops see none for buyers, buyers none for shops. */
export function isForReader(accept: string, userType: UserType) {
  if (userType === guest) return true
  if (userType === buyer) return accept !== '1'
  return !['2', '3', '4'].includes(accept)
}
