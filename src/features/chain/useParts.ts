import { computed, shallowReactive } from 'vue'
import type { Reply } from '@/common/request'

/** Makes one save of several requests. When some fail, another try sends only those, and what has changed since. */
export function useParts() {
  /** What the server holds of each part. */
  const stored = new Map<string, string>()
  /** What could not be stored, by its key, as the user reads it. */
  const missing = shallowReactive(new Map<string, string>())

  /** Answers whether the part is stored. */
  async function store<C>(
    key: string,
    name: string,
    content: C,
    send: (content: C) => Promise<Reply<unknown>>,
  ) {
    const text = JSON.stringify(content)
    if (stored.get(key) === text) return true
    // It may hold either while no answer comes.
    stored.delete(key)
    const reply = await send(content)
    if (reply.ok) stored.set(key, text)
    else missing.set(key, reply.msg ? `${name}（${reply.msg}）` : name)
    return reply.ok
  }

  return {
    store,
    /** Runs a whole save; answers whether nothing is missing afterwards. */
    async save(run: () => Promise<unknown>) {
      missing.clear()
      await run()
      return !missing.size
    },
    missing: computed(() => [...missing.values()]),
  }
}

export type Parts = ReturnType<typeof useParts>
