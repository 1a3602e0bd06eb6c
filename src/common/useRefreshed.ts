import { computed, reactive, shallowRef } from 'vue'
import { onPullDownRefresh, onShow } from '@/runtime/page'

/**
 * The rows of a part of the page, asked for whenever the page comes to the front and at each refresh.
 * `ask` answers nothing when it could not learn them: what already stands there stays then.
 */
export function useRefreshed<T>(ask: () => Promise<T[] | undefined>) {
  const rows = shallowRef<T[]>()
  const asked = shallowRef(false)

  let run = 0
  /** The request that brought the rows. */
  let known = 0

  async function load() {
    const mine = ++run
    const found = await ask()
    // A later request knows better, once it has brought something.
    if (found && mine > known) {
      rows.value = found
      known = mine
    }
    if (mine === run) asked.value = true
  }
  onShow(load)
  onPullDownRefresh(load)

  return reactive({ rows, failed: computed(() => asked.value && !rows.value) })
}
