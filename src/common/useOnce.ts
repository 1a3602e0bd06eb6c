import { ref } from 'vue'
import { useAction } from './idempotency'

/**
 * Runs what a button does, one run at a time: a call while `isBusy` does nothing, and a call after a run that failed
 * halfway resumes it. With `resumes: false` each tap is a new action, for a button whose earlier answer would be stale.
 */
export function useOnce({ resumes = true } = {}) {
  const isBusy = ref(false)
  const action = useAction()

  async function once(work: () => Promise<unknown>) {
    if (isBusy.value) return
    isBusy.value = true
    try {
      await (resumes ? action : useAction())(work)
    } finally {
      isBusy.value = false
    }
  }
  return { isBusy, once }
}
