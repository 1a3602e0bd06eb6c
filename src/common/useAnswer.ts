import { reactive, ref, shallowRef } from 'vue'
import { timeout } from '@/runtime/http'
import { wait } from '@/runtime/wait'
import type { Reply } from './request'

/**
 * A record that may not exist, such as the coupon of an item. `value` is undefined both while the answer is missing and
 * when there is no record; `isKnown` tells the two apart. Before money or a right depends on it, call `settle`.
 * `read` takes the value out of the answer.
 */
export function useAnswer<T, Data>(ask: () => Promise<Reply<Data>>, read: (data: Data) => T) {
  const value = shallowRef<T>()
  const isKnown = ref(false)
  /** No answer came, and none is on its way: the user may ask again. */
  const isLost = ref(false)
  let running: Promise<void> | undefined

  /** Asks anew. The known value stays until the answer comes, and when the request fails. */
  function renew() {
    isLost.value = false
    const mine: Promise<void> = ask().then(reply => {
      // A newer request, or `clear`, has made this answer obsolete: who waits for it waits for the newer one.
      if (running !== mine) return running
      running = undefined
      if (!reply.ok) {
        isLost.value = reply.why === 'failed' && !isKnown.value
        return
      }
      value.value = read(reply.data)
      isKnown.value = true
    })
    return (running = mine)
  }

  async function settle() {
    if (!isKnown.value) await (running ?? renew())
    if (isLost.value) await (running ?? renew())
  }

  return reactive({
    value,
    isKnown,
    isLost,
    renew,
    /** Waits until the value is known: for the running request, and for another one when that gets no answer. */
    settle: () => Promise.race([settle(), wait(timeout)]),
    /** Forgets the answer, since the next request is about something else. */
    clear() {
      running = undefined
      value.value = undefined
      isKnown.value = false
      isLost.value = false
    },
  })
}
