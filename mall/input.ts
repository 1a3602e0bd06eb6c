import type { FastifyInstance, FastifyRequest } from 'fastify'
import { Refusal } from './replies'

/** A request's parameters. Form and query values arrive as text, JSON values as they are. */
export type Input = Record<string, unknown>

/** The address's query and the body as one record: callers put parameters in either. */
export function inputOf(request: FastifyRequest): Input {
  return { ...(request.query as Input), ...(request.body as Input | undefined) }
}

/** A list reads as its items with commas between, as callers send ids; a record is no text. */
export function text(value: unknown): string {
  if (value === undefined || value === null) return ''
  const items = Array.isArray(value) ? value : [value]
  if (items.some(item => typeof item === 'object' && item !== null)) throw new Refusal('参数格式不正确')
  return items.join(',').trim()
}

export function number(value: unknown) {
  const read = Number(text(value))
  return Number.isFinite(read) ? read : 0
}

export const flag = (value: unknown) => ['true', '1'].includes(text(value))

type Reader<T> = (value: unknown) => T
export type Shape<T> = { [K in keyof T]: Reader<T[K]> }

/** Callers don't always spell a name in the record's own case. */
function valueOf(input: Input, name: string) {
  const isName = (key: string) => key.toLowerCase() === name.toLowerCase()
  const key = Object.hasOwn(input, name) ? name : Object.keys(input).find(isName)
  return key === undefined ? undefined : input[key]
}

/** The fields of a record to come, each with its type; an absent one is empty, 0 or false. */
export function allFields<T extends object>(input: Input, shape: Shape<T>): T {
  const read = (name: string, as: Reader<unknown>) => {
    const value = valueOf(input, name)
    // Elsewhere a number that can't be read finds nothing; here it would be kept as 0.
    if (as === number && !Number.isFinite(Number(text(value)))) throw new Refusal(`${name} 应为数字`)
    return as(value)
  }
  const readers = Object.entries(shape) as [string, Reader<unknown>][]
  return Object.fromEntries(readers.map(([name, as]) => [name, read(name, as)])) as T
}

/** The fields that a request gives, each with its type; absent ones stay absent, so that an update keeps them. */
export function fields<T extends object>(input: Input, shape: Shape<T>): Partial<T> {
  const given = Object.entries(shape).filter(([name]) => (valueOf(input, name) ?? null) !== null)
  return allFields(input, Object.fromEntries(given) as Shape<Partial<T>>)
}

/** JSON text is JSON whatever its content type says; the rest is a form. */
function readBody(content: string): Input {
  if (!/^[{[]/.test(content)) return Object.fromEntries(new URLSearchParams(content))
  let body: unknown
  try {
    body = JSON.parse(content, (name, value) => (name === '__proto__' ? undefined : value))
  } catch {
    throw new Refusal('请求内容不是完整的 JSON')
  }
  if (Array.isArray(body)) throw new Refusal('请求内容应为一条记录')
  return body as Input
}

/** Reads any body but an upload's. */
export function readBodies(app: FastifyInstance) {
  app.removeAllContentTypeParsers()
  app.addContentTypeParser(
    '*',
    { parseAs: 'string' },
    async (_request: FastifyRequest, body: string | Buffer) => readBody(body.toString().trim()),
  )
}

/** The address under which the caller reached this server. */
export const originOf = (request: FastifyRequest) => `${request.protocol}://${request.host}`
