import { computed, shallowRef, watch } from 'vue'
import { currentUser, staff, type User } from '@/common/session'
import { type Entry, useDirectory } from '@/common/useDirectory'
import { dialog, toast } from '@/runtime/feedback'
import { back, onBackPress, onHide, onShow, onUnload, usePage, useTimers } from '@/runtime/page'
import { settings } from '@/store/settings'
import { chainGroup, customerService, speaker } from '../roomId'
import { useChatSocket } from './useChatSocket'
import type { Room } from './entry'
import { hearFrame, type Kind, type Message, writeFrame, writeHeartbeat } from './frame'
import { useHistory } from './useHistory'
import { gap, useOutbox } from './useOutbox'
import { enterConversation, getMessages, leaveConversation, refusalOf } from './requests'

const now = () => Math.floor(Date.now() / 1000)

function addressOf(room: Room, user: User) {
  const { wsUserId, userType, shopID } = user
  const shop = userType === staff ? shopID : 0
  return `${settings.wsAddress}/channel-v2/chat/orbmart/${room.id}/${room.type}/${wsUserId}/${userType}/${shop}/ws`
}

/** A room that the user is in: what was said, what they say, and who everybody is. */
export function useRoom(room: Room, user: User) {
  const page = usePage()
  const { after } = useTimers()
  const directory = useDirectory()
  /** Before the room is open: nothing yet, or why not. */
  const barred = shallowRef<{ isFinal: boolean; text: string }>()
  const isOpen = shallowRef(false)
  let conversation = room.conversation
  /** The first messages are there. */
  let isRead = false
  let isGone = false

  const history = useHistory(getMessages(room))
  const line = useChatSocket({
    address: () => addressOf(room, currentUser() ?? user),
    heartbeat: () => JSON.stringify(writeHeartbeat(user, room, now())),
    hear(text) {
      const message = hearFrame(text)
      if (!message) return false
      history.hear(message)
      outbox.settle([message])
      return true
    },
    opened: renew,
    failing: leaveIfBarred,
    async givenUp() {
      const message = '已超过最大请求次数。连接失败，是否重新进入？'
      if (await dialog({ title: '提示', message })) line.start()
      else if (page.visible) back()
    },
  })
  const outbox = useOutbox({
    write: (kind, payload, time) => writeFrame(user, room, kind, payload, time),
    send: frame => line.send(JSON.stringify(frame)),
    renew: line.renew,
  })

  /** Fetches missed messages first: they may include some that look unsent, which must not be sent twice. */
  async function renew() {
    enterConversation(conversation, room, user).then(id => (conversation = id))
    if (await history.catchUp()) {
      outbox.settle(history.messages.value)
      outbox.deliver()
    } else if (line.state.value === 'open') after(5000, renew)
  }

  const askEntry = async () => (room.type === 1 ? undefined : refusalOf(room, user))

  /** A staff member who has been dismissed meanwhile reads that, and not that the network is bad. */
  async function leaveIfBarred() {
    const refusal = await askEntry()
    if (!refusal || refusal.isUnknown || line.state.value === 'open') return
    line.stop()
    barred.value = refusal
  }

  async function enter() {
    barred.value = undefined
    barred.value = await askEntry()
    if (barred.value || isGone) return
    isOpen.value = true
    isRead = await history.catchUp()
    if (page.visible) connect()
  }
  enter()

  // While the page is covered there is no connection: messages of that time count as unread.
  const connect = () => isRead && !isGone && line.start()
  onShow(connect)
  onHide(line.stop)

  /** The page may be closed only when the user knows what stays unsaid. */
  onBackPress(() => {
    if (!outbox.letters.length || isGone) return
    dialog({ title: '提示', message: '有消息尚未发出，离开后不再发送。是否离开？' }).then(sure => {
      if (!sure) return
      isGone = true
      back()
    })
    return true
  })
  onUnload(() => {
    isGone = true
    line.stop()
    outbox.stop()
    if (conversation) leaveConversation(conversation)
  })

  function otherEntry(): Entry {
    if (room.type === chainGroup) return { type: 'chain', id: room.chain }
    return room.type === customerService ? speaker(room.other!) : room.other!
  }
  const other = otherEntry()
  directory.askFor([other])
  const title = computed(() => {
    const name = directory.nameOf(other)
    const [, , owning, type] = room.id.split('_')
    return name && room.type === chainGroup ? `${name}(${owning}_${type})` : name
  })
  watch(title, text => (page.title = text || '聊天室'), { immediate: true })

  let lastPost = 0
  return {
    barred,
    isOpen,
    enter,
    history,
    line,
    outbox,
    directory,
    /** Says something by a tap; answers whether it is taken over. */
    say(kind: Kind, payload: string) {
      if (Date.now() - lastPost < gap) {
        toast('点击过于频繁(发送按钮点击间隔为两秒)', { duration: 2000 })
        return false
      }
      lastPost = Date.now()
      outbox.post(kind, payload)
      return true
    },
  }
}

export type { Message }
