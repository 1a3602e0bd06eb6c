import { dialog } from './feedback'
import { request } from './http'
import { randomText } from './random'

/**
 * Opens the page on which an outside party asks the user for consent, and answers the code it hands out.
 * There is none when the user refuses or closes the page, or when the answer belongs to another question.
 */
export function askForCode(pageFor: (returnAddress: string, state: string) => string) {
  // Sent with the question, it must come back with the answer.
  const state = randomText()
  // A second question takes the place of the first.
  const view = window.open(pageFor(`${location.origin}/authorised.html`, state), 'consent')

  return new Promise<string | undefined>(resolve => {
    const watch = setInterval(() => {
      if (view && !view.closed) return
      clearInterval(watch)
      // The page closes itself right after its answer, which may still be on its way.
      setTimeout(finish, 500)
    }, 500)

    function finish(code?: string | null) {
      clearInterval(watch)
      removeEventListener('message', hear)
      resolve(code ?? undefined)
    }
    function hear({ origin, source, data }: MessageEvent) {
      if (source !== view || origin !== location.origin) return
      const answer = new URLSearchParams(String(data))
      finish(answer.get('state') === state ? answer.get('code') : undefined)
    }
    addEventListener('message', hear)
  })
}

/** This phone's number as its carrier knows it, and the proof that this phone is asking. */
export interface OwnNumber {
  access_token: string
  openid: string
  /** Without its middle digits. */
  mobile: string
}

/** Fails where the carrier can't tell the number, or not soon: its user can sign in by other means. */
export async function findOwnNumber(service: string) {
  const { status, data } = await request({ url: service, patience: 8000 })
  if (status !== 200) throw new Error('运营商服务不可用')
  return data as OwnNumber
}

/** Asks the user to go on with the number; fails when they refuse. */
export async function confirmOwnNumber({ mobile }: OwnNumber, confirmText: string) {
  const agreed = await dialog({ title: mobile, message: '认证服务由运营商提供', confirmText })
  if (!agreed) throw new Error('用户取消了授权')
}
