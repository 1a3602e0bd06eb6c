import { watch } from 'vue'
import { onShow } from '@/runtime/page'
import type { usePagedList } from './usePagedList'

type List = Pick<ReturnType<typeof usePagedList>, 'state' | 'start' | 'reload' | 'renew' | 'clear'>

/**
 * Two lists, one below the other: `second` begins when `isDue`, by default where the first has ended.
 * Coming back to the page renews what they show.
 */
export function useFollowOn(first: List, second: List, isDue = () => first.state === 'ended') {
  watch(isDue, due => due && second.reload())
  onShow(() => {
    // One that has not begun waits for its turn.
    for (const list of [first, second]) if (list.state !== 'new') list.renew()
  })
  /** Starts again with other rows; those of before are gone at once. */
  return function start() {
    second.clear()
    return first.start()
  }
}
