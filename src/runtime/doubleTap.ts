/**
 * A double tap counts for what its first tap hits. When something else lies there by then, such as a sheet with a
 * button of its own, the second tap does nothing.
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
    // A third tap counts: somebody who goes on tapping, such as back through many pages, intends it.
    if (!isStray) last = tap
  },
  true,
)

addEventListener(
  'click',
  event => {
    // `detail` is 0 for clicks by keyboard or by code, which always hit what they mean.
    if (!isStray || !event.detail) return
    event.stopPropagation()
    event.preventDefault()
  },
  true,
)
