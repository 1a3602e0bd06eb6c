import { createApp } from 'vue'
import type { CodeKind } from './codeReader'
import { loadPart } from './lazyPart'

/** Looks for a code with the camera or in a picture; answers its text, or nothing when the user gives up. */
export async function scanCode(kind: CodeKind): Promise<string | undefined> {
  const openReader = async () => (await import('./codeReader')).openCodeReader(kind)
  const parts = await loadPart(() => Promise.all([import('./Scanner.vue'), openReader()]))
  if (!parts) return
  const [{ default: Scanner }, read] = parts
  const place = document.body.appendChild(document.createElement('div'))
  return new Promise(resolve => {
    const scanner = createApp(Scanner, {
      read,
      code: kind === 'link' ? '二维码' : '条形码',
      onDone(text?: string) {
        scanner.unmount()
        place.remove()
        resolve(text)
      },
    })
    scanner.mount(place)
  })
}
