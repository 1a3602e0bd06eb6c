import { computed, shallowReactive, watch } from 'vue'
import { type Frame, isEcho, type Kind, type Message } from './frame'

/** The service takes no messages that follow one another more closely. */
export const gap = 2_000
/** How long a message may take to come back before its connection counts as dead. */
const patience = 10_000
/** What has not come back by then may never do: it makes way for the others. */
const mostTries = 3

/** A text or an address; or what stores a file and answers its address, nothing when it could not. */
export type Payload = string | (() => Promise<string | undefined>)

export interface Letter {
  kind: Kind
  /** Nothing while its file is on the way to the store. */
  payload?: string
  store?: () => Promise<string | undefined>
  /** Written when it first goes out; sent again unchanged, it is the same message. */
  frame?: Frame
  tries: number
  /** The user says whether it is tried again. */
  isFailed: boolean
}

interface Options {
  /** What the user has said here before and the service has not returned yet. */
  letters?: Letter[]
  write: (kind: Kind, payload: string, time: number) => Frame
  /** Answers whether it went out. */
  send: (frame: Frame) => boolean
  /** The connection is dead, whatever it says. */
  renew: () => void
}

/** What the user has said and the service has not returned yet, in order. Nothing leaves it unheard. */
export function useOutbox({ letters = shallowReactive<Letter[]>([]), write, send, renew }: Options) {
  let lastSent = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  /** What is said while a file is on its way doesn't wait for it. */
  const next = computed(() => {
    const ready = letters.filter(({ payload, isFailed }) => payload !== undefined && !isFailed)
    return ready.find(({ frame }) => frame) ?? ready[0]
  })

  /** Sends the next letter when it is time; to be called when a connection stands and what was said is known. */
  function deliver() {
    clearTimeout(timer)
    const letter = next.value
    if (!letter) return
    if (letter.tries === mostTries) {
      letter.isFailed = true
      return
    }
    const early = lastSent + gap - Date.now()
    if (early > 0) return void (timer = setTimeout(deliver, early))
    const frame = letter.frame ?? write(letter.kind, letter.payload!, Math.floor(Date.now() / 1000))
    if (!send(frame)) return
    letter.frame = frame
    letter.tries++
    lastSent = Date.now()
    timer = setTimeout(renew, patience)
  }
  watch(next, deliver, { flush: 'sync' })

  async function storeFile(letter: Letter) {
    letter.payload = (await letter.store!())?.trim()
    letter.isFailed = !letter.payload
  }

  function retry(letter: Letter) {
    letter.tries = 0
    letter.isFailed = false
    if (letter.payload === undefined) storeFile(letter)
  }
  letters.filter(({ isFailed }) => isFailed).forEach(retry)

  const drop = (letter: Letter) => void letters.splice(letters.indexOf(letter), 1)

  return {
    letters,
    deliver,
    post(kind: Kind, payload: Payload) {
      const what = typeof payload === 'string' ? { payload: payload.trim() } : { store: payload }
      const letter = shallowReactive<Letter>({ kind, tries: 0, isFailed: false, ...what })
      letters.push(letter)
      if (letter.store) storeFile(letter)
    },
    retry,
    drop,
    /** What has come back is delivered. */
    settle: (messages: Message[]) =>
      letters.filter(({ frame }) => frame && messages.some(message => isEcho(message, frame))).forEach(drop),
    stop: () => clearTimeout(timer),
  }
}
