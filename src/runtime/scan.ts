import { createApp } from 'vue'
import { openCodeReader } from './codeReader'
import { loadPart } from './lazyPart'

/** Looks for a QR code with the camera or in a picture; answers its text, or nothing when the user gives up. */
export async function scanCode(): Promise<string | undefined> {
  const parts = await loadPart(() => Promise.all([import('./Scanner.vue'), openCodeReader()]))
  if (!parts) return
  const [{ default: Scanner }, read] = parts
  const place = document.body.appendChild(document.createElement('div'))
  return new Promise(resolve => {
    const scanner = createApp(Scanner, {
      read,
      onDone(text?: string) {
        scanner.unmount()
        place.remove()
        resolve(text)
      },
    })
    scanner.mount(place)
  })
}
