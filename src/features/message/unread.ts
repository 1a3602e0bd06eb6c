import { buyer, guest, type UserType } from '@/common/session'
import { acceptToTypeKey, type UnreadMap } from '@/common/unreadMap'

export interface Notice {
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

function unreadKey({ accept, m_type, m_sub_type }: Notice) {
  if (accept) return acceptToTypeKey(accept)
  if (m_type !== 3) return ''
  return m_sub_type ? `3-${m_sub_type}` : '3'
}

/** Whether a notice is unread: newer than the last look at its kind, and not older than the last sign-in. */
export function handleNoticeReorganizeUnreadFunc(
  notice: Notice | undefined,
  { lastLogin = 0, noticeTempTimeRecord }: Reader,
) {
  if (!notice || notice.m_type === 1 || notice.m_type === 2) return false
  const window = noticeTempTimeRecord?.[unreadKey(notice)]
  return (
    window !== undefined &&
    lastLogin > 0 &&
    notice.timestamp > window.latestRowTs &&
    notice.timestamp >= lastLogin
  )
}

/** The notices that a kind of user is shown: shops see none for buyers, buyers none for shops. */
export function isForReader(accept: string, userType: UserType) {
  if (userType === guest) return true
  if (userType === buyer) return accept !== '1'
  return !['2', '3', '4'].includes(accept)
}
