import { computed, reactive, shallowRef } from 'vue'
import type { Reply } from './request'
import { lastWrite } from './writes'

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
  /** Goods to browse: who comes back to a long list of them finds it as it was. `reload` renews it. */
  isBrowsed?: boolean
}

/** An answer without a list, or with something else in its place, has no rows. */
const listOf = <T>({ list }: PageOf<T>) => (Array.isArray(list) ? list : [])

const idOf = (row: unknown) => (row as { ID?: unknown } | null)?.ID

/** The rows that are not among the shown ones. One that moves while pages are read comes with two of them. */
function newTo<T>(shown: T[], arrived: T[]) {
  const known = new Set(shown.map(idOf))
  return arrived.filter(row => !idOf(row) || !known.has(idOf(row)))
}

/** Longer lists of goods to browse stay as they are. */
const mostRenewed = 4

/**
 * A list that grows page by page. `start` and `reload` begin it, `next` asks for one page more, and `renew` asks
 * again for all that is shown, so that the reader stays at their place.
 * The page number rises only when a page has arrived, so a failed one is asked again.
 */
export function usePagedList<T>({
  load,
  pageSize = 10,
  endless = false,
  renewsAtOnce = false,
  isBrowsed = false,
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
  /** The last write that this load knows of. */
  let knownWrite = 0
  let renewal: Promise<void> | undefined
  /** A removed row has moved the others up: the next page would begin too late. */
  let isMoved = false

  /** An answer that can't be read is a failure too: the list must not wait for good. */
  async function read(wanted: number, size = pageSize): Promise<Reply<PageOf<T>>> {
    try {
      return await load({ page: wanted, pageSize: size })
    } catch (error) {
      console.error('a page of the list could not be read', error)
      return { ok: false, why: 'failed', msg: '' }
    }
  }

  function begin() {
    knownWrite = lastWrite()
    return ++run
  }

  /** Takes over the rows of all pages up to `upTo`, of which `arrived` came last, as an answer to `size` rows. */
  function show(shown: T[], arrived: T[], upTo: number, known?: number, size = pageSize) {
    page = upTo
    all.value = shown
    total.value = known ?? shown.length
    const isComplete =
      !arrived.length || (known === undefined ? arrived.length < size : shown.length >= known)
    // An empty list comes into sight by itself when its waiting rows go: it would ask on and on.
    state.value = isComplete && !(endless && shown.length) ? 'ended' : 'ready'
  }

  function fail(reply?: Reply<unknown>) {
    refusal.value = reply?.ok === false && reply.why !== 'failed' ? reply.msg : ''
    isExpired.value = reply?.ok === false && reply.why === 'expired'
    state.value = 'failed'
  }

  async function ask(wanted: number) {
    const mine = begin()
    // One under way is void: nobody waits for it.
    renewal = undefined
    state.value = 'waiting'
    const reply = await read(wanted)
    if (mine !== run) return
    if (!reply.ok) return fail(reply)
    const arrived = listOf(reply.data)
    const { total: known } = reply.data
    if (wanted === 1) {
      isMoved = false
      return show(arrived, arrived, 1, known)
    }
    // A look beyond the end is no page of the list: the next one looks there again.
    if (endless && !arrived.length) return void (state.value = 'ready')
    const added = newTo(all.value, arrived)
    // A service that doesn't page a list answers with all of it each time.
    if (known === undefined && !endless && arrived.length && !added.length)
      return void (state.value = 'ended')
    // Rows have come or gone meanwhile: this page doesn't follow the one before.
    if (!isBrowsed && (added.length < arrived.length || (known ?? total.value) !== total.value))
      return startRenewal()
    show([...all.value, ...arrived], arrived, wanted, known)
  }

  /** One of several pages that gets no answer is asked for once more: without it, none of the others would count. */
  async function readSurely(mine: number, wanted: number) {
    const reply = await read(wanted)
    return reply.ok || reply.why !== 'failed' || mine !== run ? reply : read(wanted)
  }

  /** Asks anew for the first pages. One that is still on its way is asked for with the others. */
  async function askAgain(length = state.value === 'waiting' ? page + 1 : page): Promise<void> {
    const mine = begin()
    const size = renewsAtOnce ? length * pageSize : pageSize
    const pages =
      renewsAtOnce || length === 1
        ? [read(1, size)]
        : Array.from({ length }, (_, index) => readSurely(mine, index + 1))
    const replies = await Promise.all(pages)
    if (mine !== run) return
    // What is shown stays when not all of it could be renewed.
    const data = replies.flatMap(reply => (reply.ok ? reply.data : []))
    if (data.length < replies.length) {
      if (state.value === 'waiting') fail(replies.find(reply => !reply.ok))
      return
    }
    const lists = data.map(listOf)
    const shown = lists.reduce((former, rows) => [...former, ...newTo(former, rows)])
    const [last, known] = [lists.at(-1)!, data.at(-1)!.total]
    // What stands below the end of a list must not leave the screen when a new row begins another page.
    const hasGrown = last.length > 0 && shown.length < (known ?? 0)
    if (state.value === 'ended' && hasGrown && length === page) return askAgain(length + 1)
    isMoved = false
    show(shown, last, length, known, size)
  }

  function startRenewal() {
    const mine = askAgain().finally(() => {
      if (renewal === mine) renewal = undefined
    })
    return (renewal = mine)
  }

  /** Empties the list and drops what is still under way. */
  function clear() {
    run++
    renewal = undefined
    page = 0
    all.value = []
    state.value = 'new'
  }

  function reload() {
    page = 0
    return ask(1)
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
    clear,
    /** Loads the first rows again. Those of before stay until then. */
    reload,
    /** Loads rows of another kind, or about something else: those of before are gone at once. */
    start() {
      clear()
      return reload()
    },
    /**
     * Also the way to load a list for the first time. A load under way is enough, unless a write has ended since it
     * began: goods to browse hardly depend on one.
     */
    async renew() {
      if (isBrowsed && page > mostRenewed) return
      if ((renewal || state.value === 'waiting') && (isBrowsed || knownWrite === lastWrite())) return renewal
      await (page ? startRenewal() : ask(1))
    },
    async next() {
      // The next page begins after the renewed ones, which may take a while.
      if (renewal && state.value === 'ready') state.value = 'waiting'
      while (renewal) await renewal
      if (state.value !== 'ready' && state.value !== 'failed') return
      if (!isMoved) return ask(page + 1)
      state.value = 'waiting'
      await startRenewal()
    },
    /** Takes a row away while the server is asked to; it comes back when that could not be done. */
    async remove(isRow: (row: T) => boolean, askServer: () => Promise<Reply<unknown>>) {
      leaving.value = [...leaving.value, isRow]
      const reply = await askServer()
      if (reply.ok) all.value = all.value.filter(row => !isRow(row))
      leaving.value = leaving.value.filter(other => other !== isRow)
      // It may have been done all the same, with its answer lost.
      isMoved = true
      if (page || state.value === 'waiting') startRenewal()
      return reply
    },
  })
}
