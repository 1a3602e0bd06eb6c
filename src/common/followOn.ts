import { watch } from 'vue'
import type { usePagedList } from './pagedList'

type List = Pick<ReturnType<typeof usePagedList>, 'state' | 'reload' | 'clear'>

/** Two lists, one below the other: `second` begins when `isDue`, by default where the first has ended. */
export function useFollowOn(first: List, second: List, isDue = () => first.state === 'ended') {
  watch(isDue, due => due && second.reload())
  /** Starts again with other rows; those of before are gone at once. */
  return function start() {
    first.clear()
    second.clear()
    return first.reload()
  }
}
