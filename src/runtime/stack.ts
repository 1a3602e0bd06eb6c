import { type Component, markRaw, nextTick, shallowReactive } from 'vue'
import { buildAddress, type Parameters, parseAddress, type Query } from './address'
import { isWebKit } from './agent'
import { endSlide, startSlide } from './slide'
import { wait } from './wait'

/** A route with its window marks. */
export interface Route {
  title?: string
  /** The page can be pulled down to refresh. */
  refresh?: boolean
  /** The page draws its own top; the window shows no title bar. */
  bare?: boolean
  /** The page takes the whole window, not only the phone's column in its middle. */
  wide?: boolean
  /** The page does not stretch past its ends. */
  firm?: boolean
  /** How far below the screen, in px, the end of a list asks for its next rows. */
  bottomDistance?: number
  /** Place among the main screens, which the bar at the bottom switches. */
  tab?: number
  /** The page lies over the one below like a dialog. */
  transparent?: boolean
  load: () => Promise<{ default: Component }>
}

/** What a page, and the components inside it, can be told. */
export interface PageEvents {
  show: () => void
  hide: () => void
  /** The refresh ends when the answered promise settles. */
  refresh: () => unknown
  scroll: (scrollTop: number) => void
  /** True keeps the page open. */
  backPress: () => boolean | void
}

export interface Page {
  key: string
  /** Where the page stands in the browser's history, counted from the app's first. */
  position: number
  path: string
  query: Query
  route: Route
  title: string
  /** On top of the stack, in an app that is in front. */
  visible: boolean
  refreshing: boolean
  /** What its user has chosen here, for the page that asked. */
  choice?: unknown
  /** Of the page's title bar, and of the system's bar above the app. */
  barColour?: string
  /** Of the words on it. */
  barInk?: string
  /** Settles when the page's own view stands. */
  drawn?: Promise<void>
  /** The page's whole place, to which its sheets belong. */
  frame?: HTMLElement
  /** The title bar, where the window shows one. */
  bar?: HTMLElement
  /** What lies between the bars, with the content that scrolls in it. */
  body?: HTMLElement
  scroller?: HTMLElement
  /** Holds what stays in sight below the content. */
  foot?: HTMLElement
  listeners: { [E in keyof PageEvents]: Set<PageEvents[E]> }
}

interface HistoryState {
  key: string
  position: number
  /** The entry above its page's own, see `guard`. */
  isGuard?: true
}

/** The open pages, the top one last. */
export const stack = shallowReactive<Page[]>([])

/** Closed main screens, at most one of each route: they come back as the user left them. */
export const resting = shallowReactive<Page[]>([])

const missing: Route = { title: '页面不存在', load: () => import('./MissingPage.vue') }
let routes: Record<string, Route> = {}
let home = ''

/** What lies over the top page now, the uppermost last. */
export const layers: { close: () => void }[] = []

export const topPage = () => stack[stack.length - 1]

/** Answers later whether the user is still where they are now: on this page, with what lies over it. */
export function stayingHere() {
  const [page, layer] = [topPage(), layers.at(-1)]
  return () => page === topPage() && (!layer || layers.includes(layer))
}

/** A page for an address; the history's entry that it is made for may name its key. */
function createPage(address: string, position: number, key?: string): Page {
  const { path, query } = parseAddress(address)
  const rested = Object.keys(query).length
    ? -1
    : resting.findIndex(page => (key ? page.key === key : page.path === path))
  if (rested >= 0) return Object.assign(resting.splice(rested, 1)[0], { position })
  const route = Object.hasOwn(routes, path) ? routes[path] : missing
  return shallowReactive({
    key: key ?? Math.random().toString(36).slice(2),
    position,
    path,
    query,
    route,
    title: route.title ?? '',
    visible: false,
    refreshing: false,
    listeners: markRaw({
      show: new Set(),
      hide: new Set(),
      refresh: new Set(),
      scroll: new Set(),
      backPress: new Set(),
    }),
  })
}

/** Takes the pages from `start` on off the stack, and puts others in their place. */
function replaceFrom(start: number, ...pages: Page[]) {
  for (const page of stack.splice(start, Infinity, ...pages)) {
    if (page.route.tab === undefined || Object.keys(page.query).length) continue
    const older = resting.findIndex(({ path }) => path === page.path)
    resting.splice(older < 0 ? resting.length : older, 1, page)
  }
}

