import { dialog } from './feedback'
import { reload } from './stack'

/** Milliseconds to wait for the host. */
const patience = 5000

/** Whether the host serves another version of the app by now, and may no longer have the files of this one. */
export async function isOutdated() {
  const running = document.querySelector('script[type=module]')?.getAttribute('src') ?? ''
  try {
    const start = await fetch('/', { cache: 'no-cache', signal: AbortSignal.timeout(patience) })
    const text = start.ok ? await start.text() : ''
    // A network that wants a sign-in first answers with a page of its own.
    return text.includes('/assets/index-') && !text.includes(running)
  } catch {
    return false
  }
}

/** Starts the new version at the page on top, if the user agrees: what they have typed so far will be gone. */
export async function offerNewVersion() {
  const message = '更新后即可继续，未提交的内容不会保留。'
  if (await dialog({ title: '发现新版本', message, confirmText: '立即更新', cancelText: '稍后' })) reload()
}
