import { shallowRef } from 'vue'
import type { PageOf } from '@/common/usePagedList'
import type { Reply } from '@/common/request'
import { type Message, readMessage } from './frame'

export const pageSize = 20

type Load = (page: number) => Promise<Reply<PageOf<Record<string, unknown>>>>

/** Puts messages in the service's order, each once. */
function merge(known: Message[], more: Message[]) {
  const newest = known.at(-1)?.id ?? 0
  // New messages come one by one and belong at the end: no sorting is needed.
  if (more.every(({ id }, index) => id > (more[index - 1]?.id ?? newest))) return [...known, ...more]
  const all = new Map([...known, ...more].map(message => [message.id, message]))
  return [...all.values()].sort((a, b) => a.id - b.id)
}

/**
 * What was said in a room: stored pages and live messages in one list. The service numbers its pages from the
 * newest message, so each new one shifts them; a page is read for what it adds, however much of it is known.
 */
export function useHistory(load: Load) {
  const messages = shallowRef<Message[]>([])
  const state = shallowRef<'new' | 'waiting' | 'ready' | 'failed'>('new')
  const isWhole = shallowRef(false)
  /** No message up to this id is missing. */
  let complete = 0
  let runs = 0
  let lastRun = Promise.resolve(false)
  let isUpToDate = false

  const newest = () => messages.value.at(-1)?.id ?? 0
  const oldest = () => messages.value[0]?.id ?? Infinity
  const add = (more: Message[]) => (messages.value = merge(messages.value, more))

  async function read(page: number) {
    const reply = await load(page)
    if (!reply.ok) return
    const rows = Array.isArray(reply.data.list) ? reply.data.list : []
    return {
      rows: rows.flatMap(row => readMessage(row) ?? []).reverse(),
      isLast: rows.length < pageSize || page * pageSize >= (reply.data.total ?? Infinity),
    }
  }

  /** Reads pages until a message comes that was there before. */
  async function readNew(run: number) {
    const since = complete
    const found: Message[] = []
    for (let page = 1; ; page++) {
      const answer = await read(page)
      if (!answer) {
        if (!since) state.value = 'failed'
        return false
      }
      found.unshift(...answer.rows)
      if (!since) isWhole.value = answer.isLast
      if (answer.isLast || !since || answer.rows.some(({ id }) => id <= since)) break
    }
    add(found)
    state.value = 'ready'
    // If the connection was lost again meanwhile, there may be another gap, which the next run fills.
    isUpToDate = run === runs
    complete = isUpToDate ? newest() : (found.at(-1)?.id ?? since)
    return true
  }

  async function older() {
    // The first messages come by `catchUp`.
    if (!messages.value.length || state.value === 'waiting' || isWhole.value) return
    state.value = 'waiting'
    const known = oldest()
    for (let page = Math.floor(messages.value.length / pageSize) + 1; ; page++) {
      const answer = await read(page)
      if (!answer) return void (state.value = 'failed')
      add(answer.rows)
      isWhole.value = answer.isLast
      if (answer.isLast || oldest() < known) break
    }
    state.value = 'ready'
  }

  return {
    messages,
    state,
    isWhole,
    older,
    /** Reads what has been said since the connection was lost. Answers whether nothing is missing now. */
    catchUp() {
      const run = ++runs
      isUpToDate = false
      return (lastRun = lastRun.then(() => readNew(run)))
    },
    hear(message: Message) {
      add([message])
      if (isUpToDate) complete = message.id
    },
  }
}
