import { ref } from 'vue'
import { useDeed } from './deed'

/** One run at a time: a call while `isBusy` does nothing, and one after a run that got no answer goes on with it. */
export function useOnce() {
  const isBusy = ref(false)
  const carryOut = useDeed()

  async function once(run: () => Promise<unknown>) {
    if (isBusy.value) return
    isBusy.value = true
    try {
      await carryOut(run)
    } finally {
      isBusy.value = false
    }
  }
  return { isBusy, once }
}
