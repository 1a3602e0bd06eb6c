import type { Parameters } from '@/runtime/address'
import { hideToast } from '@/runtime/feedback'
import { open, type Page, stack, topPage } from '@/runtime/stack'
import { signedIn } from './session'

export const signInPage = '/pages/login/login'
let onTheWay = false

/**
 * Pages below a sign-in page that a lapsed session has opened, each with its token. Who comes back to them without
 * signing in would be sent there again by what they ask when they show, and never get out.
 */
const left = new WeakMap<Page, string>()

/**
 * Opens the sign-in page after a moment to read why, unless the user has moved on.
 * One is enough, however many ask for it.
 */
export function leadToSignIn(delay: number, query?: Parameters) {
  if (onTheWay) return
  onTheWay = true
  const from = topPage()
  const token = signedIn()?.utoken
  const isBack = token !== undefined && left.get(from) === token
  // What they tap next may lead there.
  if (isBack) left.delete(from)
  setTimeout(() => {
    onTheWay = false
    if (isBack || topPage() !== from || from?.path === signInPage) return
    hideToast()
    if (token) for (const page of stack) left.set(page, token)
    open(signInPage, query)
  }, delay)
}
