import type { Parameters } from '@/runtime/address'
import { hideToast } from '@/runtime/feedback'
import { open, topPage } from '@/runtime/stack'

export const signInPage = '/pages/login/login'
let onTheWay = false

/**
 * Opens the sign-in page after a moment to read why, unless the user has moved on.
 * One is enough, however many ask for it.
 */
export function leadToSignIn(delay: number, query?: Parameters) {
  if (onTheWay) return
  onTheWay = true
  const from = topPage()
  setTimeout(() => {
    onTheWay = false
    if (topPage() !== from || from?.path === signInPage) return
    hideToast()
    open(signInPage, query)
  }, delay)
}
