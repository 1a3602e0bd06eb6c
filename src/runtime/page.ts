import {
  inject,
  type InjectionKey,
  nextTick,
  onBeforeMount,
  onBeforeUnmount,
  onMounted,
  ref,
  shallowRef,
  watch,
} from 'vue'
import type { Parameters, Query } from './address'
import { nextPaint } from './firstPaint'
import { standstill } from './slide'
import { back, open, type Page, type PageEvents, stack, topPage } from './stack'
import { wait } from './wait'

export { back, open, redirect, relaunch, switchTo } from './stack'

export const pageKey: InjectionKey<Page> = Symbol('page')

/** The page around this component. */
export function usePage() {
  const page = inject(pageKey)
  if (!page) throw new Error('This component stands outside a page')
  return page
}

// The hooks work alike in a page and in any component inside it, and end with the component.

function on<E extends keyof PageEvents>(event: E, listener: PageEvents[E]) {
  const listeners = usePage().listeners[event]
  onMounted(() => listeners.add(listener))
  onBeforeUnmount(() => listeners.delete(listener))
}

/** Runs once, before the first drawing, with the page's parameters. */
export function onLoad(listener: (query: Query) => void) {
  const page = usePage()
  onBeforeMount(() => listener(page.query))
}

/** Runs once, when the page is drawn. */
export function onReady(listener: () => void) {
  onMounted(() => nextTick(listener))
}

/** True once the page has come in: what is out of sight at first is drawn then, and holds nothing up. */
export function useArrived() {
  const arrived = ref(false)
  onMounted(async () => {
    // The first drawing reaches the screen, also of a page that doesn't move.
    await nextPaint()
    await standstill()
    arrived.value = true
  })
  return arrived
}

/** Runs when the page comes to the front: opened, uncovered, or the app itself shown again. */
export function onShow(listener: () => void) {
  const page = usePage()
  onMounted(() => page.visible && listener())
  on('show', listener)
}

/** The time at which the page came to the front. */
export function useNow() {
  const now = ref(Date.now())
  onShow(() => (now.value = Date.now()))
  return now
}

export const onHide = (listener: () => void) => on('hide', listener)
export const onUnload = onBeforeUnmount
export const onPullDownRefresh = (listener: () => unknown) => on('refresh', listener)
export const onPageScroll = (listener: (scrollTop: number) => void) => on('scroll', listener)
/** The user presses back; a listener that answers true keeps the page open. */
export const onBackPress = (listener: () => boolean | void) => on('backPress', listener)

/** Timers that end with the component. Each answers a function that stops it. */
export function useTimers() {
  const stops = new Set<() => void>()
  onBeforeUnmount(() => stops.forEach(stop => stop()))

  function keep(cancel: () => void) {
    const stop = () => {
      cancel()
      stops.delete(stop)
    }
    stops.add(stop)
    return stop
  }
  return {
    after: (delay: number, run: () => void) => {
      const timer = setTimeout(() => {
        stop()
        run()
      }, delay)
      const stop = keep(() => clearTimeout(timer))
      return stop
    },
    every: (delay: number, run: () => void) => {
      const timer = setInterval(run, delay)
      return keep(() => clearInterval(timer))
    },
  }
}

/** "Say it, wait, go on": nothing happens when the user has left this page by then, or covered it with another. */
export function useGoOn() {
  const page = usePage()
  return async (delay: number, next: () => void) => {
    if (!stack.includes(page)) return
    await wait(delay)
    if (topPage() === page) next()
  }
}

/**
 * "Say it, wait, go back": answers a function that closes this page after `delay` ms, or leaves it in another way.
 * One that another page covers by then closes when the user comes back to it, so that its form can't be sent again.
 */
export function useClosePage() {
  const page = usePage()
  const due = shallowRef<() => void>()
  watch(
    () => topPage() === page && due.value,
    leave => {
      if (!leave) return
      due.value = undefined
      leave()
    },
  )
  return async (delay = 1500, leave: () => void = back) => {
    if (!stack.includes(page)) return
    await wait(delay)
    due.value = leave
  }
}

/**
 * Opens a page on which the user chooses something, and answers with the choice once that page has closed: with nothing
 * when they just went back. No other page hears of it, and nothing is stored.
 */
export function choose<T>(path: string, parameters?: Parameters) {
  const asking = topPage()
  open(path, parameters)
  const asked = topPage()
  return new Promise<T | undefined>(resolve => {
    const stop = watch(
      () => stack.includes(asked),
      () => {
        stop()
        if (stack.includes(asking)) resolve(asked.choice as T | undefined)
      },
    )
  })
}

/**
 * For the page that `choose` opens: answers a function that hands the choice over and closes the page. Nobody hears it
 * when the page was opened in another way, or the app has been loaded again meanwhile.
 */
export function useChoice<T>() {
  const page = usePage()
  return (choice: T) => {
    page.choice = choice
    back()
  }
}

/** Milliseconds after which the user may refresh again, though a part of the page has got no answer yet. */
const longestRefresh = 5000

/** Refreshes a page as if the user had pulled it down, also one that can't be pulled. */
export async function refresh(page: Page) {
  if (page.refreshing) return
  page.refreshing = true
  try {
    const parts = Promise.all([...page.listeners.refresh].map(listener => listener()))
    await Promise.race([parts, wait(longestRefresh)])
  } finally {
    page.refreshing = false
  }
}

export function scrollPageTo(page: Page, top: number, behavior: ScrollBehavior = 'auto') {
  page.scroller?.scrollTo({ top, behavior })
}
