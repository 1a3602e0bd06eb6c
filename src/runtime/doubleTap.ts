/**
 * A double tap means what it first hits. When something else has come to lie there, such as a sheet with a button
 * of its own, the second tap of the finger does nothing.
 */
interface Tap {
  control: Element
  x: number
  y: number
  time: number
}

/** The taps of a double tap are at most this far apart, in milliseconds and pixels. */
const pause = 400
const distance = 24

let last: Tap | undefined
let isStray = false

const controlAt = (place: Element) => place.closest('a, button, label, [role]') ?? place

addEventListener(
  'pointerdown',
  ({ target, pointerType, clientX: x, clientY: y, timeStamp: time }) => {
    const tap = { control: controlAt(target as Element), x, y, time }
    const isSecond =
      pointerType === 'touch' &&
      last &&
      time - last.time < pause &&
      Math.hypot(x - last.x, y - last.y) < distance
    isStray = Boolean(isSecond && tap.control !== last!.control)
    // Who goes on tapping, such as back through many pages, means it.
    if (!isStray) last = tap
  },
  true,
)

addEventListener(
  'click',
  event => {
    // A key or the code itself has no place that could be mistaken.
    if (!isStray || !event.detail) return
    event.stopPropagation()
    event.preventDefault()
  },
  true,
)
