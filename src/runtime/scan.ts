import { createApp } from 'vue'

/** Looks for a QR code with the camera or in a picture; answers its text, or nothing when the user gives up. */
export async function scanCode(): Promise<string | undefined> {
  const { default: Scanner } = await import('./Scanner.vue')
  const place = document.body.appendChild(document.createElement('div'))
  return new Promise(resolve => {
    const scanner = createApp(Scanner, {
      onDone(text?: string) {
        scanner.unmount()
        place.remove()
        resolve(text)
      },
    })
    scanner.mount(place)
  })
}
