import type { Page, Route } from '@playwright/test'

/** An endpoint is the end of its path, such as "/shop_goods/findShop_goods". */
const at = (endpoint: string) => (url: URL) => url.pathname.endsWith(endpoint)

/** On a slow machine a test may end while one of its requests is under way: that is no failure. */
const untilTheEnd = (handle: (route: Route) => Promise<void>) => (route: Route) =>
  handle(route).catch(() => {})

/** The next requests do not reach the mall. */
export const loseRequest = (page: Page, endpoint: string, times = 1) =>
  page.route(at(endpoint), route => route.abort(), { times })

/** The mall does what the next requests ask, but its answers do not reach the phone. */
export const loseAnswer = (page: Page, endpoint: string, times = 1) =>
  page.route(
    at(endpoint),
    untilTheEnd(async route => {
      await route.fetch()
      await route.abort()
    }),
    { times },
  )

/** The next requests are refused; the phone reads this shape from every service. */
export const refuse = (page: Page, endpoint: string, msg: string, times = 1) =>
  page.route(at(endpoint), route => route.fulfill({ json: { code: 7, msg, data: {} } }), { times })

/** The mall answers with this, and with nothing else. */
export const answer = (page: Page, endpoint: string, data: object) =>
  page.route(at(endpoint), route => route.fulfill({ json: { code: 0, msg: '', data } }))

const delay = (comesLate: 'answer' | 'request') => async (page: Page, endpoint: string) => {
  let arrive = () => {}
  const released = new Promise<void>(resolve => (arrive = resolve))
  let isNext = true
  // Not `times`: the browser lets go of all that is held once the last such route has been used.
  await page.route(
    at(endpoint),
    untilTheEnd(async route => {
      if (!isNext) return route.fallback()
      isNext = false
      if (comesLate === 'request') await released
      const response = await route.fetch()
      await released
      await route.fulfill({ response })
    }),
  )
  return arrive
}

/**
 * The next answer is late: it comes when the test calls what this returns, so that no test waits for real.
 * What the page does by its own clock meanwhile is seen with `page.clock`.
 */
export const delayAnswer = delay('answer')

/** The same, but the mall does not even hear of it until then. */
export const delayRequest = delay('request')

/** The next request to an endpoint, as the phone sends it. */
export const nextRequest = (page: Page, endpoint: string) =>
  page.waitForRequest(request => at(endpoint)(new URL(request.url())))

/** The mall hears no idempotency key, and the phone no announcement of them. Call it before the page is opened. */
export const knowNoKeys = (page: Page) =>
  page.addInitScript(() => {
    const send = fetch
    globalThis.fetch = async (address, options) => {
      const url = String(address).replace(/(?<=[?&])request_key=\w+&?/, '')
      const answer = await send(url, options)
      return new Response(answer.body, { status: answer.status })
    }
  })
