import { dropOwnFiles } from './ownFiles'

/** What the app has put aside on this phone to load it no second time. Local storage is no part of it. */
async function stores() {
  // Browsers offer it to secure origins alone.
  if (!('caches' in globalThis)) return []
  return caches.keys()
}

/** In bytes. */
export async function cacheSize() {
  let size = 0
  for (const name of await stores()) {
    const store = await caches.open(name)
    for (const answer of await store.matchAll()) size += (await answer.blob()).size
  }
  return size
}

export async function clearCache() {
  await dropOwnFiles()
  for (const name of await stores()) await caches.delete(name)
}
