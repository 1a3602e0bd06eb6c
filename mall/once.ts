import type { FastifyInstance, FastifyRequest } from 'fastify'
import { inputOf, text } from './input'
import type { Mall } from './mall'

/** What somebody sends again under one key, since the answer was lost, is done once and answered alike. */
export function answerOnce(app: FastifyInstance, { sessions }: Mall) {
  const answers = new Map<string, unknown>()

  function nameOf(request: FastifyRequest) {
    const key = text(inputOf(request).request_key)
    const session = sessions.find(request)
    // A guest's key is as hard to guess as a token.
    if (!session && key.length < 32) return
    return key && [session?.userType, session?.id, request.routeOptions.url, key].join()
  }

  app.addHook('preHandler', async (request, reply) => {
    const name = nameOf(request)
    if (name && answers.has(name)) return reply.send(answers.get(name))
  })
  app.addHook('preSerialization', async (request, _reply, data) => {
    const name = nameOf(request)
    if (name && !answers.has(name)) answers.set(name, data)
    return data
  })
}
