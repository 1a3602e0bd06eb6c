import type { Locator, Page } from '@playwright/test'
import { decodeQR } from 'qr/decode.js'

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

export const toEnd = (page: Page) =>
  page.getByRole('main').evaluate(main => main.scrollTo(0, main.scrollHeight))

/** Opens a route as a tapped link does: on top of the current page. */
export const openOnTop = (page: Page, route: string) =>
  page.evaluate(hash => void (location.hash = hash), route)

/** What the app remembers of who is signed in. */
export const sessionRecord = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem('orbmart') ?? '{}'))

/** The text of the QR code in a picture on the page. */
export async function readCode(picture: Locator) {
  const pixels = await picture.evaluate((image: HTMLImageElement) => {
    const [width, height] = [image.naturalWidth / 2, image.naturalHeight / 2]
    const brush = new OffscreenCanvas(width, height).getContext('2d')!
    brush.drawImage(image, 0, 0, width, height)
    // One text crosses to the test far faster than millions of numbers.
    return { width, height, data: brush.getImageData(0, 0, width, height).data.join() }
  })
  return decodeQR({ ...pixels, data: Uint8Array.from(pixels.data.split(','), Number) })
}
