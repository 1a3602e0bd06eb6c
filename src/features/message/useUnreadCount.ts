import { ref, watch } from 'vue'
import { askMessages, whose } from '@/common/messaging'
import type { RequestOptions } from '@/common/request'
import { guest, type User } from '@/common/session'
import { useUser } from '@/features/account/useUser'
import { visitsTold } from '@/features/chat/visits'
import { getNewestNotice } from '@/features/notice/requests'
import { type Dated, isUnread } from '@/features/notice/unread'
import { onPullDownRefresh, onShow, useTimers } from '@/runtime/page'

const countUnread = (notices: Dated[]) => notices.filter(isUnread).length

async function countNewestNotice(user: User | undefined) {
  const notices = await getNewestNotice(user)
  if (!notices) return undefined
  return user
    ? countUnread(notices.map(({ accept, create_time }) => ({ accept, timestamp: create_time })))
    : 0
}

/** Chats without a conversation get one, so that their messages are counted. */
export function selectAndInsertNewChatButNotInConversation(user: User) {
  return askMessages('selectAndInsertNewRecordButNotInConversation', {
    method: 'POST',
    data: JSON.stringify(whose(user, 'all')),
    refused: '查找新聊天并追加会话失败',
    failed: '查找新聊天并追加会话出错',
  })
}

/** How many chat messages wait unread; nothing when that can't be learned. */
async function getMessageSessionUnreadCount(user: User) {
  if (!user.wsUserId) return undefined
  const reply = await askMessages<number>('sumUnreadNewCount', {
    data: whose(user, 'first'),
    refused: '聊天未读数量获取失败',
    failed: '聊天聊天未读数量获取出错',
  })
  return reply.ok ? Number(reply.data) || 0 : undefined
}

/** The newest service notice of each kind; nothing when that can't be learned. */
export async function getLatestServiceNotices(user: User, texts: Partial<RequestOptions> = {}) {
  const reply = await askMessages<{ list?: Dated[] }>('getServiceNoticeSubTypeLatestRecord', {
    data: { ...whose(user, 'first'), page: 1, rows: 10, type: 3 },
    refused: '获取最新通知失败',
    failed: '获取最新通知出错',
    ...texts,
  })
  return reply.ok ? (reply.data.list ?? []) : undefined
}

/** How long the messaging service needs until new conversations are in its counts. */
export const settleTime = 800

/**
 * What waits unread for the user of a page: the newest notice, chat messages, the newest service notices.
 * It is counted anew at each visit and refresh; the mark shows with the first thing found, and goes when all is
 * read.
 */
export function useUnreadCount() {
  const { user, getuserinfo } = useUser()
  const unreadCount = ref(0)
  const { after } = useTimers()
  watch([() => user.value?.userType ?? guest, () => user.value?.uid], () => (unreadCount.value = 0))

  let run = 0

  async function getNoticeList() {
    const mine = ++run
    const reader = user.value
    const isCurrent = () => mine === run && user.value?.utoken === reader?.utoken
    const counts: (number | undefined)[] = []
    const add = (count: number | undefined) => {
      counts.push(count)
      const sum = counts.reduce<number>((all, one) => all + (one ?? 0), 0)
      if (isCurrent()) unreadCount.value = Math.max(unreadCount.value, sum)
      return sum
    }
    add(await countNewestNotice(reader))
    if (!reader) return

    await selectAndInsertNewChatButNotInConversation(reader)
    await new Promise<void>(resolve => after(settleTime, resolve))
    await visitsTold()
    if (!reader.wsUserId) return
    add(await getMessageSessionUnreadCount(reader))
    const latest = await getLatestServiceNotices(reader)
    const sum = add(latest && countUnread(latest))
    // What could not be learned may still be unread.
    if (isCurrent() && !counts.includes(undefined)) unreadCount.value = sum
  }

  onShow(async () => {
    await getuserinfo()
    getNoticeList()
  })
  onPullDownRefresh(() => void getNoticeList())
  return unreadCount
}
