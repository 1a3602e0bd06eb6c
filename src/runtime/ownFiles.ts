/** The service worker that keeps the app's own files on the phone. Browsers offer it to secure origins alone. */
const { serviceWorker } = navigator

export const keepOwnFiles = () => serviceWorker?.register('/sw.js', { type: 'module' })

/** The next start fetches them again. */
export const dropOwnFiles = async () => (await serviceWorker?.getRegistration())?.unregister()
