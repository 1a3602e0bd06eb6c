import { shallowReactive } from 'vue'
import { type Frame, isEcho, type Kind, type Message } from './frame'

/** The service takes no messages that follow one another more closely. */
export const gap = 2_000
/** How long a message may take to come back before its connection counts as dead. */
const patience = 10_000

interface Letter {
  kind: Kind
  payload: string
  /** Written when it first goes out; sent again unchanged, it is the same message. */
  frame?: Frame
}

interface Options {
  write: (kind: Kind, payload: string, time: number) => Frame
  /** Answers whether it went out. */
  send: (frame: Frame) => boolean
  /** Replaces the connection, which counts as dead though it looks open. */
  renew: () => void
}

/** The user's messages that the service has not returned yet, in order. Each stays here until it comes back. */
export function useOutbox({ write, send, renew }: Options) {
  const letters = shallowReactive<Letter[]>([])
  let lastSent = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  /** Sends the first letter when it is time; to be called when a connection stands and what was said is known. */
  function deliver() {
    clearTimeout(timer)
    const [letter] = letters
    if (!letter) return
    const early = lastSent + gap - Date.now()
    if (early > 0) return void (timer = setTimeout(deliver, early))
    letter.frame ??= write(letter.kind, letter.payload, Math.floor(Date.now() / 1000))
    if (!send(letter.frame)) return
    lastSent = Date.now()
    timer = setTimeout(renew, patience)
  }

  return {
    letters,
    deliver,
    post(kind: Kind, payload: string) {
      letters.push({ kind, payload })
      if (letters.length === 1) deliver()
    },
    /** What has come back is delivered. */
    settle(messages: Message[]) {
      const [letter] = letters
      if (!letter?.frame || !messages.some(message => isEcho(message, letter.frame!))) return
      letters.shift()
      deliver()
    },
    stop: () => clearTimeout(timer),
  }
}
