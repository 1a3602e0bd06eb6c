import { type FunctionalComponent, setTransitionHooks, type TransitionHooks } from 'vue'
import type { Page } from './stack'
import { wait } from './wait'

const duration = 250
/** How long a page that opens may take to draw itself before it comes in with what it has. */
const patience = 150
/** A movement that the browser doesn't report the end of is over by then. */
const latestEnd = 1000

/** A page comes in from where its edge already shows: the browser leaves out long lists that are wholly out of sight. */
const entry = 0.92

const aside = (share: number) => ({ transform: `translateX(${share * 100}%)` })
const wantsNone = () => matchMedia('(prefers-reduced-motion: reduce)').matches

interface Slide {
  page: Page
  direction: 'in' | 'out'
  /** How far out a page that closes is already, from 0 to 1. */
  start: number
  animation?: Animation
  deadline: ReturnType<typeof setTimeout>
}

let current: Slide | undefined
/** Pages that are gone for the app, and stay in sight until the slide is over. */
const held = new Map<Element, () => void>()

let waiting: (() => void)[] = []

/** Settles when no page is on its way: whatever is drawn meanwhile makes the movement stutter. */
export const standstill = () =>
  current ? new Promise<void>(resolve => waiting.push(resolve)) : Promise.resolve()

/** Ends a slide at once: every page stands where it belongs. */
export function endSlide() {
  clearTimeout(current?.deadline)
  current?.animation?.cancel()
  current = undefined
  waiting.forEach(resume => resume())
  waiting = []
  const removals = [...held.values()]
  held.clear()
  removals.forEach(remove => remove())
}

/** The next drawing shows this page, which has just been opened or closed, on its way. */
export function startSlide(page: Page, direction: Slide['direction']) {
  // Who turns back in the middle of the way goes on from there.
  const progress = current?.page === page && current.animation?.effect?.getComputedTiming().progress
  endSlide()
  if (page.route.transparent || wantsNone()) return
  current = {
    page,
    direction,
    start: typeof progress === 'number' ? 1 - progress : 0,
    deadline: setTimeout(endSlide, latestEnd),
  }
}

function move(slide: Slide, element: Element) {
  const path = slide.direction === 'in' ? [aside(entry), aside(0)] : [aside(slide.start), aside(1)]
  const animation = element.animate(path, {
    duration,
    easing: 'cubic-bezier(0.25, 0.8, 0.4, 1)',
    fill: 'both',
  })
  animation.onfinish = endSlide
  slide.animation = animation
  return animation
}

async function slideIn(slide: Slide, element: Element) {
  const animation = move(slide, element)
  animation.pause()
  await Promise.race([slide.page.drawn, wait(patience)])
  // The browser starts the movement when the costly first drawing is done.
  if (slide === current) animation.play()
}

/** What the finger still finds of a page that is gone must not open or close another one. */
function ignore(tap: Event) {
  tap.stopPropagation()
  tap.preventDefault()
}

const hooks: TransitionHooks<Element> = {
  mode: 'default',
  persisted: false,
  beforeEnter() {},
  enter(element) {
    if (current?.direction === 'in') slideIn(current, element)
  },
  leave(element, remove) {
    if (!current) return remove()
    element.addEventListener('click', ignore, true)
    held.set(element, () => {
      element.removeEventListener('click', ignore, true)
      remove()
    })
    if (current.direction === 'out' && element === current.page.frame) move(current, element)
  },
  clone: () => hooks,
}

/** Lets the page inside it slide. */
export const Sliding: FunctionalComponent = (_, { slots }) => {
  const [page] = slots.default!()
  setTransitionHooks(page, hooks)
  return page
}
