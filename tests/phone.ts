import type { Locator, Page } from '@playwright/test'
import { decodeQR } from 'qr/decode.js'
import { seedPassword } from '../mall/areas/account/seed/people'

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

export const toEnd = (page: Page) =>
  page.getByRole('main').evaluate(main => main.scrollTo(0, main.scrollHeight))

/** Opens a route as a tapped link does: on top of the current page. */
export const openOnTop = (page: Page, route: string) =>
  page.evaluate(hash => void (location.hash = hash), route)

export async function signInByForm(page: Page, name: string, secret = seedPassword) {
  await page.getByPlaceholder(/请输入(店铺)?账号/).fill(name)
  await page.getByPlaceholder('请输入密码').fill(secret)
  await page.getByRole('checkbox', { name: '同意协议' }).check()
  await button(page, '登 录').click()
}

/** Waits for a short message. An expectation looks once a second, and by then the message may be gone. */
export const toSay = (page: Page, text: string) =>
  page.waitForFunction(said => document.querySelector('.feedback')?.textContent?.includes(said), text)

/** Moves a finger over the page, which a mouse can't stand in for. */
export async function drag(page: Page, [from, to]: { x: number; y: number }[]) {
  const phone = await page.context().newCDPSession(page)
  const half = { x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 }
  await phone.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [from] })
  for (const point of [half, to])
    await phone.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [point] })
  await phone.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

/** What the app remembers of who is signed in. */
export const sessionRecord = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem('orbmart') ?? '{}'))

/** The text of the QR code in a picture on the page. */
export async function readCode(picture: Locator) {
  const pixels = await picture.evaluate(async (image: HTMLImageElement) => {
    await image.decode()
    const [width, height] = [image.naturalWidth, image.naturalHeight].map(side => Math.floor(side / 2))
    const brush = new OffscreenCanvas(width, height).getContext('2d')!
    brush.drawImage(image, 0, 0, width, height)
    // One text crosses to the test far faster than millions of numbers.
    return { width, height, data: brush.getImageData(0, 0, width, height).data.join() }
  })
  return decodeQR({ ...pixels, data: Uint8Array.from(pixels.data.split(','), Number) })
}
