import { computed, ref, shallowReactive, shallowRef, watch } from 'vue'
import { currentUser, remembered, staff, type User } from '@/common/session'
import { type Entry, useDirectory } from '@/common/useDirectory'
import { dialog, toast } from '@/runtime/feedback'
import { back, onBackPress, onHide, onShow, onUnload, usePage, useTimers } from '@/runtime/page'
import { settings } from '@/store/settings'
import { chainGroup, customerService, speaker } from '../roomId'
import { enterConversation, leaveConversation } from '../visits'
import { useChatSocket } from './useChatSocket'
import type { Room } from './entry'
import { hearFrame, type Kind, writeFrame, writeHeartbeat } from './frame'
import { useHistory } from './useHistory'
import { gap, type Letter, useOutbox } from './useOutbox'
import { type Barrier, barrierOf, conversationOf, getMessages } from './requests'

const now = () => Math.floor(Date.now() / 1000)

function addressOf(room: Room, user: User) {
  const { wsUserId, userType, shopID } = user
  const shop = userType === staff ? shopID : 0
  return `${settings.wsAddress}/channel-v2/chat/orbmart/${room.id}/${room.type}/${wsUserId}/${userType}/${shop}/ws`
}

/** What the user has written in a room and not sent waits for their next visit. */
const unsentIn = ({ id, type }: Room) =>
  remembered(`chat ${type} ${id}`, () => ({ letters: shallowReactive<Letter[]>([]), draft: ref('') }))

/** A room that the user is in: what was said, what they say, and who everybody is. */
export function useRoom(room: Room, user: User) {
  const page = usePage()
  const { after } = useTimers()
  const directory = useDirectory()
  const { letters, draft } = unsentIn(room)
  /** Why the user is not in the room. */
  const barred = shallowRef<Barrier>()
  const isOpen = shallowRef(false)
  let conversation = room.conversation
  /** The conversation and the first messages are there. */
  let isReady = false
  /** The service knows that the user is here; it is told anew after a lost connection. */
  let isEntered = false
  let isGone = false
  /** When the user last saw all that had been said. */
  let seen = 0

  function bar(barrier: Barrier) {
    line.stop()
    barred.value = barrier
  }

  const loadPage = getMessages(room)
  const history = useHistory(async number => {
    const reply = await loadPage(number)
    if (!reply.ok && reply.why === 'expired') bar({ why: 'expired', text: reply.msg })
    return reply
  })
  async function catchUp() {
    const asked = now()
    const isComplete = await history.catchUp()
    if (isComplete) seen = Math.max(seen, asked)
    return isComplete
  }

  const line = useChatSocket({
    address: () => addressOf(room, currentUser() ?? user),
    heartbeat: () => JSON.stringify(writeHeartbeat(user, room, now())),
    hear(text) {
      const message = hearFrame(text)
      if (!message) return false
      history.hear(message)
      return true
    },
    opened: () => renew(performance.now()),
    failing: lookAround,
    async givenUp() {
      const message = '已超过最大请求次数。连接失败，是否重新进入？'
      const again = (await dialog({ title: '提示', message })) || (page.visible && !(await mayLeave()))
      if (!page.visible) return
      if (again) line.start()
      else back()
    },
  })
  watch(
    line.state,
    (_, before) => {
      if (before !== 'open') return
      seen = now()
      isEntered = false
    },
    { flush: 'sync' },
  )
  const outbox = useOutbox({
    letters,
    messages: history.messages,
    write: (kind, payload) => writeFrame(user, room, kind, payload, now()),
    send: frame => line.send(JSON.stringify(frame)),
    reconnect: line.renew,
  })

  /** Entering marks all as read, so it waits until the messages are shown. */
  function reportEntry() {
    if (isEntered || !conversation || isGone || !page.visible) return
    isEntered = true
    enterConversation(conversation, now())
  }

  /** Fills what was missed before a connection opened; only then is it known which of the user's messages arrived. */
  async function renew(opened: number) {
    if (await catchUp()) {
      outbox.resume(opened)
      if (line.state.value === 'open') reportEntry()
    } else if (line.state.value === 'open') after(5000, () => renew(opened))
  }

  const askEntry = async () => (room.type === 1 ? undefined : barrierOf(room, user))

  /** Who has been dismissed meanwhile is told so, and not that the network is bad; others read what they miss. */
  async function lookAround() {
    const barrier = await askEntry()
    if (line.state.value !== 'connecting') return
    if (barrier && barrier.why !== 'failed') bar(barrier)
    else catchUp()
  }

  async function enter() {
    barred.value = undefined
    barred.value = await askEntry()
    if (barred.value || isGone) return
    isOpen.value = true
    // The messages don't wait for the conversation; the socket waits for both.
    const [found, isRead] = await Promise.all([conversationOf(conversation, room, user), catchUp()])
    conversation = found.ok ? found.data.id : 0
    if (!found.ok) return bar({ why: found.why, text: found.msg })
    isEntered = Boolean(found.data.isNew)
    isReady = isRead
    if (isReady) reportEntry()
    connect()
  }
  enter()

  // What is said while nobody looks is unread, and costs nothing until then.
  const connect = () => isReady && !isGone && !barred.value && page.visible && line.start()
  onShow(() => {
    // Who has signed in again goes on where they were.
    if (barred.value?.why === 'expired') enter()
    else connect()
  })
  onHide(line.stop)

  /** What has gone out and only waits for its echo is said. */
  const isUnsaid = ({ state }: Letter) => state !== 'sent' || line.state.value !== 'open'
  /** Who leaves by themselves knows what stays unsaid. */
  async function mayLeave() {
    if (!letters.some(isUnsaid)) return true
    const sure = await dialog({ title: '提示', message: '有消息尚未发出，离开后不再发送。是否离开？' })
    if (sure) letters.length = 0
    return sure
  }
  onBackPress(() => {
    if (!letters.some(isUnsaid)) return
    mayLeave().then(sure => sure && back())
    return true
  })
  onUnload(() => {
    isGone = true
    line.stop()
    outbox.stop()
    if (conversation && seen) leaveConversation(conversation, seen)
  })

  function otherEntry(): Entry {
    if (room.type === chainGroup) return { type: 'chain', id: room.chain }
    return room.type === customerService ? speaker(room.other!) : room.other!
  }
  const other = otherEntry()
  directory.askFor([other])
  const title = computed(() => {
    const name = other.id ? directory.nameOf(other) : ''
    const [, , owning, type] = room.id.split('_')
    return name && room.type === chainGroup && type ? `${name}(${owning}_${type})` : name
  })
  watch(title, text => (page.title = text || '聊天室'), { immediate: true })

  let lastPost = -gap
  return {
    barred,
    isOpen,
    draft,
    enter,
    history,
    line,
    outbox,
    directory,
    /** Says something by a tap; answers whether it is taken over. */
    say(kind: Kind, payload: string) {
      if (performance.now() - lastPost < gap) {
        toast('点击过于频繁(发送按钮点击间隔为两秒)', { duration: 2000 })
        return false
      }
      lastPost = performance.now()
      outbox.post(kind, payload)
      return true
    },
  }
}
