import { computed, reactive } from 'vue'
import { usePagedList } from './pagedList'
import type { Reply } from './request'

/** One record that a page is about; `ListState` shows its state until it is there. */
export function useRecord<T>(load: () => Promise<Reply<T>>) {
  const list = usePagedList<T>({
    load: async () => {
      const reply = await load()
      return reply.ok ? { ok: true, data: { list: [reply.data], total: 1 } } : reply
    },
  })
  return reactive({ list, value: computed(() => list.rows[0] as T | undefined), renew: list.renew })
}
