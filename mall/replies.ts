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

/** What is the caller's own fault, such as a body that is too large, is refused; all else is a fault of the mall. */
export function refusalFrom(error: FastifyError | Refusal) {
  if (error instanceof Refusal) return error
  if (error.statusCode === 413) return new Refusal('请求内容过大')
  if (error.statusCode && error.statusCode < 500) return new Refusal('请求格式不正确')
}

/** Lets the routes of a service return plain data and throw refusals. Every answer has status 200. */
export function answerAs(app: FastifyInstance, shape: ReplyShape) {
  app.addHook('preSerialization', async (_request, _reply, data) => shape.success(data))
  app.setErrorHandler((error: FastifyError | Refusal, request, reply) => {
    const refusal = refusalFrom(error)
    if (!refusal) request.log.error(error)
    const body = shape.failure(refusal?.message ?? '服务器开小差了', refusal?.data ?? {})
    // Sent as text, since an object would pass through the success hook above.
    return reply.code(200).type('application/json; charset=utf-8').send(JSON.stringify(body))
  })
}
