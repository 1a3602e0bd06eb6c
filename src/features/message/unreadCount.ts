import { ref, watch } from 'vue'
import { askMessages, whose } from '@/common/messaging'
import { buyer, getStorage, guest, type User } from '@/common/session'
import { useUser } from '@/features/account/user'
import { onPullDownRefresh, onShow, useTimers } from '@/runtime/page'
import { handleNoticeReorganizeUnreadFunc, isForReader, type Notice } from './unread'

interface NoticeRecord {
  ID: number
  /** "0" is the platform. */
  shop_id: string
  title: string
  content: string
  accept: string
  create_time: number
}

function countUnread(notices: Notice[]) {
  const reader = {
    lastLogin: getStorage('lastLogin'),
    noticeTempTimeRecord: getStorage('noticeTempTimeRecord'),
  }
  return notices.filter(notice => handleNoticeReorganizeUnreadFunc(notice, reader)).length
}

function noticeAudience(user: User | undefined) {
  if (!user) return { accept: 5 }
  const shop_id = user.shopID ?? ''
  return user.userType === buyer ? { user_id: user.wsUserId, shop_id } : { shop_id, user_is_shop: '1' }
}

async function countNewestNotice(user: User | undefined) {
  const reply = await askMessages<{ list?: NoticeRecord[] }>('getnotificationlist', {
    method: 'POST',
    data: { ...noticeAudience(user), page: 1, rows: 1 },
    refused: '通知获取失败',
    failed: '通知获取出错',
  })
  if (!reply.ok) return undefined
  if (!user) return 0
  const notices = (reply.data.list ?? []).filter(({ accept }) => isForReader(accept, user.userType))
  return countUnread(notices.map(({ accept, create_time }) => ({ accept, timestamp: create_time })))
}

/** Chats without a conversation get one, so that their messages are counted. */
function selectAndInsertNewChatButNotInConversation(user: User) {
  return askMessages('selectAndInsertNewRecordButNotInConversation', {
    method: 'POST',
    data: JSON.stringify(whose(user, 'all')),
    refused: '查找新聊天并追加会话失败',
    failed: '查找新聊天并追加会话出错',
  })
}

const chatTexts = { refused: '聊天未读数量获取失败', failed: '聊天聊天未读数量获取出错' }

/** How many chat messages wait unread; nothing when that can't be learned. */
export async function getMessageSessionUnreadCount(user: User, texts = chatTexts) {
  if (!user.wsUserId) return undefined
  const reply = await askMessages<number>('sumUnreadNewCount', {
    data: whose(user, 'first'),
    ...texts,
  })
  return reply.ok ? Number(reply.data) || 0 : undefined
}

async function getMessageSessionListForService(user: User) {
  const reply = await askMessages<{ list?: Notice[] }>('getServiceNoticeSubTypeLatestRecord', {
    data: { ...whose(user, 'first'), page: 1, rows: 10, type: 3 },
    refused: '获取最新通知失败',
    failed: '获取最新通知出错',
  })
  return reply.ok ? countUnread(reply.data.list ?? []) : undefined
}

/** How long the messaging service needs until new conversations are in its counts. */
const settleTime = 800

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
    if (!reader.wsUserId) return
    add(await getMessageSessionUnreadCount(reader))
    const sum = add(await getMessageSessionListForService(reader))
    // What could not be learned may still be unread.
    if (isCurrent() && !counts.includes(undefined)) unreadCount.value = sum
  }

  onShow(async () => {
    await getuserinfo()
    getNoticeList()
  })
  onPullDownRefresh(getNoticeList)
  return unreadCount
}
