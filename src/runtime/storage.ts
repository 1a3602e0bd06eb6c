/**
 * Key-value storage that keeps JSON values across restarts. A read is a copy.
 * What the browser refuses to keep (storage full or switched off) lives on in memory until the app ends.
 */
const unsaved = new Map<string, string>()
let onRefused = () => {}

/** Is told once when the browser first refuses to keep a value. */
export function onStorageRefused(listener: () => void) {
  onRefused = listener
}

export function readStorage<T = unknown>(key: string): T | undefined {
  try {
    const text = unsaved.get(key) ?? localStorage.getItem(key)
    return text === null ? undefined : (JSON.parse(text) as T)
  } catch (error) {
    console.warn('unreadable storage key', key, error)
    return undefined
  }
}

/** Answers whether the value will be there after a restart. */
export function writeStorage(key: string, value: unknown) {
  const text = JSON.stringify(value)
  try {
    if (text === undefined) dropStorage(key)
    else localStorage.setItem(key, text)
    unsaved.delete(key)
    return true
  } catch {
    if (unsaved.size === 0) onRefused()
    unsaved.set(key, text)
    return false
  }
}

export function dropStorage(key: string) {
  unsaved.delete(key)
  try {
    localStorage.removeItem(key)
  } catch {
    // A browser without storage has nothing to remove.
  }
}
