import { onUnmounted, shallowRef } from 'vue'
import { toast } from '@/runtime/feedback'
import { onHide } from '@/runtime/page'

/** Plays one voice at a time: another one takes its place, the same one stops. */
export function usePlayer() {
  const playing = shallowRef<string | number>()
  const audio = new Audio()

  function stop() {
    playing.value = undefined
    audio.pause()
  }
  audio.onended = stop

  async function toggle(id: string | number, address: string) {
    if (playing.value === id) return stop()
    playing.value = id
    audio.src = address
    try {
      await audio.play()
    } catch (error) {
      // Another one was tapped before this one had come.
      if (playing.value !== id || (error as Error).name === 'AbortError') return
      stop()
      toast('语音无法播放')
    }
  }

  onHide(stop)
  onUnmounted(stop)
  return { playing, toggle }
}
