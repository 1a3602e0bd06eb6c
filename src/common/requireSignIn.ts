import { leadToSignIn } from './leadToSignIn'
import { signedIn } from './session'
import type { Parameters } from '@/runtime/address'
import { toast } from '@/runtime/feedback'

interface SignInPrompt {
  text?: string
  /** Milliseconds to read the text before the sign-in page opens. */
  delay?: number
  /** What the sign-in page should lead on to. */
  query?: Parameters
}

/** Whether somebody is signed in; a guest is told so and led to the sign-in page. */
export function requireSignIn({ text = '请先登录', delay = 1000, query }: SignInPrompt = {}) {
  if (signedIn()) return true
  toast(text, { duration: delay })
  leadToSignIn(delay, query)
  return false
}
