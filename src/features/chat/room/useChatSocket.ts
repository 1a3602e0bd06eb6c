import { shallowRef } from 'vue'
import { connectSocket } from '@/runtime/socket'

const mostFailures = 5
const pause = 5_000
const beatAfter = 30_000

interface Options {
  /** Worked out anew for each connection. */
  address: () => string
  heartbeat: () => string
  /** Answers whether the text was a message. Heartbeats of others don't prove that this connection works. */
  hear: (text: string) => boolean
  /** Called for each connection that has opened. */
  opened: () => void
  /** Called when reconnecting at once has failed. */
  failing: () => void
  givenUp: () => void
}

/**
 * One lasting connection over sockets that come and go. After a loss the first try is at once and the next ones
 * some seconds apart; five failures in a row end it. While the phone itself is offline it waits, and nothing counts.
 */
export function useChatSocket({ address, heartbeat, hear, opened, failing, givenUp }: Options) {
  const state = shallowRef<'closed' | 'connecting' | 'open'>('closed')
  let socket: WebSocket | undefined
  let failures = 0
  let next: ReturnType<typeof setTimeout> | undefined
  let beat: ReturnType<typeof setTimeout> | undefined
  /** A connection that has stood for a while is no failure, however it ends. */
  let steady: ReturnType<typeof setTimeout> | undefined

  function beatLater() {
    clearTimeout(beat)
    beat = setTimeout(() => {
      if (send(heartbeat())) beatLater()
    }, beatAfter)
  }

  /** Drops the socket, and ignores what still arrives on it. */
  function drop() {
    const old = socket
    socket = undefined
    old?.close()
    for (const timer of [next, beat, steady]) clearTimeout(timer)
  }

  function connect() {
    drop()
    state.value = 'connecting'
    if (!navigator.onLine) return
    const mine = connectSocket(address())
    socket = mine
    const isCurrent = () => socket === mine
    mine.onopen = () => {
      if (!isCurrent()) return
      state.value = 'open'
      beatLater()
      steady = setTimeout(() => (failures = 0), pause)
      opened()
    }
    mine.onmessage = ({ data }) => {
      if (isCurrent() && hear(String(data))) beatLater()
    }
    mine.onclose = () => isCurrent() && lose()
  }

  function lose() {
    drop()
    state.value = 'connecting'
    if (!navigator.onLine) return
    failures++
    if (failures >= mostFailures) {
      stop()
      givenUp()
    } else if (failures === 1) connect()
    else {
      next = setTimeout(connect, pause)
      if (failures === 2) failing()
    }
  }

  function send(text: string) {
    if (socket?.readyState !== WebSocket.OPEN) return false
    socket.send(text)
    return true
  }

  function comeBack() {
    if (state.value === 'connecting') connect()
  }
  function goOffline() {
    drop()
    state.value = 'connecting'
  }

  function stop() {
    drop()
    removeEventListener('online', comeBack)
    removeEventListener('offline', goOffline)
    state.value = 'closed'
  }

  return {
    state,
    send,
    start() {
      if (state.value !== 'closed') return
      failures = 0
      addEventListener('online', comeBack)
      addEventListener('offline', goOffline)
      connect()
    },
    /** The socket says it is open, but nothing comes through. */
    renew: () => void (state.value === 'open' && lose()),
    stop,
  }
}