/** Tells each page whether it is seen now. */
function settle() {
  const front = document.visibilityState !== 'hidden'
  for (const page of [...resting, ...stack]) {
    const visible = front && page === topPage()
    if (page.visible === visible) continue
    page.visible = visible
    page.listeners[visible ? 'show' : 'hide'].forEach(listener => listener())
  }
  guard()
}

/** Lets the page on top renew what it shows, as when its user comes back to it. */
export function showAgain() {
  const { visible, listeners } = topPage()
  if (visible) listeners.show.forEach(listener => listener())
}

// The stack changes at once; the browser's history follows step by step, since going back takes it a moment.
let steps: Promise<unknown> = Promise.resolve()
let arrive: (() => void) | undefined

function later(step: () => unknown) {
  const done = steps.then(step)
  steps = done
  done.then(() => steps === done && agree())
}

/** The browser forgets its oldest entries, and stays where it is when it is sent past them. */
const entriesBelow = () => globalThis.navigation?.currentEntry?.index ?? history.length - 1

/** Goes past what pages inside a frame have added to the history. */
function go(distance: number) {
  const { navigation } = globalThis
  const entry = navigation?.entries()[entriesBelow() + distance]
  if (!entry) return history.go(distance)
  // The user may cross it by a way of their own; `travel` goes on without it.
  const { committed, finished } = navigation.traverseTo(entry.key)
  for (const step of [committed, finished]) step?.catch(() => {})
}

/** Milliseconds to wait for a step through the history, which never ends when the user goes elsewhere meanwhile. */
const longestWay = 1000

function travel(distance: number) {
  later(async () => {
    const reachable = Math.max(distance, -entriesBelow())
    if (!reachable) return
    const arrival = new Promise<void>(resolve => (arrive = resolve))
    go(reachable)
    await Promise.race([arrival, wait(longestWay)])
    arrive = undefined
  })
}

const addressOf = ({ path, query }: Page) => `#${buildAddress(path, query)}`

function record(page: Page, how: 'pushState' | 'replaceState') {
  const state: HistoryState = { key: page.key, position: page.position }
  later(() => history[how](state, '', addressOf(page)))
}

/**
 * The back button of iPhones passes over entries that were made before the user had tapped anything, such as that of
 * the sign-in page after a link: the first tap makes it anew.
 */
function keepEntry() {
  if (guarded) return
  removeEventListener('click', keepEntry, true)
  if (!topPage().position) return
  travel(-1)
  record(topPage(), 'pushState')
}

/** Makes the address name the page that is shown, if something has come between the last steps. */
function agree() {
  const top = topPage()
  const { key, position } = top
  if (history.state?.key === key) return
  history.replaceState({ key, position } satisfies HistoryState, '', addressOf(top))
}

let guarded = false

/**
 * While something lies over a page, the page has a second entry in the browser's history. Back takes that one
 * away, and closes what lies there: also on the first page, below which the app ends.
 */
export function guard(wanted = layers.length > 0) {
  if (wanted === guarded) return
  guarded = wanted
  if (!wanted) return travel(-1)
  const { key, position } = topPage()
  const state: HistoryState = { key, position, isGuard: true }
  later(() => history.pushState(state, ''))
}

/** Shows the way from the page that was on top to the one that is now; main screens just change. */
function slide(from: Page, direction: 'in' | 'out') {
  const to = topPage()
  if (from.route.tab !== undefined && to.route.tab !== undefined) endSlide()
  else startSlide(direction === 'in' ? to : from, direction)
}

/** Opens a page above the current one. The path may carry a query of its own. */
export function open(path: string, parameters?: Parameters) {
  guard(false)
  const from = topPage()
  const page = createPage(withParameters(path, parameters), (from?.position ?? -1) + 1)
  stack.push(page)
  if (from) slide(from, 'in')
  record(page, 'pushState')
  settle()
}

/** Puts a page in the place of the current one. */
export function redirect(path: string, parameters?: Parameters) {
  guard(false)
  const from = topPage()
  const page = createPage(withParameters(path, parameters), from.position)
  if (stack.length === 1 && page.path === home) page.position = 0
  travel(page.position - from.position)
  replaceFrom(-1, page)
  endSlide()
  record(page, 'replaceState')
  settle()
}

/**
 * Shows a main screen as the user left it. The others take one another's place above the entry page, so that
 * back leads to it and only then out of the app.
 */
