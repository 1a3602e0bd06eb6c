import { shallowReactive } from 'vue'
import type { Reply } from './request'

/** Records by their id, such as names for a list. Each is requested once, or again when the request failed. */
export function useSummaries<T>(find: (id: number) => Promise<Reply<T | undefined>>) {
  const summaries = shallowReactive(new Map<number, T>())
  const asked = new Set<number>()
  const awaited = shallowReactive(new Set<number>())

  async function ask(id: number) {
    asked.add(id)
    awaited.add(id)
    const reply = await find(id)
    awaited.delete(id)
    if (reply.ok && reply.data) summaries.set(id, reply.data)
    else if (!reply.ok && reply.why !== 'refused') asked.delete(id)
  }

  return {
    summaries,
    /** Whether its answer is still on the way. */
    isAwaited: (id: number) => awaited.has(id),
    /** All of them may have changed: those that are asked for next are read once more. The known ones stay until then. */
    expire: () => asked.clear(),
    askFor(ids: Iterable<number>) {
      const unknown = [...new Set(ids)].filter(id => id > 0 && !asked.has(id))
      return Promise.all(unknown.map(ask))
    },
  }
}
