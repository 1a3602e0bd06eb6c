import type { FastifyInstance, FastifyRequest } from 'fastify'

/** A request's parameters. Form and query values arrive as text, JSON values as they are. */
export type Input = Record<string, unknown>

/** The address's query and the body as one record: callers put parameters in either. */
export function inputOf(request: FastifyRequest): Input {
  return { ...(request.query as Input), ...(request.body as Input | undefined) }
}

export const text = (value: unknown) => (value === undefined || value === null ? '' : String(value).trim())
export const number = (value: unknown) => Number(text(value)) || 0
export const flag = (value: unknown) => ['true', '1'].includes(text(value))

/** Reads any body but an upload's: JSON text is JSON whatever its content type says, the rest is a form. */
export function readBodies(app: FastifyInstance) {
  app.removeAllContentTypeParsers()
  app.addContentTypeParser(
    '*',
    { parseAs: 'string' },
    async (_request: FastifyRequest, body: string | Buffer) => {
      const content = body.toString().trim()
      return content.startsWith('{') ? JSON.parse(content) : Object.fromEntries(new URLSearchParams(content))
    },
  )
}

/** The address under which the caller reached this server. */
export const originOf = (request: FastifyRequest) => `${request.protocol}://${request.host}`
