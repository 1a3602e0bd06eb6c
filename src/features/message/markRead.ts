import { currentUser } from '@/common/session'
import { kindMark, markShown } from '@/features/notice/readMark'
import { getLatestServiceNotices } from './useUnreadCount'

/** The service notices of a kind that have come until now count as read: 1 are those of trade, 2 of parcels. */
export async function markRead(subType: number) {
  const user = currentUser()
  const latest = user && (await getLatestServiceNotices(user, { hideToast: true }))
  const times = latest?.filter(({ m_sub_type }) => m_sub_type === subType).map(({ timestamp }) => timestamp)
  markShown(kindMark(`3-${subType}`), times ?? [])
}
