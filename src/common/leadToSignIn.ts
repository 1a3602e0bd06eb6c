import type { Parameters } from '@/runtime/address'
import { hideToast } from '@/runtime/feedback'
import { back, open, type Page, redirect, stack, topPage } from '@/runtime/stack'
import { signedIn } from './session'

export const signInPage = '/pages/login/login'

/** Leaves this page for that one, which often lies right below: a second one would lead back to the first. */
export function turnToSignIn(query: Parameters = {}) {
  const below = stack.at(-2)
  const knows = ([name, value]: [string, unknown]) => below?.query[name] === value
  if (below?.path === signInPage && Object.entries(query).every(knows)) back()
  else redirect(signInPage, query)
}

/** The page from which the user is being led there. */
let leaving: Page | null = null

/**
 * Pages below a sign-in page that a lapsed session has opened, each with its token. Who comes back to them without
 * signing in would be sent there again by what they ask when they show, and never get out. A tap may lead there again.
 */
const left = new WeakMap<Page, string>()
function leave(page: Page, token: string) {
  left.set(page, token)
  page.frame?.addEventListener('click', () => left.delete(page), { once: true, capture: true })
}

/**
 * Opens the sign-in page after a moment to read why, unless the user has moved on.
 * One is enough, however many ask for it on a page.
 */
export function leadToSignIn(delay: number, query?: Parameters) {
  const from = topPage()
  if (leaving === from) return
  leaving = from
  const token = signedIn()?.utoken
  const isBack = token !== undefined && left.get(from) === token
  setTimeout(() => {
    if (leaving === from) leaving = null
    if (isBack || topPage() !== from || from?.path === signInPage) return
    hideToast()
    if (token) stack.forEach(page => leave(page, token))
    open(signInPage, query)
  }, delay)
}
