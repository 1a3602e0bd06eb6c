import { getStorage, setStorage } from './session'

declare module './session' {
  interface SessionRecord {
    hislist: string[]
    hislist_good: string[]
    hislist_shop: string[]
    [context: `${string}-hislist`]: string[]
  }
}

/** Where the session record keeps the words searched in one context. */
export type HistoryField = 'hislist' | 'hislist_good' | 'hislist_shop' | `${string}-hislist`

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
