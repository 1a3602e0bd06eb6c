import { computed, type Ref, shallowReactive, watch } from 'vue'
import { supportsKeys } from '@/common/idempotency'
import { settings } from '@/store/settings'
import { findEcho, type Frame, type Kind, type Message } from './frame'

/** The service takes no messages that follow one another more closely. */
export const gap = 2_000
/** How long an echo may take before the connection counts as dead. */
const patience = 10_000
const mostTries = 3
/** A service that honours idempotency keys stores a repeated frame once; any other would store it again. */
const mayRepeat = () => supportsKeys(settings.wsHttpAddress)

/** A text or an address; or an upload, which answers its file's address, and nothing when it fails. */
export type Payload = string | (() => Promise<string | undefined>)

export interface Letter {
  kind: Kind
  payload: Payload
  state: 'uploading' | 'waiting' | 'sent' | 'failed'
  tries: number
  /** Once it has gone out: its frame, and the ids of the messages that can't be its echo. */
  frame?: Frame
  earlier?: Set<string>
}

interface Options {
  letters: Letter[]
  messages: Ref<Message[]>
  write: (kind: Kind, payload: string) => Frame
  /** Answers whether it went out. */
  send: (frame: Frame) => boolean
  reconnect: () => void
}

/** What the user has said and the service has not echoed yet. It goes out one at a time, which keeps the order. */
export function useOutbox({ letters, messages, write, send, reconnect }: Options) {
  /** By a clock that nobody sets. */
  let lastSent = -gap
  let timer: ReturnType<typeof setTimeout> | undefined
  const first = (state: Letter['state']) => letters.find(letter => letter.state === state)
  const current = computed(() => first('sent') ?? first('waiting'))
  const drop = (letter: Letter) => void letters.splice(letters.indexOf(letter), 1)

  function deliver() {
    const letter = current.value
    if (letter?.state === 'sent') return
    clearTimeout(timer)
    if (typeof letter?.payload !== 'string') return
    const early = lastSent + gap - performance.now()
    if (early > 0) return void (timer = setTimeout(deliver, early))
    const frame = (mayRepeat() && letter.frame) || write(letter.kind, letter.payload)
    if (!send(frame)) return
    lastSent = performance.now()
    timer = setTimeout(reconnect, patience)
    letter.earlier ??= new Set(messages.value.map(({ id }) => id))
    Object.assign(letter, { frame, state: 'sent', tries: letter.tries + 1 })
  }
  watch(current, deliver, { flush: 'sync' })

  function settle(letter: Letter) {
    const echo = letter.frame && findEcho(messages.value, letter.frame, letter.earlier!)
    if (!echo) return
    // The same words said twice need two echoes; the first goes to the later letter, which is being waited for.
    for (const { payload, earlier } of letters) if (payload === letter.payload) earlier?.add(echo.id)
    drop(letter)
  }
  watch(messages, () => [...letters].reverse().forEach(settle), { flush: 'sync' })

  async function submit(letter: Letter) {
    letter.tries = 0
    if (typeof letter.payload !== 'string') {
      letter.state = 'uploading'
      letter.payload = (await letter.payload()) || letter.payload
    }
    letter.state = typeof letter.payload === 'string' ? 'waiting' : 'failed'
  }
  letters.filter(({ state, frame }) => state === 'failed' && (!frame || mayRepeat())).forEach(submit)

  return {
    letters,
    post(kind: Kind, payload: Payload) {
      letters.push(shallowReactive({ kind, payload, state: 'uploading', tries: 0 }))
      submit(letters.at(-1)!)
    },
    retry: submit,
    drop,
    /** Call once the history is read on a new connection: what went out before it opened, and has no echo, is lost. */
    resume(opened: number) {
      const lost = lastSent < opened && first('sent')
      if (lost) lost.state = mayRepeat() && lost.tries < mostTries ? 'waiting' : 'failed'
      deliver()
    },
    stop: () => clearTimeout(timer),
  }
}
