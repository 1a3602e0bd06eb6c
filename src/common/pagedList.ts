import { computed, reactive, shallowRef } from 'vue'
import type { Reply } from './request'

export interface Paging {
  page: number
  pageSize: number
}

export interface PageOf<T> {
  list?: T[] | null
  total?: number
}

export interface PagedListOptions<T> {
  load: (paging: Paging) => Promise<Reply<PageOf<T>>>
  pageSize?: number
  /** The list has no end: it asks on, whatever the total says. */
  endless?: boolean
}

/** A server that names no list, or no real one, has no rows. */
const listOf = <T>({ list }: PageOf<T>) => (Array.isArray(list) ? list : [])

/**
 * A list that grows page by page. `reload` starts it again, `next` asks for one page more, and `renew` asks
 * again for what is shown, so that the reader stays at their place.
 * The page number rises only when a page has arrived, so a failed one is asked again.
 */
export function usePagedList<T>({ load, pageSize = 10, endless = false }: PagedListOptions<T>) {
  const rows = shallowRef<T[]>([])
  const state = shallowRef<'new' | 'waiting' | 'ready' | 'ended' | 'failed'>('new')
  const total = shallowRef(0)
  let page = 0
  /** Marks the load under way; a reply with an older mark is dropped. */
  let run = 0
  let renewal: Promise<void> | undefined

  /** Takes over the rows of all pages up to `upTo`, of which `arrived` came last. */
  function show(all: T[], arrived: T[], upTo: number, known?: number) {
    page = upTo
    rows.value = all
    total.value = known ?? all.length
    const complete = known === undefined ? arrived.length < pageSize : !arrived.length || all.length >= known
    state.value = complete && !endless ? 'ended' : 'ready'
  }

  async function ask(wanted: number) {
    const mine = ++run
    state.value = 'waiting'
    const reply = await load({ page: wanted, pageSize })
    if (mine !== run) return
    if (!reply.ok) {
      state.value = 'failed'
      return
    }
    const arrived = listOf(reply.data)
    show(wanted === 1 ? arrived : [...rows.value, ...arrived], arrived, wanted, reply.data.total)
  }

  async function askAgain() {
    const mine = ++run
    const pages = Array.from({ length: page }, (_, index) => load({ page: index + 1, pageSize }))
    const replies = await Promise.all(pages)
    if (mine !== run) return
    // What is shown stays when not all of it could be renewed.
    const data = replies.flatMap(reply => (reply.ok ? reply.data : []))
    if (data.length < replies.length) return
    const lists = data.map(listOf)
    show(lists.flat(), lists.at(-1)!, lists.length, data.at(-1)!.total)
  }

  return reactive({
    rows,
    total,
    state,
    isEmpty: computed(() => ['ready', 'ended'].includes(state.value) && rows.value.length === 0),
    reload() {
      page = 0
      return ask(1)
    },
    /** Also the way to load a list for the first time; a load under way is enough. */
    renew() {
      if (state.value === 'waiting') return Promise.resolve()
      if (!page) return ask(1)
      return (renewal ??= askAgain().finally(() => (renewal = undefined)))
    },
    async next() {
      // A row that is gone has moved the others up: the next page begins after the renewed ones.
      if (renewal) await renewal
      if (state.value === 'ready' || state.value === 'failed') await ask(page + 1)
    },
    /** Empties the list and drops what is still under way. */
    clear() {
      run++
      page = 0
      rows.value = []
      state.value = 'new'
    },
  })
}
