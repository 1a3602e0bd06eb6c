/*
 * Keeps a practice chat in memory, starting from a fixed conversation. What the user says is added
 * at once as their own row, and a timer adds the same content again under the agent's name. Each
 * addition replaces the array, because a shallow ref notices nothing that is pushed into it.
 */
import { shallowRef } from 'vue'
import { vibrate } from '@/runtime/device'
import { useTimers } from '@/runtime/page'
import { settings } from '@/store/settings'
import { type Kind, kinds, type Message } from '../room/frame'

type Content = Pick<Message, 'kind' | 'content' | 'extra'>

interface HallMessage extends Content {
  id: number
  /** 0 is whoever holds the phone. */
  uid: number
  name: string
  avatar: string
  time: string
}

const { pictureHost } = settings
const face = (number: number) => `${pictureHost}/avatar/face-${number}.svg`
const own = { uid: 0, name: '大黑哥', avatar: face(5) }
const answering = { uid: 1, name: '售后客服008', avatar: face(2) }
const friend = { uid: 1, name: '大大怪', avatar: face(1) }

/**
 * The index becomes the id, 0 to 5 here, so the first new message gets 6.
 */
const sample = (
  [
    [own, '12:56', kinds.text, '这家店质量怎么样啊？'],
    [friend, '12:57', kinds.text, '咱就是说，质量真的绝绝子'],
    [
      { uid: 2, name: '小飞侠', avatar: face(3) },
      '12:59',
      kinds.voice,
      `${pictureHost}/voice/15.wav`,
      '00:15',
    ],
    [own, '13:05', kinds.voice, `${pictureHost}/voice/6.wav`, '00:06'],
    [own, '13:05', kinds.picture, `${pictureHost}/icon/strawberry.svg`],
    [friend, '12:59', kinds.text, '信我就完事了，好兄弟，正好最近有活动，力度还大，赶紧下单吧'],
  ] satisfies [typeof own, string, Kind, string, string?][]
).map(([who, time, kind, content, extra = ''], id) => ({ ...who, id, time, kind, content, extra }))

const answerTime = 3000

/** A chat that never leaves the phone: whatever is said comes back from a sample service agent. */
export function useHall() {
  const { after } = useTimers()
  // All uses start from this one array, so it must be copied and never changed in place.
  const messages = shallowRef<HallMessage[]>(sample)

  function show(message: Omit<HallMessage, 'id'>) {
    if (message.uid) vibrate()
    messages.value = [...messages.value, { ...message, id: messages.value.at(-1)!.id + 1 }]
  }

  function say(content: Content) {
    const now = new Date()
    const time = `${now.getHours()}:${now.getMinutes()}`
    show({ ...own, ...content, time })
    // The id is taken when the answer is shown: messages 6 and 7, said quickly one after the
    // other, are answered by 8 and 9.
    after(answerTime, () => show({ ...answering, ...content, time }))
  }

  return { messages, say }
}
