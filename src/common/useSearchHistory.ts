import { reactive, ref, watch } from 'vue'
import { getStorage, removeStorage, setStorage } from './session'

declare module './session' {
  interface SessionRecord {
    hislist: string[]
    hislist_good: string[]
    hislist_shop: string[]
    [context: `${string}-hislist`]: string[]
  }
}

/** Where the session record keeps the words searched in one context. */
type HistoryField = 'hislist' | 'hislist_good' | 'hislist_shop' | `${string}-hislist`

const limit = 10

/** The words searched before, newest first. */
export function searchHistory(field: HistoryField): string[] {
  return getStorage(field) ?? []
}

/** Puts a word first. A full history loses its oldest word even when the new one was in it already. */
export function rememberSearch(field: HistoryField, word: string) {
  const others = searchHistory(field)
    .slice(0, limit - 1)
    .filter(other => other !== word)
  setStorage({ [field]: [word, ...others] })
}

/** The history that a search screen shows; `read` takes in what other screens have added. */
export function useSearchHistory(field: () => HistoryField) {
  const words = ref<string[]>([])
  const read = () => void (words.value = searchHistory(field()))
  watch(field, read, { immediate: true })

  return reactive({
    words,
    read,
    remember(word: string) {
      rememberSearch(field(), word)
      read()
    },
    clear() {
      removeStorage(field())
      read()
    },
  })
}
