import type { FastifyError, FastifyInstance } from 'fastify'

interface ReplyShape {
  success(data: unknown): object
  failure(message: string, data: object): object
}

export const apiReply: ReplyShape = {
  success: data => ({ code: 0, data, msg: '操作成功' }),
  failure: (msg, data) => ({ code: 7, data, msg }),
}

export const serviceReply: ReplyShape = {
  success: data => ({ ErrorCode: 0, ErrorMsg: '', Data: data }),
  failure: (message, data) => ({ ErrorCode: 7, ErrorMsg: message, Data: data }),
}

/** An answer that says no; its message is shown to the user. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly data: object = {},
  ) {
    super(message)
  }
}

/** The session is over: the client goes to sign-in when `data` holds `reload` and nothing else. */
export const expired = (message = 'Token is expired') => new Refusal(message, { reload: true })

/** Lets the routes of a service return plain data and throw refusals. Every answer has status 200. */
export function answerAs(app: FastifyInstance, shape: ReplyShape) {
  app.addHook('preSerialization', async (_request, _reply, data) => shape.success(data))
  app.setErrorHandler((error: FastifyError | Refusal, request, reply) => {
    const refused = error instanceof Refusal
    if (!refused) request.log.error(error)
    const body = shape.failure(refused ? error.message : '服务器开小差了', refused ? error.data : {})
    // Sent as text, since an object would pass through the success hook above.
    return reply.code(200).type('application/json; charset=utf-8').send(JSON.stringify(body))
  })
}
