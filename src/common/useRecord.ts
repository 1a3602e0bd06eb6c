import { computed, reactive } from 'vue'
import { usePagedList } from './usePagedList'
import type { Reply } from './request'

/** One record that a page is about; `ListState` shows its state until it is there, and says when there is none. */
export function useRecord<T>(load: () => Promise<Reply<T | undefined>>) {
  const list = usePagedList<T>({
    load: async () => {
      const reply = await load()
      if (!reply.ok) return reply
      const rows = reply.data === undefined ? [] : [reply.data]
      return { ok: true, data: { list: rows, total: rows.length } }
    },
  })
  return reactive({
    list,
    value: computed(() => list.rows[0] as T | undefined),
    renew: list.renew,
    /**
     * Reads anew after the user has sent something. If it was stored, the record is gone until then, so that the same is
     * not offered again, not even when the reading is lost.
     */
    follow: (isStored: boolean) => (isStored ? list.start() : list.renew()),
  })
}
