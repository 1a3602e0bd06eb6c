import { computed, reactive } from 'vue'
import { usePagedList } from '@/common/usePagedList'
import { currentUser } from '@/common/session'
import { useDirectory } from '@/common/useDirectory'
import { visitsTold } from '@/features/chat/visits'
import { onPullDownRefresh, useTimers } from '@/runtime/page'
import { type Conversation, entryOf, getConversations } from './conversations'
import { selectAndInsertNewChatButNotInConversation, settleTime } from './useUnreadCount'

const isChat = ({ m_type }: Conversation) => m_type === 1

/** All that the signed-in user talks about, the latest first, and who the others are. */
export function useConversations() {
  const directory = useDirectory()
  onPullDownRefresh(directory.expire)
  const { after } = useTimers()
  const list = usePagedList<Conversation>({
    pageSize: 20,
    renewsAtOnce: true,
    load: async paging => {
      const reply = await getConversations(currentUser()!, paging)
      if (reply.ok) directory.askFor((reply.data.list ?? []).filter(isChat).map(entryOf))
      return reply
    },
  })
  /** A conversation that moves up while pages are read comes twice, so each is kept once. */
  const rows = computed(() => [...new Map(list.rows.map(row => [`${row.m_type}-${row.ID}`, row])).values()])

  /** Ends with the list. Chats that nobody has opened yet join it a moment later. */
  function renew() {
    const user = currentUser()
    if (!user) return list.clear()
    const shown = list.renew()
    Promise.all([selectAndInsertNewChatButNotInConversation(user), shown]).then(() =>
      after(settleTime, async () => {
        await visitsTold()
        // The user may have left by then.
        if (currentUser()) list.renew()
      }),
    )
    return shown
  }
  return reactive({ list, rows, renew, directory })
}
