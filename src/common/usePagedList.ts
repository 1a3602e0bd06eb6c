import { computed, hasInjectionContext, inject, reactive, shallowRef } from 'vue'
import { pageKey, readingPlace } from '@/runtime/page'
import type { Reply } from './request'

export interface Paging {
  page: number
  pageSize: number
}

export interface PageOf<T> {
  list?: T[] | null
  total?: number
}

/** The answer of a service that names its list otherwise, such as `ids`, ready for a paged list. */
export function listAt<N extends string, T>(
  reply: Reply<{ [name in N]?: T[] | null } & { total?: number }>,
  name: N,
): Reply<PageOf<T>> {
  return reply.ok ? { ...reply, data: { list: reply.data[name], total: reply.data.total } } : reply
}

interface PagedListOptions<T> {
  load: (paging: Paging) => Promise<Reply<PageOf<T>>>
  pageSize?: number
  /** The list has no end: it asks on whenever its reader comes to it, whatever the total says. */
  endless?: boolean
  /** A long list whose rows change places: all that it shows is renewed by one request. */
  renewsAtOnce?: boolean
}

/** An answer without a list, or with something else in its place, has no rows. */
const listOf = <T>({ list }: PageOf<T>) => (Array.isArray(list) ? list : [])

const idOf = (row: unknown) => (row as { ID?: unknown } | null)?.ID

/** However far its reader has scrolled, a renewal asks for no more pages than these. */
export const mostRenewed = 4

/**
 * Puts renewed rows in the place of those that stood `start` rows down, or of all from there on. Rows may have
 * moved across an end of that stretch, by up to `slack`: known by their ids, none gets lost or stands twice.
 */
function replaceStretch<T>(shown: T[], renewed: T[], start: number, slack: number, toEnd: boolean) {
  const ids = new Set(renewed.map(idOf).filter(Boolean))
  const end = start + renewed.length
  const isRenewed = (row: T, index: number) =>
    index >= start - slack && index < end + slack && ids.has(idOf(row))
  const first = shown.findIndex(isRenewed)
  const last = first < 0 ? end - 1 : shown.findLastIndex(isRenewed)
  return [
    ...shown.slice(0, first < 0 || !start ? start : first),
    ...renewed,
    ...(toEnd ? [] : shown.slice(last + 1)),
  ]
}

/**
 * A list that grows page by page. `reload` starts it again, `next` asks for one page more, and `renew` asks
 * again for what is shown, so that the reader stays at their place: in a long list, for the rows around it.
 * The page number rises only when a page has arrived, so a failed one is asked again.
 */
