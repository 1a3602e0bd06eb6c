import { hideLoading, showLoading, toast } from '@/runtime/feedback'
import { addressWith, type HttpRequest, request } from '@/runtime/http'
import { randomText } from '@/runtime/random'
import { wait } from '@/runtime/wait'
import { settings } from '@/store/settings'
import { leadToSignIn } from './leadToSignIn'
import { getStorage } from './session'

export type Reply<T> =
  | { ok: true; data: T }
  /** `expired`: the session has ended, so that asking again is no use. `apiaxios` leads to the sign-in page then. */
  | { ok: false; why: 'refused' | 'failed' | 'expired'; msg: string; /** Of a refusal. */ code?: number }

export interface RequestOptions {
  url: string
  method?: string
  /** An object is form-encoded on POST and JSON on PUT and DELETE; a text and a form with files go unchanged. */
  data?: HttpRequest['data']
  header?: Record<string, string>
  /**
   * It makes something new: when the answer is lost and the same is sent again, it is still made once. What may be
   * changed before it is sent again has a name here, and the answer may then be about its older form.
   */
  isNew?: boolean | string
  /** Sent a second time when the first request fails: for answers on which money or a right depends. */
  again?: boolean
  /** Shows the indicator, with this text: for what the user has set off and must wait for. */
  loading?: true | string
  /** Says nothing when it goes wrong: the caller does. */
  hideToast?: boolean
  /** Shown when it is done. */
  done?: string
  /** Shown when the server refuses, in place of its own text or made from it. */
  refused?: string | ((msg: string) => string)
  /** Shown when no usable answer came. */
  failed?: string
}

/** A refusal in the page's words, with the server's reason behind them. */
export const withReason = (text: string) => (msg: string) => (msg ? `${text}(${msg})` : text)

interface Answer {
  /** Absent in an answer that speaks neither of the two shapes: a failure like any other code but 0. */
  code?: number
  msg: string
  data: unknown
}

/** Drops fields that are null, so that callers meet only values and missing fields. */
function withoutNulls(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutNulls)
  if (typeof value !== 'object' || value === null) return value
  const given = Object.entries(value).filter(([, field]) => field !== null)
  return Object.fromEntries(given.map(([name, field]) => [name, withoutNulls(field)]))
}

/**
 * Where a server has nothing to list it may send a text, and null for a row that is gone. Null in the place of a
 * whole record says that there is none.
 */
function readData(data: unknown) {
  if (typeof data !== 'object' || data === null || Array.isArray(data) || 'ID' in data)
    return withoutNulls(data)
  const parts = Object.entries(data).map(([name, part]) => {
    if (name === 'list' && part === '') return [name, undefined]
    const rows = name === 'list' && Array.isArray(part) ? part.filter(row => row !== null) : part
    return [name, withoutNulls(rows)]
  })
  return Object.fromEntries(parts)
}

/** The main server answers {code, msg, data}, the services {ErrorCode, ErrorMsg, Data}. */
function readAnswer(body: unknown): Answer {
  if (typeof body !== 'object' || body === null) throw new Error('The answer is no record')
  const { code, ErrorCode, msg, ErrorMsg, data, Data } = body as Record<string, unknown>
  return {
    code: (code ?? ErrorCode) as number | undefined,
    msg: String(msg || ErrorMsg || ''),
    data: readData(code === undefined ? (Data ?? data) : data),
  }
}

const formHeaders = {
  Accept: 'application/json',
  'Content-Type': 'application/x-www-form-urlencoded;charset=UTF-8',
}

/** How long an answer waits while the loading indicator is up, so that it never only flashes. */
const indicatorTime = 500

/** The keys of what was sent and has no answer yet. Nothing of what users have typed is kept for that. */
const unanswered = new Map<string, string>()

function fingerprint(text: string) {
  let hash = 5381
  for (let index = 0; index < text.length; index++) hash = Math.imul(hash, 33) ^ text.charCodeAt(index)
  return `${text.length}:${hash}`
}

/** Nothing when no usable answer comes. */
async function exchange(question: HttpRequest) {
  try {
    return readAnswer((await request(question)).data)
  } catch (error) {
    console.warn('request failed', question.url, error)
  }
}

/** The token with which a service has refused somebody whose session is over. */
let lapsed: string | undefined

/** Whether a service takes this session for over. It leads nobody to the sign-in page by itself. */
export const isSessionOver = () => Boolean(lapsed) && lapsed === getStorage('utoken')

async function send<T>(options: RequestOptions, leadsToSignIn: boolean): Promise<Reply<T>> {
  const method = (options.method ?? 'GET').toUpperCase()
  const headers = {
    'x-token': getStorage('utoken') ?? '',
    'x-user-id': String(getStorage('uid') ?? ''),
    ...(options.header ?? (method === 'POST' && !(options.data instanceof FormData) ? formHeaders : {})),
  }
  if (options.loading) showLoading(options.loading === true ? undefined : options.loading)

  const { isNew } = options
  const wish = isNew ? fingerprint(options.url + (isNew === true ? JSON.stringify(options.data) : isNew)) : ''
  const request_key = wish ? (unanswered.get(wish) ?? randomText()) : undefined
  if (request_key) unanswered.set(wish, request_key)

  const url = addressWith(options.url, { request_key })
  const ask = () => exchange({ url, method, headers, data: options.data })
  const answer = (await ask()) ?? (options.again ? await ask() : undefined)
  const isOver = answer !== undefined && isExpired(answer, leadsToSignIn)
  // Whoever signs in again sends it under the same key.
  if (answer && !isOver) unanswered.delete(wish)
  if (isOver && !leadsToSignIn) lapsed = headers['x-token']
  if (options.loading) {
    await wait(indicatorTime)
    hideLoading()
  }

  if (answer?.code === 0) {
    if (options.done) toast(options.done)
    return { ok: true, data: (answer.data ?? {}) as T }
  }
  if (answer && isOver) {
    const msg = expiryTexts[answer.msg] ?? answer.msg
    if (leadsToSignIn || !options.hideToast) toast(msg, { duration: 1000 })
    if (leadsToSignIn) leadToSignIn(800)
    return { ok: false, why: 'expired', msg }
  }

  const msg = answer ? refusal(options, answer.msg) : (options.failed ?? '网络异常，请稍后重试')
  if (!options.hideToast) toast(msg)
  return { ok: false, why: answer ? 'refused' : 'failed', msg, code: answer?.code }
}

const refusal = ({ refused }: RequestOptions, msg: string) =>
  typeof refused === 'function' ? refused(msg) : (refused ?? expiryTexts[msg] ?? msg)

/** Sends a request to the main server; `url` is the path below its base. */
export function apiaxios<T = unknown>(options: RequestOptions) {
  return send<T>({ ...options, url: settings.baseUrl + options.url }, true)
}

/** Sends a request to a whole address, such as one of the market or messaging service. */
export function apiaxios2<T = unknown>(options: RequestOptions) {
  return send<T>(options, false)
}

/** The main server marks an expired session by `reload`; some services only give the reason as text. */
function isExpired({ code, msg, data }: Answer, isMarked: boolean) {
  if (code === 0) return false
  if (!isMarked && msg in expiryTexts) return true
  const fields = Object.entries(data ?? {})
  return fields.length === 1 && fields[0][0] === 'reload' && fields[0][1] === true
}

const expiryTexts: Record<string, string> = {
  'Token is expired': '授权已过期请重新登录',
  "Couldn't handle this token:": 'token解析错误请重新登录',
  "That's not even a token": 'token解析错误请重新登录',
  'Token not active yet': 'token解析错误请重新登录',
}
