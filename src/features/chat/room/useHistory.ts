import { shallowRef } from 'vue'
import type { PageOf } from '@/common/usePagedList'
import type { Reply } from '@/common/request'
import { type Message, readMessage } from './frame'

export const pageSize = 20

type Load = (page: number) => Promise<Reply<PageOf<Record<string, unknown>>>>

/**
 * Puts a stretch of the chat, in which nothing is missing, into what is known: ids tell messages apart but not their
 * order, so it goes where the two overlap. One that has nothing in common with the rest goes to `place`.
 */
function insert(known: Message[], stretch: Message[], place: number) {
  const ids = new Set(stretch.map(({ id }) => id))
  const overlap = known.findIndex(({ id }) => ids.has(id))
  const start = overlap < 0 ? place : overlap
  return [...known.slice(0, start), ...stretch, ...known.slice(start).filter(({ id }) => !ids.has(id))]
}

/**
 * What was said in a room: stored pages and live messages in one list. The service numbers its pages from the
 * newest message, so each new one shifts them; a page is read for what it adds, however much of it is known.
 */
export function useHistory(load: Load) {
  const messages = shallowRef<Message[]>([])
  const state = shallowRef<'new' | 'waiting' | 'ready' | 'failed'>('new')
  const isWhole = shallowRef(false)
  /** The last messages, which came by themselves since the connection was lost: some before them may be missing. */
  const loose = new Set<string>()
  let runs = 0
  let lastRun = Promise.resolve(false)
  let isUpToDate = false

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
    const before = new Set(messages.value.map(({ id }) => id).filter(id => !loose.has(id)))
    let found: Message[] = []
    for (let page = 1; ; page++) {
      const answer = await read(page)
      if (!answer) {
        if (!before.size) state.value = 'failed'
        return false
      }
      found = insert(found, answer.rows, 0)
      if (!before.size) isWhole.value = answer.isLast
      if (answer.isLast || !before.size || answer.rows.some(({ id }) => before.has(id))) break
    }
    messages.value = insert(messages.value, found, messages.value.length - loose.size)
    state.value = 'ready'
    // If the connection was lost again meanwhile, there may be another gap, which the next run fills.
    isUpToDate = run === runs
    if (isUpToDate) loose.clear()
    else found.forEach(({ id }) => loose.delete(id))
    return true
  }

  async function older() {
    // The first messages come by `catchUp`.
    if (!messages.value.length || state.value === 'waiting' || isWhole.value) return
    state.value = 'waiting'
    const [oldest] = messages.value
    let found: Message[] = []
    for (let page = Math.floor(messages.value.length / pageSize) + 1; ; page++) {
      const answer = await read(page)
      if (!answer) return void (state.value = 'failed')
      found = insert(found, answer.rows, 0)
      isWhole.value = answer.isLast
      // New messages may have shifted the pages so far that they begin among those that are missing.
      if (answer.isLast || (found[0]?.id !== oldest.id && found[0]?.time <= oldest.time)) break
    }
    messages.value = insert(messages.value, found, 0)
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
      if (messages.value.some(({ id }) => id === message.id)) return
      messages.value = [...messages.value, message]
      if (!isUpToDate) loose.add(message.id)
    },
  }
}
