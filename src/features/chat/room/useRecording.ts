import { onUnmounted, reactive } from 'vue'
import { toast } from '@/runtime/feedback'
import { onHide } from '@/runtime/page'
import { startRecording } from '@/runtime/recorder'

type Recorder = NonNullable<Awaited<ReturnType<typeof startRecording>>>

/** The finger has to move up this far, in px, for the recording to be dropped. */
const dropDistance = () => (100 / 750) * Math.min(innerWidth, 480)

interface Options {
  /** In seconds; a recording ends by itself after `longest`. */
  shortest: number
  longest: number
  done: (file: File, seconds: number) => void
}

/** Hold to talk: the recording lasts as long as the finger stays down, and is dropped when it ends further up. */
export function useRecording({ shortest, longest, done }: Options) {
  const state = reactive({ isOn: false, willDrop: false, seconds: 0 })
  let recorder: Recorder | undefined
  let isHeld = false
  let start = { y: 0, time: 0 }
  let clock: ReturnType<typeof setInterval> | undefined

  async function begin(y: number) {
    if (isHeld || state.isOn) return
    isHeld = true
    start = { y, time: 0 }
    const started = await startRecording()
    if (!started) {
      if (isHeld) toast(isSecureContext ? '无法录音，请允许使用麦克风' : '当前连接不支持录音')
      isHeld = false
      return
    }
    // The browser may have asked first: by now the finger is elsewhere.
    if (!isHeld) return void started.stop()
    recorder = started
    start.time = Date.now()
    Object.assign(state, { isOn: true, willDrop: false, seconds: 0 })
    clock = setInterval(() => {
      state.seconds = Math.floor((Date.now() - start.time) / 1000)
      if (state.seconds >= longest) end()
    }, 200)
  }

  async function end(isDropped = state.willDrop) {
    isHeld = false
    const ended = recorder
    if (!ended) return
    recorder = undefined
    clearInterval(clock)
    const seconds = Math.min(longest, Math.floor((Date.now() - start.time) / 1000))
    Object.assign(state, { isOn: false, willDrop: false })
    const file = await ended.stop()
    if (isDropped) return
    if (seconds < shortest) toast('录音时间太短')
    else done(file, seconds)
  }

  onHide(() => end(true))
  onUnmounted(() => end(true))
  return {
    state,
    begin,
    move: (y: number) => void (state.willDrop = state.isOn && start.y - y >= dropDistance()),
    end,
  }
}
