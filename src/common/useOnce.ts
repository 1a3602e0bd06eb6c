import { ref } from 'vue'

/** One run at a time: a call while `isBusy` does nothing. */
export function useOnce() {
  const isBusy = ref(false)

  async function once(run: () => Promise<unknown>) {
    if (isBusy.value) return
    isBusy.value = true
    try {
      await run()
    } finally {
      isBusy.value = false
    }
  }
  return { isBusy, once }
}
