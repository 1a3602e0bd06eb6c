import { hideLoading, showLoading } from '@/runtime/feedback'
import { stayingHere } from '@/runtime/stack'

/**
 * Looks up what a tap on a row needs, and answers once at most: nothing to who has tapped another row meanwhile, since
 * they want that one, nor to who has moved on.
 */
export function useLookUp() {
  let wanted: { row: number } | undefined

  return async function lookUp<T>(row: number, ask: () => Promise<T | undefined>) {
    if (wanted?.row !== row) wanted = { row }
    const mine = wanted
    const isHere = stayingHere()
    showLoading()
    const found = await ask()
    if (mine !== wanted) return
    hideLoading()
    // What was lost on the way may still come for a second tap on the row.
    if (found === undefined) return
    wanted = undefined
    return isHere() ? found : undefined
  }
}
