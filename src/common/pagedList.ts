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

/**
 * A list that grows page by page. `reload` starts it again, `next` asks for one page more.
 * The page number rises only when a page has arrived, so a failed one is asked again.
 */
export function usePagedList<T>({ load, pageSize = 10, endless = false }: PagedListOptions<T>) {
  const rows = shallowRef<T[]>([])
  const state = shallowRef<'new' | 'waiting' | 'ready' | 'ended' | 'failed'>('new')
  const total = shallowRef(0)
  let page = 0
  /** Marks the load under way; a reply with an older mark is dropped. */
  let run = 0

  async function ask(wanted: number) {
    const mine = ++run
    state.value = 'waiting'
    const reply = await load({ page: wanted, pageSize })
    if (mine !== run) return
    if (!reply.ok) {
      state.value = 'failed'
      return
    }
    const arrived = reply.data.list ?? []
    page = wanted
    rows.value = wanted === 1 ? arrived : [...rows.value, ...arrived]
    total.value = reply.data.total ?? rows.value.length
    const complete =
      reply.data.total === undefined
        ? arrived.length < pageSize
        : arrived.length === 0 || rows.value.length >= reply.data.total
    state.value = complete && !endless ? 'ended' : 'ready'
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
    async next() {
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
