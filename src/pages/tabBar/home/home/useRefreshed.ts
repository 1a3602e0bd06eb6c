import { shallowRef } from 'vue'
import { onPullDownRefresh } from '@/runtime/page'

/**
 * The rows of a part of the page, asked for with it and at each refresh; undefined until the first answer.
 * A load that finds nothing, such as one without connection, leaves what already stands there.
 */
export function useRefreshed<T>(ask: () => Promise<T[]>) {
  const rows = shallowRef<T[]>()

  async function load() {
    const found = await ask()
    if (found.length || !rows.value) rows.value = found
  }
  load()
  onPullDownRefresh(load)
  return rows
}
