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
  registration: { installing: unknown }
}
/** The addresses of all scripts and styles of this version; the build writes them here. */
declare const ownFiles: string[]
/** Those of the pictures that come with it, which are kept once they have been shown. */
declare const ownPictures: string[]

/** Many hosts answer the start page for a file that they lack. */
const isFile = ({ ok, headers }: Response) => ok && !headers.get('content-type')?.includes('html')

/** The names change with the content, so each start page finds its own version's, however long it stays open. */
const assets = new CacheFirst({
  cacheName: 'app',
  plugins: [
    {
      async fetchDidSucceed({ request, response }) {
        // The browser may have kept that page under the file's name.
        const file = isFile(response) ? response : await fetch(request, { cache: 'reload' })
        if (!isFile(file)) throw new Error(`The host has no ${request.url}`)
        return file
      },
      // An earlier worker did keep that page.
      cachedResponseWillBeUsed: async ({ cachedResponse: kept }) => (kept && isFile(kept) ? kept : null),
    },
  ],
})

const fetchAsset = (event: Life, path: string) => assets.handleAll({ event, request: new Request(path) })

/** The main script of the page that starts, until it is here as a whole: the page must not fetch it a second time. */
let arrival: { name: string; whole: Promise<unknown> } | undefined

/** The address of the script that a start page runs. It stands in the first lines, so nobody waits for the rest. */
async function mainScript(page: Response) {
  const lines = page.clone().body!.pipeThrough(new TextDecoderStream()).getReader()
  let text = ''
  for (;;) {
    const { done, value } = await lines.read()
    text += value
    const name = /\/assets\/[^'"]+\.js/.exec(text)?.[0]
    if (name || done) return name
  }
}

/** The start page decides which version runs: the newest that can be had, else the last that is here as a whole. */
const startPage = new NetworkFirst({
  cacheName: 'start',
  networkTimeoutSeconds: 3,
  plugins: [
    {
      // A host that says nothing of it lets the browser use an old page for days.
      requestWillFetch: async ({ request }) => new Request(request, { cache: 'no-cache' }),
      async fetchDidSucceed({ event, response }) {
        // A refusal, up to 403, may be a question to the user.
        if (response.status > 403) throw new Error(`The host answers ${response.status}`)
        const name = response.ok && (await mainScript(response))
        if (name) {
          const [script, kept] = fetchAsset(event, name)
          arrival = { name, whole: kept.catch(() => {}) }
          await script
        }
        return response
      },
      // It is kept by the installation alone, once all its files are here.
      cacheWillUpdate: async () => null,
      // What it is started with, such as a sign-in code, is not kept.
      cacheKeyWillBeUsed: async () => '/',
    },
  ],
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

registerRoute(
  ({ sameOrigin, url }) => sameOrigin && url.pathname.startsWith('/assets/'),
  async options => {
    if (arrival?.name === options.url.pathname) await arrival.whole
    return assets.handle(options)
  },
)
registerRoute(({ request, url }) => request.mode === 'navigate' && url.pathname === '/', startPage)
registerRoute(({ sameOrigin, url }) => sameOrigin && url.pathname.startsWith('/pictures/'), pictures)

self.addEventListener('install', event => {
  // Where anything is missing, this version is not installed: the browser tries again at a later start.
  async function keepVersion() {
    // One after the other, to leave the way free for what the user is waiting for.
    for (const file of ownFiles) await Promise.all(fetchAsset(event, file))
    const page = await fetch('/', { cache: 'no-cache' })
    // While the host changes over, this may be the page of another version.
    if (!ownFiles.includes((await mainScript(page)) ?? '')) throw new Error('The start page has other files')
    const cache = await caches.open('start')
    await cache.put('/', page)
  }
  event.waitUntil(keepVersion())
})

self.addEventListener('activate', event => {
  // No window of an older version is open now.
  async function forgetOlder() {
    const cache = await caches.open('app')
    const kept = await cache.keys()
    const older = kept.filter(({ url }) => !ownFiles.includes(new URL(url).pathname))
    // What a newer version has fetched by now is not older.
    if (!self.registration.installing) await Promise.all(older.map(file => cache.delete(file)))
    await self.clients.claim()
  }
  event.waitUntil(forgetOlder())
})
