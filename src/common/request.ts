import { hideLoading, showLoading, toast } from '@/runtime/feedback'
import { addressWith, type HttpRequest, request, timeout } from '@/runtime/http'
import { wait } from '@/runtime/wait'
import { settings } from '@/store/settings'
import { noteExpiry, register } from './deed'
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
   * What makes it the same when it is sent again, if not all that is sent does: a part of it may be new at each try, or
   * have been changed. The answer may then be about its older form.
   */
  wish?: string
  /** A question is asked again when no answer comes: money or a right depends on it. What changes something always is. */
  again?: boolean
  /** For what money or a right depends on, and no tap can send once more: it is tried several times. */
  insists?: boolean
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
  code: number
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

/**
 * The main server answers {code, msg, data}, the services {ErrorCode, ErrorMsg, Data}. What speaks neither, such as a
 * gateway's error, says nothing about what has become of the request.
 */
function readAnswer(body: unknown): Answer {
  const { code, ErrorCode, msg, ErrorMsg, data, Data } = (body ?? {}) as Record<string, unknown>
  const known = code ?? ErrorCode
  if (typeof known !== 'number') throw new Error('This is no answer of the mall')
  return {
    code: known,
    msg: String(msg || ErrorMsg || ''),
    data: readData(code === undefined ? (Data ?? data) : data),
  }
}

export const formHeaders = {
  Accept: 'application/json',
  'Content-Type': 'application/x-www-form-urlencoded;charset=UTF-8',
}

/** How long an answer waits while the loading indicator is up, so that it never only flashes. */
const indicatorTime = 500

/** Shorter than this, in milliseconds, a second try is no use. */
const leastPatience = 3000

/** Before the third try, in milliseconds, and twice as long before each further one: a connection needs a moment. */
const pause = 500

/** Asks, as long as no answer comes up to `most` times, all within the time of one request. Fails when none comes. */
export async function exchange<T>(question: HttpRequest, most: number, read: (body: unknown) => T) {
  const end = Date.now() + timeout
  for (let tries = 1; ; tries++) {
    if (tries > 2) await wait(pause * 2 ** (tries - 3))
    try {
      return read((await request({ ...question, patience: end - Date.now() })).data)
    } catch (error) {
      console.warn('request failed', question.url, error)
      if (tries === most || end - Date.now() < leastPatience) throw error
    }
  }
}

/** Services take some questions only as a POST, and some changes as a GET: their names tell. A code is sent, not asked for. */
const isQuestion = (method: string, path: string) =>
  method === 'GET'
    ? !/\/(create|update)\w*$/i.test(path)
    : /\/(shopnotification|wechatQuery|query|get(?!MessageCode)|find|sum)\w*$/i.test(path)

/** Tells apart what is sent, files too. */
const contentOf = (data: HttpRequest['data']) =>
  JSON.stringify(data instanceof FormData ? [...data] : data, (_, value) =>
    value instanceof File ? [value.name, value.size, value.lastModified] : value,
  )

async function send<T>(options: RequestOptions, leadsToSignIn: boolean): Promise<Reply<T>> {
  const method = (options.method ?? 'GET').toUpperCase()
  const headers = {
    'x-token': getStorage('utoken') ?? '',
    'x-user-id': String(getStorage('uid') ?? ''),
    ...(options.header ?? (method === 'POST' && !(options.data instanceof FormData) ? formHeaders : {})),
  }
  if (options.loading) showLoading(options.loading === true ? undefined : options.loading)

  const [path, query = ''] = options.url.split('?')
  const wish = options.wish ?? query + contentOf(options.data)
  const written = isQuestion(method, path) ? undefined : register(path, wish)
  const url = addressWith(options.url, { request_key: written?.key })
  const most = options.insists ? 5 : written || options.again ? 2 : 1
  const question = { url, method, headers, data: options.data }
  const answer = await exchange(question, most, readAnswer).catch(() => undefined)
  const isOver = answer !== undefined && isExpired(answer, leadsToSignIn)
  if (isOver) noteExpiry()
  if (!answer || isOver) written?.settle('unknown')
  else written?.settle(answer.code === 0 ? 'done' : 'refused')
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
