import type { FastifyInstance, FastifyRequest } from 'fastify'
import { inputOf, text } from './input'
import type { Mall } from './mall'

interface Answer {
  data: unknown
  /** A repeated sign-in gets its session cookie again. */
  cookie?: string
}

/** Tells the client, in every response, below which paths it may retry a write. */
export function announceKeys(app: FastifyInstance, paths: string[]) {
  app.addHook('onRequest', async (_request, reply) => void reply.header('x-request-key-paths', paths.join()))
}

/** Applies a request once for each idempotency key (`request_key`); a repeat gets the stored answer. */
export function honourKeys(app: FastifyInstance, { sessions }: Mall) {
  /** Only successes are stored: what was refused may be allowed by now. */
  const answers = new Map<string, Promise<Answer | undefined>>()
  const pending = new WeakMap<FastifyRequest, (answer?: Answer) => void>()

  /** A key counts for one user and one endpoint. */
  function scopedKey(request: FastifyRequest) {
    const key = text(inputOf(request).request_key)
    const session = sessions.find(request)
    // A guest's key must be as hard to guess as a token.
    if (!session && key.length < 32) return
    return key && [session?.userType, session?.id, request.routeOptions.url, key].join()
  }

  app.addHook('preHandler', async (request, reply) => {
    const key = scopedKey(request)
    if (!key) return
    // A repeat may arrive while the first request is still being handled.
    const stored = await answers.get(key)
    if (!stored) {
      answers.set(key, new Promise(resolve => pending.set(request, resolve)))
      return
    }
    if (stored.cookie) reply.header('set-cookie', stored.cookie)
    return reply.send(stored.data)
  })
  app.addHook('preSerialization', async (request, reply, data) => {
    pending.get(request)?.({ data, cookie: reply.getHeader('set-cookie') as string | undefined })
    return data
  })
  // A refusal skips the hook above. After a success the promise is resolved already, and this does nothing.
  app.addHook('onSend', async request => pending.get(request)?.())
}