export function usePagedList<T>({
  load,
  pageSize = 10,
  endless = false,
  renewsAtOnce = false,
}: PagedListOptions<T>) {
  const all = shallowRef<T[]>([])
  /** What is being removed: out of sight until the server has answered. */
  const leaving = shallowRef<((row: T) => boolean)[]>([])
  const rows = computed(() => all.value.filter(row => !leaving.value.some(isRow => isRow(row))))
  const state = shallowRef<'new' | 'waiting' | 'ready' | 'ended' | 'failed'>('new')
  const total = shallowRef(0)
  /** What the server gave as its reason for the last page that it refused. */
  const refusal = shallowRef('')
  /** The refusal was about an expired session. */
  const isExpired = shallowRef(false)
  let page = 0
  /** Marks the load under way; a reply with an older mark is dropped. */
  let run = 0
  let renewal: Promise<void> | undefined
  /** Rows before the end may have come or gone: the next page would begin at another row. */
  let isMoved = false
  const around = hasInjectionContext() ? inject(pageKey, undefined) : undefined

  /** An answer that can't be read is a failure too: the list must not wait for good. */
  async function read(wanted: number, size = pageSize): Promise<Reply<PageOf<T>>> {
    try {
      return await load({ page: wanted, pageSize: size })
    } catch (error) {
      console.error('a page of the list could not be read', error)
      return { ok: false, why: 'failed', msg: '' }
    }
  }

  /** Takes over the rows of all pages up to `upTo`, of which `arrived` came last. */
  function show(shown: T[], arrived: T[], upTo: number, known?: number) {
    page = upTo
    all.value = shown
    total.value = known ?? shown.length
    const isComplete =
      !arrived.length || (known === undefined ? arrived.length < pageSize : shown.length >= known)
    // An empty list comes into sight by itself when its waiting rows go: it would ask on and on.
    state.value = isComplete && !(endless && shown.length) ? 'ended' : 'ready'
  }

  /** A service that doesn't page a list answers with all of it each time: a page of known rows alone is no other one. */
  function isKnown(arrived: T[]) {
    const known = new Set(all.value.map(idOf))
    return arrived.length > 0 && arrived.every(row => idOf(row) && known.has(idOf(row)))
  }

  function fail(reply?: Reply<unknown>) {
    refusal.value = reply?.ok === false && reply.why !== 'failed' ? reply.msg : ''
    isExpired.value = reply?.ok === false && reply.why === 'expired'
    state.value = 'failed'
  }

  async function ask(wanted: number) {
    const mine = ++run
    state.value = 'waiting'
    const reply = await read(wanted)
    if (mine !== run) return
    if (!reply.ok) return fail(reply)
    const arrived = listOf(reply.data)
    if (wanted === 1) isMoved = false
    else if (reply.data.total === undefined && !endless && isKnown(arrived))
      return void (state.value = 'ended')
    show(wanted === 1 ? arrived : [...all.value, ...arrived], arrived, wanted, reply.data.total)
  }

  /** The first of the pages to renew, from 0, when `most` of them are too few for all. */
  async function findStretch(length: number, most: number) {
    const place = around ? await readingPlace(around) : 1
    return Math.max(0, Math.min(length - most, Math.round(place * length - most / 2)))
  }

  async function askAgain(most: number) {
    const mine = ++run
    // A page that is still on its way is asked for with the others.
    const isWaiting = state.value === 'waiting'
    const length = isWaiting ? page + 1 : page
    const isWhole = renewsAtOnce || length <= most
    const first = isWhole ? 0 : isWaiting ? length - most : await findStretch(length, most)
    const pages = renewsAtOnce
      ? [read(1, length * pageSize)]
      : Array.from({ length: Math.min(length, most) }, (_, index) => read(first + index + 1))
    const replies = await Promise.all(pages)
    if (mine !== run) return
    // What is shown stays when not all of it could be renewed.
    const data = replies.flatMap(reply => (reply.ok ? reply.data : []))
    if (data.length < replies.length) {
      if (state.value === 'waiting') fail(replies.find(reply => !reply.ok))
      return
    }
    const lists = data.map(listOf)
    const end = lists.findIndex(list => !list.length)
    // Meanwhile so many rows have gone that none is left where the reader was.
    if (first && !end) return ask(1)
    const toEnd = isWhole || first + most === length || end > 0
    const shown = replaceStretch(all.value, lists.flat(), first * pageSize, pageSize, toEnd)
    if (toEnd) show(shown, lists.at(-1)!, end > 0 ? first + end : length, data.at(-1)!.total)
    else all.value = shown
    isMoved = !toEnd
  }

  function startRenewal(most: number) {
    const mine = askAgain(most).finally(() => {
      if (renewal === mine) renewal = undefined
    })
    return (renewal = mine)
  }

  /** Also the way to load a list for the first time; a load under way is enough. */
  function renewPages(most: number) {
    if (state.value === 'waiting') return Promise.resolve()
    if (!page) return ask(1)
    return renewal ?? startRenewal(most)
  }

  return reactive({
    rows,
    total,
    state,
    refusal,
    isExpired,
    isEmpty: computed(() => {
      // Where more pages follow, a list is not empty because all that it shows is being removed.
      const left = state.value === 'ended' ? rows : state.value === 'ready' ? all : undefined
      return left?.value.length === 0
    }),
    reload() {
      page = 0
      return ask(1)
    },
    renewPages,
    renew: () => renewPages(mostRenewed),
    async next() {
      // The next page begins after the renewed ones.
      while (renewal) await renewal
      if (state.value !== 'ready' && state.value !== 'failed') return
      if (!isMoved) return ask(page + 1)
      state.value = 'waiting'
      await startRenewal(mostRenewed)
    },
    /** Takes a row away while the server is asked to; it comes back when that could not be done. */
    async remove(isRow: (row: T) => boolean, askServer: () => Promise<Reply<unknown>>) {
      leaving.value = [...leaving.value, isRow]
      const reply = await askServer()
      if (reply.ok) all.value = all.value.filter(row => !isRow(row))
      leaving.value = leaving.value.filter(other => other !== isRow)
      // It may have been done all the same, with its answer lost.
      isMoved = true
      if (page || state.value === 'waiting') startRenewal(mostRenewed)
      return reply
    },
    /** Empties the list and drops what is still under way. */
    clear() {
      run++
      page = 0
      all.value = []
      state.value = 'new'
    },
  })
}
