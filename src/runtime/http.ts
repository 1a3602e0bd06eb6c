/** One time-out for requests, sockets, uploads and downloads. */
export const timeout = 60_000

export interface HttpRequest {
  url: string
  method?: string
  headers?: Record<string, string>
  /** GET: query parameters. Else the body: text goes unchanged, an object as the content type says. */
  data?: object | string
  /** Milliseconds to wait for the answer. */
  patience?: number
}

export interface HttpAnswer {
  status: number
  headers: Headers
  /** The answer read as JSON, or its text when it is none. */
  data: unknown
}

const formType = 'application/x-www-form-urlencoded'

function formText(data: object) {
  const form = new URLSearchParams()
  for (const [name, value] of Object.entries(data)) {
    if (value !== undefined && value !== null) form.append(name, String(value))
  }
  return form.toString()
}

/** An address with parameters, also one that has some already. */
export function addressWith(url: string, data: HttpRequest['data']) {
  const query = typeof data === 'object' ? formText(data) : (data ?? '')
  return query ? url + (url.includes('?') ? '&' : '?') + query : url
}

function json(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

declare global {
  /** What index.html has asked for before this script came, by whole address: each answer is for one request. */
  var early: Map<string, Promise<{ status: number; headers: Headers; text: string }>> | undefined
}

async function ask(url: string, options: RequestInit, patience: number) {
  const sent = options.method === 'GET' ? globalThis.early?.get(url) : undefined
  if (sent) {
    globalThis.early!.delete(url)
    return sent
  }
  const answer = await fetch(url, { ...options, signal: AbortSignal.timeout(patience) })
  return { status: answer.status, headers: answer.headers, text: await answer.text() }
}

/** Any HTTP status is an answer; only a transport failure or the time-out rejects. */
export async function request({
  url,
  method = 'GET',
  headers = {},
  data,
  patience = timeout,
}: HttpRequest): Promise<HttpAnswer> {
  const sent = new Headers(headers)
  let body: string | FormData | undefined
  if (method === 'GET') url = addressWith(url, data)
  else if (typeof data === 'string' || data instanceof FormData) body = data
  else if (data && sent.get('content-type')?.startsWith(formType)) body = formText(data)
  else if (data) {
    body = JSON.stringify(data)
    if (!sent.has('content-type')) sent.set('content-type', 'application/json')
  }
  const { text, ...answer } = await ask(url, { method, headers: sent, body }, patience)
  return { ...answer, data: json(text) }
}

/** Whether anything answers at an address, also one of another origin; what it says stays unread. */
export const answers = (url: string) =>
  fetch(url, { mode: 'no-cors', signal: AbortSignal.timeout(timeout) }).then(
    () => true,
    () => false,
  )

export interface Upload {
  url: string
  /** Sent in their order, before the file. */
  fields?: Record<string, string>
  file: Blob
  fileField?: string
  name?: string
}

export async function upload({ url, fields = {}, file, fileField = 'file', name }: Upload) {
  const form = new FormData()
  for (const [field, value] of Object.entries(fields)) form.append(field, value)
  form.append(fileField, file, name ?? (file instanceof File ? file.name : 'file'))
  const answer = await fetch(url, { method: 'POST', body: form, signal: AbortSignal.timeout(timeout) })
  return { statusCode: answer.status, data: await answer.text() }
}
