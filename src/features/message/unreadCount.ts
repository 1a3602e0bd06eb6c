import { ref, watch } from 'vue'
import { apiaxios2 } from '@/common/request'
import { buyer, getStorage, guest, owner, staff } from '@/common/session'
import { type User, useUser } from '@/features/account/user'
import { onPullDownRefresh, onShow, useTimers } from '@/runtime/page'
import { settings } from '@/store/settings'
import { staffScopeFlags } from './staffScope'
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

/** The organisation a user speaks for; an owner speaks as the shop itself. */
const organisation = ({ userType, shopID }: User) => (userType === owner ? 0 : shopID)

function identity(user: User, flags: 'all' | 'first') {
  const roles = { role: getStorage('role'), role_status: getStorage('role_status') }
  return {
    website: settings.website,
    userId: user.wsUserId,
    userType: user.userType,
    userOrg: organisation(user),
    ...(user.userType === staff && staffScopeFlags(roles, flags)),
  }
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
  const reply = await apiaxios2<{ list?: NoticeRecord[] }>({
    url: `${settings.noticeOtherServiceAddress}/user/getnotificationlist`,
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
  return apiaxios2({
    url: `${settings.wsHttpAddress}/user/selectAndInsertNewRecordButNotInConversation`,
    method: 'POST',
    data: JSON.stringify(identity(user, 'all')),
    refused: '查找新聊天并追加会话失败',
    failed: '查找新聊天并追加会话出错',
  })
}

/** Whether the messaging service can know the user. */
const hasAccount = (user: User) => Boolean(user.wsUserId) && (organisation(user) ?? null) !== null

const chatTexts = { refused: '聊天未读数量获取失败', failed: '聊天聊天未读数量获取出错' }

/** How many chat messages wait unread; nothing when that can't be learned. */
export async function getMessageSessionUnreadCount(user: User, texts = chatTexts) {
  if (!hasAccount(user)) return undefined
  const reply = await apiaxios2<number>({
    url: `${settings.wsHttpAddress}/user/sumUnreadNewCount`,
    data: identity(user, 'first'),
    ...texts,
  })
  return reply.ok ? Number(reply.data) || 0 : undefined
}

async function getMessageSessionListForService(user: User) {
  const reply = await apiaxios2<{ list?: Notice[] }>({
    url: `${settings.wsHttpAddress}/user/getServiceNoticeSubTypeLatestRecord`,
    data: { ...identity(user, 'first'), page: 1, rows: 10, type: 3 },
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
    if (!hasAccount(reader)) return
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
