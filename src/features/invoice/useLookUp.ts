import { hideLoading, showLoading } from '@/runtime/feedback'
import { stayingHere } from '@/runtime/stack'

/**
 * Looks up what a tap on a row needs, and answers once at most: nothing to who has tapped another row meanwhile, since
 * they want that one, nor to who has moved on.
 */
export function useLookUp() {
  let wanted: { row: number } | undefined

  return async function lookUp<T>(row: number, ask: () => Promise<T>) {
    if (wanted?.row !== row) wanted = { row }
    const mine = wanted
    const isHere = stayingHere()
    showLoading()
    const found = await ask()
    if (mine !== wanted) return
    wanted = undefined
    hideLoading()
    return isHere() ? found : undefined
  }
}
