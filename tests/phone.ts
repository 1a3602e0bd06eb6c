import type { Page } from '@playwright/test'

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

export const toEnd = (page: Page) =>
  page.getByRole('main').evaluate(main => main.scrollTo(0, main.scrollHeight))

/** Opens a route as a tapped link does: on top of the current page. */
export const openOnTop = (page: Page, route: string) =>
  page.evaluate(hash => void (location.hash = hash), route)

/** What the app remembers of who is signed in. */
export const sessionRecord = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem('orbmart') ?? '{}'))
