/*
 * Turns a downward drag on an element into a distance that the caller can show, and calls back if
 * the finger lifts far enough down.
 */
import { onMounted, type Ref, ref } from 'vue'

/** Letting go from this far, in px, refreshes. */
export const trigger = 60
const furthest = 110

/** Follows a finger that pulls the element down from its top; answers how far, in px. */
export function usePullDown(element: Ref<HTMLElement | undefined>, release: () => void) {
  const pulled = ref(0)
  let start: { x: number; y: number } | undefined

  function begin(event: TouchEvent) {
    const atTop = (element.value?.scrollTop ?? 0) <= 0
    const { clientX: x, clientY: y } = event.touches[0]
    // A scrolled element or a second finger leaves no start, so `move` ignores the gesture.
    start = atTop && event.touches.length === 1 ? { x, y } : undefined
  }

  function move(event: TouchEvent) {
    if (!start) return
    const { clientX, clientY } = event.touches[0]
    const distance = clientY - start.y
    const sideways = Math.abs(clientX - start.x) > Math.abs(distance)
    // Before any pull, an upward or mostly sideways move gives the gesture up. Halved, 120 px of
    // finger travel just reaches `trigger`.
    if (pulled.value === 0 && (distance < 0 || sideways)) start = undefined
    else pulled.value = Math.min(furthest, Math.max(0, distance / 2))
  }

  function end() {
    if (pulled.value >= trigger) release()
    pulled.value = 0
    start = undefined
  }

  onMounted(() => {
    const listeners = { touchstart: begin, touchmove: move, touchend: end, touchcancel: end }
    for (const [event, listener] of Object.entries(listeners)) {
      // Only the element present at mounting is listened to; passive listeners cannot hold up its
      // scrolling.
      element.value?.addEventListener(event, listener as EventListener, { passive: true })
    }
  })
  return pulled
}
