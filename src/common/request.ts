import { hideLoading, showLoading, toast } from '@/runtime/feedback'
import { addressWith, type HttpRequest, request, timeout } from '@/runtime/http'
import { wait } from '@/runtime/wait'
import { settings } from '@/store/settings'
import { beginWrite, noteKeySupport, noteSessionExpiry, supportsKeys, trackWrite } from './idempotency'
import { leadToSignIn } from './leadToSignIn'
import { getStorage, stayingUser } from './session'

export type Reply<T> =
  | { ok: true; data: T }
  /** `expired`: the session has ended, so that asking again is no use. `apiaxios` leads to the sign-in page then. */
  | { ok: false; why: 'refused' | 'failed' | 'expired'; msg: string; /** Of a refusal. */ code?: number }

interface RetryOptions {
  /** A read is retried once when no answer comes: for those that money or a right depends on. */
  retry?: boolean
  /** A write that only sets a value, so that it can be retried at any server. Others need a server that honours keys. */
  idempotent?: boolean
  /** Follows from an action that is done, so that no tap can send it again: it is retried longer, where that is safe. */
  followUp?: boolean
  /** Identifies a write across taps, in place of its content. The answer may then be to the content of an earlier tap. */
  fingerprint?: string
}

export interface RequestOptions extends RetryOptions {
  url: string
  method?: string
  /** An object is form-encoded on POST and JSON on PUT and DELETE; a text and a form with files go unchanged. */
  data?: HttpRequest['data']
  header?: Record<string, string>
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
 * The main server answers {code, msg, data}, the services {ErrorCode, ErrorMsg, Data}. Anything else, such as a
 * gateway's error, counts as no answer: the request may or may not have been applied.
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

/** With less time left than this, in milliseconds, a retry is no use. */
const leastPatience = 3000

/** The backoff before the third try, in milliseconds; it doubles before each further one. */
const backoff = 500

/** Sends until an answer comes or `mayRetry` says no, all within the time-out of one request. */
async function withRetries<T>(
  sent: HttpRequest,
  read: (body: unknown) => T,
  mayRetry: (tries: number) => boolean,
) {
  const end = Date.now() + timeout
  for (let tries = 1; ; tries++) {
    if (tries > 2) await wait(backoff * 2 ** (tries - 3))
    try {
      const { headers, data } = await request({ ...sent, patience: end - Date.now() })
      noteKeySupport(sent.url, headers)
      return read(data)
    } catch (error) {
      console.warn('request failed', sent.url, error)
      if (!mayRetry(tries) || end - Date.now() < leastPatience) throw error
    }
  }
}

/** Servers take some reads as a POST and some writes as a GET, so the name decides. `getMessageCode` sends an SMS. */
const isRead = (method: string, path: string) =>
  method === 'GET'
    ? !/\/(create|update)\w*$/i.test(path)
    : /\/(shopnotification|wechatQuery|query|get(?!MessageCode)|find|sum)\w*$/i.test(path)

/** A body as text; a file counts by its name, size and date. */
const serialise = (data: HttpRequest['data']) =>
  JSON.stringify(data instanceof FormData ? [...data] : data, (_, value) =>
    value instanceof File ? [value.name, value.size, value.lastModified] : value,
  )

/** Sends a request, and retries it where that is safe. Rejects when no answer comes that `read` accepts. */
export function exchange<T extends { code: number }>(
  sent: HttpRequest & { method: string },
  read: (body: unknown) => T,
  options: RetryOptions,
) {
  const [path] = sent.url.split('?')
  const { retry, idempotent, followUp } = options
  const repeats = () =>
    withRetries(sent, read, tries => tries < triesOf(options) && Boolean(retry || idempotent || followUp))
  if (isRead(sent.method, path)) return repeats()
  const end = beginWrite(followUp)
  return (idempotent ? repeats() : sendOnce(sent, read, options)).finally(end)
}

const triesOf = ({ followUp }: RetryOptions) => (followUp ? 5 : 2)

/** Sends a write that must not be applied twice. */
async function sendOnce<T extends { code: number }>(
  sent: HttpRequest,
  read: (body: unknown) => T,
  options: RetryOptions,
) {
  const [path, query = ''] = sent.url.split('?')
  const { followUp, fingerprint = query + serialise(sent.data) } = options
  const write = trackWrite({ path, fingerprint, isFollowUp: followUp })
  if (write.outcome === 'done') return write.answer as T
  try {
    const url = addressWith(sent.url, { request_key: write.key })
    const mayRetry = (tries: number) => tries < triesOf(options) && supportsKeys(path)
    const answer = await withRetries({ ...sent, url }, read, mayRetry)
    Object.assign(write, { outcome: answer.code === 0 ? 'done' : 'refused', answer })
    return answer
  } catch (error) {
    write.outcome = 'lost'
    throw error
  }
}

async function send<T>(options: RequestOptions, leadsToSignIn: boolean): Promise<Reply<T>> {
  const method = (options.method ?? 'GET').toUpperCase()
  const token = getStorage('utoken') ?? ''
  const headers = {
    'x-token': token,
    'x-user-id': String(getStorage('uid') ?? ''),
    ...(options.header ?? (method === 'POST' && !(options.data instanceof FormData) ? formHeaders : {})),
  }
  if (options.loading) showLoading(options.loading === true ? undefined : options.loading)

  const { url, data } = options
  const isSameUser = stayingUser()
  const answer = await exchange({ url, method, headers, data }, readAnswer, options).catch(() => undefined)
  const isOver = answer !== undefined && isSameUser() && isExpired(answer, leadsToSignIn)
  const isRenewed = headers['x-token'] === token && (getStorage('utoken') ?? token) !== token
  // Nothing came of it, and its user has signed in again since.
  if (isOver && isRenewed) return send(options, leadsToSignIn)
  if (isOver) noteSessionExpiry()
  if (options.loading) {
    await wait(indicatorTime)
    hideLoading()
  }
  // A late answer to somebody who has signed out: their records are not for who uses the app now, nor is their session's end.
  if (!isSameUser()) return { ok: false, why: 'expired', msg: '' }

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
  // Whoever waits for it hears of a refusal also when the server gives no reason.
  if (!options.hideToast) toast(msg || (options.loading ? '操作失败' : ''))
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
