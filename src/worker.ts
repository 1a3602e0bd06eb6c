/**
 * The service worker: it keeps the app's own files, and what the mall marks as lasting, on the phone. Whatever else
 * is asked for goes its way as if there were no worker.
 */
import { ExpirationPlugin } from 'workbox-expiration'
import { registerRoute } from 'workbox-routing'
import { CacheFirst, NetworkFirst } from 'workbox-strategies'

interface Life extends Event {
  waitUntil: (work: Promise<unknown>) => void
}
declare const self: {
  addEventListener: (event: 'install' | 'activate', listener: (event: Life) => void) => void
  clients: { claim: () => Promise<void> }
}
/** The addresses of all scripts and styles of this version; the build writes them here. */
declare const ownFiles: string[]
/** Those of the pictures that come with it, which are kept once they have been shown. */
declare const ownPictures: string[]

/** The names change with the content, so each start page finds its own version's, however long it stays open. */
const assets = new CacheFirst({ cacheName: 'app' })

/** The start page decides which version runs: the newest that can be had. */
const startPage = new NetworkFirst({
  cacheName: 'start',
  networkTimeoutSeconds: 3,
  // What it is started with, such as a sign-in code, is not kept.
  plugins: [{ cacheKeyWillBeUsed: async () => '/' }],
})

/** Only what is the same for everybody is "public"; a personal answer never is. A static server may say nothing. */
const isLasting = (answer: Response) =>
  ownPictures.includes(new URL(answer.url).pathname) ||
  /\bpublic\b.*\bmax-age=[1-9]/.test(answer.headers.get('cache-control') ?? '')

const pictures = new CacheFirst({
  cacheName: 'lasting',
  plugins: [
    { cacheWillUpdate: async ({ response }) => (response.ok && isLasting(response) ? response : null) },
    new ExpirationPlugin({ maxEntries: 300, maxAgeSeconds: 24 * 3600, purgeOnQuotaError: true }),
  ],
})

registerRoute(({ sameOrigin, url }) => sameOrigin && url.pathname.startsWith('/assets/'), assets)
registerRoute(({ request, url }) => request.mode === 'navigate' && url.pathname === '/', startPage)
registerRoute(({ sameOrigin, url }) => sameOrigin && url.pathname.startsWith('/pictures/'), pictures)

self.addEventListener('install', event => {
  async function fetchAll() {
    await startPage.handle({ event, request: new Request('/') })
    // One after the other, to leave the way free for what the user is waiting for.
    for (const file of ownFiles) await assets.handle({ event, request: new Request(file) })
  }
  event.waitUntil(fetchAll())
})

self.addEventListener('activate', event => {
  // No window of an older version is open now.
  async function forgetOlder() {
    const cache = await caches.open('app')
    const kept = await cache.keys()
    const older = kept.filter(({ url }) => !ownFiles.includes(new URL(url).pathname))
    await Promise.all(older.map(file => cache.delete(file)))
    await self.clients.claim()
  }
  event.waitUntil(forgetOlder())
})
