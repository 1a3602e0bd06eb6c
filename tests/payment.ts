import type { Page } from '@playwright/test'
import { button } from './phone'

/** Taps the button that leads to the payment application, and answers that. */
export async function goPay(page: Page, name = '立即支付') {
  const application = page.waitForEvent('popup')
  await button(page, name).click()
  return application
}

/** Taps a button there, after which the application closes itself: sooner than a plain click would return. */
export async function decide(application: Page, name: string | RegExp) {
  const closed = application.waitForEvent('close')
  await application
    .getByRole('button', { name })
    .evaluate((choice: HTMLElement) => void setTimeout(() => choice.click()))
  await closed
}
