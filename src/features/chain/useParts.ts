import { computed, shallowReactive } from 'vue'
import type { Reply } from '@/common/request'

/** Makes one save of several requests. When some fail, another try sends only those, and what has changed since. */
export function useParts() {
  const stored = new Map<string, { wish: string; reply: Reply<unknown> }>()
  /** What was sent and got no answer, by its key. */
  const unanswered = new Map<string, string>()
  /** What could not be stored, by its key, as the user reads it. */
  const missing = shallowReactive(new Map<string, string>())

  async function store<C, T>(key: string, name: string, content: C, send: (content: C) => Promise<Reply<T>>) {
    const wish = JSON.stringify(content)
    const before = stored.get(key)
    if (before?.wish === wish) return before.reply as Reply<T>
    let reply = await send(content)
    // An answer that comes late may be about what was sent before.
    const earlier = unanswered.get(key)
    if (reply.ok && earlier !== undefined && earlier !== wish) reply = await send(content)
    if (reply.ok || reply.why === 'refused') unanswered.delete(key)
    else unanswered.set(key, wish)
    if (reply.ok) stored.set(key, { wish, reply })
    else missing.set(key, reply.msg ? `${name}（${reply.msg}）` : name)
    return reply
  }

  return {
    store,
    /** Forgets that a part was stored, after it has been undone on the server. */
    forget: (key: string) => stored.delete(key),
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
