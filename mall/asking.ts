/*
 * Opens a mall with its server in memory and gives tests functions that ask it over injected
 * requests, without a port. `as` signs somebody in through `ask` and returns a function that sends
 * the token and id with each later request.
 */
import { openMall } from './open'
import { createMall } from './server'

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE'

const signInPaths = {
  buyer: '/shopuser/loginForUsernameOrMobile',
  supplier: '/shopuser/loginForUsernameOrMobile',
  owner: '/user/shopLogin',
  staff: '/shop_assistant/login',
}

/** A mall for a unit test, its own clock, and people who ask it. */
export function testMall() {
  // The clock reads `ahead` at each call, so a test moves time by adding milliseconds to it.
  const time = { ahead: 0 }
  const mall = openMall({ now: () => Date.now() + time.ahead })
  const app = createMall({ mall })

  async function ask(method: Method, url: string, payload?: object, headers = {}) {
    const query = method === 'GET' ? `?${new URLSearchParams(payload as Record<string, string>)}` : ''
    const body = method === 'GET' ? undefined : payload
    return (await app.inject({ method, url: url + query, payload: body, headers })).json()
  }

  /** Signs in as "buyer01" and the like; the answer asks in that name. */
  async function as(username: string) {
    // Without its digits the name picks the path: "buyer01" becomes "buyer".
    const path = signInPaths[username.replace(/\d+$/, '') as keyof typeof signInPaths]
    const { data } = await ask('POST', `/api${path}`, { username, password: 'orange123' })
    // Buyers come back as `reshopuser`, the others as `user`.
    const id: number = (data.reshopuser ?? data.user).ID
    const headers = { 'x-token': data.token, 'x-user-id': String(id) }
    return Object.assign(
      (method: Method, url: string, payload?: object) => ask(method, url, payload, headers),
      { id },
    )
  }
  return { ...mall, time, ask, as, inject: app.inject.bind(app), close: () => app.close() }
}

export type Person = Awaited<ReturnType<ReturnType<typeof testMall>['as']>>
