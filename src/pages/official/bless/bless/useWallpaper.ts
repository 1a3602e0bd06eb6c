/*
 * Holds where a picture lies on the stage and turns pointer and wheel events into new places. The
 * picture's load event has to reach `arrive` first, because its size is needed for every limit.
 * After that each gesture works out a wanted place and passes it through `set`, which keeps it
 * within bounds. `shape` turns the result into pixels for drawing.
 */
import { reactive, type Ref, ref, shallowRef } from 'vue'
import { type Area, firstPlace, kept, type Place, zoomedAt, zoomedHeight } from './greeting'

/** The background of a poster, which fingers move and enlarge. */
export function useWallpaper(stage: Readonly<Ref<HTMLElement | null>>, first: string) {
  const src = ref(first)
  /** Its own size, once it has arrived. */
  const picture = shallowRef<Area>()
  const place = shallowRef<Place>({ left: 0, top: 0, zoom: 1 })
  // The last known point of each finger that is down, by pointer id. Lifting or cancelling removes
  // it, otherwise a later drag would count as a pinch.
  const fingers = new Map<number, { x: number; y: number }>()

  const screen = () => ({ width: stage.value!.clientWidth, height: stage.value!.clientHeight })

  function arrive({ target }: Event) {
    // It may come after the page has closed.
    if (!stage.value) return
    const { naturalWidth: width, naturalHeight: height } = target as HTMLImageElement
    picture.value = { width, height }
    place.value = firstPlace(picture.value, screen())
  }

  // Gestures before the picture has arrived change nothing.
  const set = (wanted: Place) => picture.value && (place.value = kept(wanted, picture.value, screen()))

  function pointerdown(event: PointerEvent) {
    ;(event.currentTarget as HTMLElement).setPointerCapture(event.pointerId)
    fingers.set(event.pointerId, { x: event.clientX, y: event.clientY })
  }

  function pointermove({ pointerId, clientX: x, clientY: y }: PointerEvent) {
    const before = fingers.get(pointerId)
    if (!before) return
    // With a second finger down, that one rests as the centre of the zoom while this one moves.
    const other = [...fingers].find(([id]) => id !== pointerId)?.[1]
    fingers.set(pointerId, { x, y })
    const { left, top, zoom } = place.value
    if (!other) return set({ zoom, left: left + x - before.x, top: top + y - before.y })
    const edge = stage.value!.getBoundingClientRect()
    // Fingers that go from 100 to 150 pixels apart enlarge by 1.5.
    const factor = Math.hypot(x - other.x, y - other.y) / Math.hypot(before.x - other.x, before.y - other.y)
    set(zoomedAt(place.value, factor, other.x - edge.left, other.y - edge.top))
  }
  const lift = ({ pointerId }: PointerEvent) => void fingers.delete(pointerId)

  function wheel({ deltaY, offsetX, offsetY }: WheelEvent) {
    const { left, top } = place.value
    // Adding the place turns an offset within the picture into a point of the stage, which
    // `zoomedAt` expects.
    set(zoomedAt(place.value, deltaY < 0 ? 1.1 : 1 / 1.1, left + offsetX, top + offsetY))
  }

  /** Where it lies on the poster. */
  function shape() {
    const { left, top, zoom } = place.value
    const { width, height } = screen()
    // Until the picture's size is known, the height of the screen stands in for its own.
    return {
      left,
      top,
      width: width * zoom,
      height: picture.value ? zoomedHeight(picture.value, { width, height }, zoom) : height,
    }
  }

  return reactive({
    src,
    place,
    shape,
    arrive,
    listeners: { pointerdown, pointermove, pointerup: lift, pointercancel: lift, wheel },
  })
}