export function switchTo(path: string) {
  const below = stack.findLastIndex(page => page.path === path)
  if (below >= 0) back(stack.length - 1 - below)
  else if (topPage().path === home) open(path)
  else redirect(path)
}

/** Closes every page and opens one. */
export function relaunch(path: string, parameters?: Parameters) {
  guard(false)
  travel(-(topPage()?.position ?? 0))
  resting.length = 0
  const page = createPage(withParameters(path, parameters), 0)
  stack.splice(0, stack.length, page)
  endSlide()
  record(page, 'replaceState')
  settle()
}

export const goHome = () => relaunch(home)

/** Closes every page but the one on top, which stands above a new entry page then. */
export function closeOthers() {
  const top = topPage()
  goHome()
  guard(false)
  stack.push(Object.assign(top, { position: 1 }))
  record(top, 'pushState')
  settle()
}

/** The page that `back` closes by way of the browser's history. Nothing keeps it open, unlike when the user presses back. */
let closing: Page | undefined

/**
 * Closes the top `count` pages, but not the first when others lie above it. From a page that a link opened
 * directly it leads home.
 */
export function back(count = 1) {
  guard(false)
  const bottom = stack[0]
  count = Math.min(count, Math.max(1, topPage().position))
  if (count < stack.length) {
    const from = topPage()
    replaceFrom(-count)
    slide(from, 'out')
    travel(-count)
    settle()
  } else if (bottom.position > 0 || bottom.path === home) {
    closing = topPage()
    later(() => go(-count))
  } else {
    goHome()
  }
}

/** Loads the app again at the page that is on top now. */
export const reload = () => later(() => location.reload())

function withParameters(path: string, parameters?: Parameters) {
  if (!parameters) return path
  const { path: route, query } = parseAddress(path)
  return buildAddress(route, { ...query, ...parameters })
}

/** Whether the page stays when the user presses back: something over it closes, or it keeps itself open. */
export function staysOpen(page: Page) {
  const uppermost = layers.at(-1)
  uppermost?.close()
  if (uppermost) return true
  return [...page.listeners.backPress].some(listener => listener() === true)
}

/** The user moved through the browser's history, or changed the address. */
function followBrowser(state: HistoryState | null, isDrawnByBrowser: boolean) {
  const top = topPage()
  const isClosing = closing === top
  closing = undefined
  const wasGuarded = guarded
  guarded = false
  nextTick(() => guard())
  if (!state) {
    const page = createPage(location.hash || home, top.position + 1)
    stack.push(page)
    slide(top, 'in')
    if (wasGuarded) travel(-2)
    record(page, wasGuarded ? 'pushState' : 'replaceState')
    return settle()
  }
  // Forward leads to a guard that is no longer needed.
  if (state.isGuard) travel(-1)
  if (state.key === top.key) {
    if (wasGuarded) staysOpen(top)
    return
  }
  if (state.position < top.position && !isClosing && staysOpen(top))
    return travel(top.position - state.position)

  const known = stack.findIndex(page => page.key === state.key)
  if (known >= 0) replaceFrom(known + 1)
  else {
    const page = createPage(location.hash, state.position, state.key)
    replaceFrom(state.position > top.position ? stack.length : 0, page)
  }
  if (isDrawnByBrowser) endSlide()
  else slide(top, state.position > top.position ? 'in' : 'out')
  settle()
}

/** Opens the page that the address names, else the entry page. */
export function startStack(table: Record<string, Route>, entry: string) {
  routes = table
  home = entry
  const state = history.state as HistoryState | null
  const page = createPage(location.hash.length > 2 ? location.hash : entry, state?.position ?? 0, state?.key)
  if (state?.isGuard) travel(-1)
  const isOtherMain = page.route.tab !== undefined && page.path !== entry
  stack.push(page)
  if (!state && isOtherMain) {
    // The entry page stands below, as if the user had come from there.
    record(createPage(entry, 0), 'replaceState')
    page.position = 1
    record(page, 'pushState')
  } else {
    record(page, 'replaceState')
  }
  settle()

  if (isWebKit()) addEventListener('click', keepEntry, true)
  addEventListener('popstate', event => {
    const isOwn = arrive && event.state
    arrive?.()
    arrive = undefined
    if (!isOwn) followBrowser(event.state, event.hasUAVisualTransition)
  })
  document.addEventListener('visibilitychange', settle)
}
