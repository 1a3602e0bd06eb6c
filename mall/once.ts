import type { FastifyInstance, FastifyRequest } from 'fastify'
import { inputOf, text } from './input'
import type { Mall } from './mall'

interface Answer {
  data: unknown
  /** Who was let in gets the session once more. */
  cookie?: string
}

/** What somebody sends again under one key, since the answer was lost, is done once and answered alike. */
export function answerOnce(app: FastifyInstance, { sessions }: Mall) {
  /** Nothing stands for what was refused: that may be allowed by now. */
  const answers = new Map<string, Promise<Answer | undefined>>()
  const asked = new WeakMap<FastifyRequest, (answer?: Answer) => void>()

  function nameOf(request: FastifyRequest) {
    const key = text(inputOf(request).request_key)
    const session = sessions.find(request)
    // A guest's key is as hard to guess as a token.
    if (!session && key.length < 32) return
    return key && [session?.userType, session?.id, request.routeOptions.url, key].join()
  }

  app.addHook('preHandler', async (request, reply) => {
    const name = nameOf(request)
    if (!name) return
    // It may come again while the first is still being done.
    const before = await answers.get(name)
    if (!before) {
      answers.set(name, new Promise(resolve => asked.set(request, resolve)))
      return
    }
    if (before.cookie) reply.header('set-cookie', before.cookie)
    return reply.send(before.data)
  })
  app.addHook('preSerialization', async (request, reply, data) => {
    asked.get(request)?.({ data, cookie: reply.getHeader('set-cookie') as string | undefined })
    return data
  })
  // A refusal comes here alone, an answer for the second time.
  app.addHook('onSend', async request => asked.get(request)?.())
}
