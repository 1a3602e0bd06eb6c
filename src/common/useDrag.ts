import { computed, type Ref, ref } from 'vue'

/** How far a finger may slip in a tap. */
const slip = 6

interface DragOptions {
  /** The only way that it goes. */
  axis?: 'y'
  /** While it answers true, the element stays where it is. */
  isStill?: () => boolean
}

/** Lets a finger move an element about, as far as the edges of what it is placed in. */
export function useDrag(
  element: Readonly<Ref<HTMLElement | null>>,
  { axis, isStill = () => false }: DragOptions = {},
) {
  const offset = ref({ x: 0, y: 0 })
  let start: { x: number; y: number } | undefined

  const within = (wanted: number, least: number, most: number) => Math.min(most, Math.max(least, wanted))

  function pointerdown({ clientX, clientY }: PointerEvent) {
    start = { x: clientX - offset.value.x, y: clientY - offset.value.y }
  }

  function pointermove({ clientX, clientY, pointerId }: PointerEvent) {
    const box = element.value
    if (!start || !box || isStill()) return
    const [x, y] = [clientX - start.x, clientY - start.y]
    if (!box.hasPointerCapture(pointerId)) {
      if (Math.hypot(x - offset.value.x, y - offset.value.y) < slip) return
      // From here on the finger moves the element, and taps nothing in it.
      box.setPointerCapture(pointerId)
    }
    const area = box.offsetParent!
    offset.value = {
      x: axis ? 0 : within(x, -box.offsetLeft, area.clientWidth - box.offsetLeft - box.offsetWidth),
      y: within(y, -box.offsetTop, area.clientHeight - box.offsetTop - box.offsetHeight),
    }
  }
  const release = () => (start = undefined)

  return {
    style: computed(() => ({ translate: `${offset.value.x}px ${offset.value.y}px` })),
    listeners: { pointerdown, pointermove, pointerup: release, pointercancel: release },
    reset: () => (offset.value = { x: 0, y: 0 }),
  }
}
