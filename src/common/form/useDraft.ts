import type { PageOf } from '@/common/usePagedList'
import { apiaxios, type Reply, type RequestOptions } from '@/common/request'
import { dialog } from '@/runtime/feedback'
import { randomText } from '@/runtime/random'

/**
 * Saves a form that may be edited between two taps. `create` sends the draft's `fingerprint`, so that all its tries have
 * one idempotency key and a server that honours keys creates one record. That record may hold the content of an earlier
 * try, so `update` follows whenever the tries differed.
 */
export function newDraft<ID>(id?: ID) {
  const fingerprint = randomText()
  /** The contents that `create` has sent and the server has not refused. */
  const tried = new Set<string>()
  /** The content that the server is known to hold. */
  let stored: string | undefined

  return async function store(
    content: string,
    /** `mayExist` when an earlier try had no answer. */
    create: (fingerprint: string, mayExist: boolean) => Promise<Reply<ID | undefined>>,
    /** `id` is missing when the server doesn't answer one. */
    update: (id: ID | undefined, tried: string[]) => Promise<Reply<unknown>>,
  ): Promise<Reply<ID | undefined>> {
    if (content === stored) return { ok: true, data: id }
    stored = undefined
    const isNew = id === undefined
    if (isNew) {
      const mayExist = tried.size > 0
      tried.add(content)
      const reply = await create(fingerprint, mayExist)
      if (!reply.ok) {
        if (reply.why === 'refused') tried.delete(content)
        return reply
      }
      id = reply.data
    }
    if (!isNew || tried.size > 1) {
      const reply = await update(id, [...tried])
      if (!reply.ok) return reply
    }
    stored = content
    return { ok: true, data: id }
  }
}

/** The `update` of a record that can't be changed: it asks the user to check which version was saved. */
export const askToLook = (name: string) => async (): Promise<Reply<unknown>> => {
  const message = `${name}已提交。上次提交时没有收到回应，生效的可能是修改前的内容，请核对。`
  await dialog({ title: '提示', message, alert: true })
  return { ok: true, data: {} }
}

interface Endpoints<ID> {
  create: string
  update: string
  /** What the server calls the id. */
  idName?: 'ID' | '_id'
  /** Lists the user's records, for a `create` that answers no id. */
  list?: () => Promise<Reply<PageOf<object>>>
  /** Reads the record, for an `update` that takes more fields than the form has. */
  read?: (id: ID) => Promise<Reply<object | undefined>>
}

type Named<ID> = ID | { [name in 'id' | 'ID' | '_id']?: ID }

/** Whether a listed record has this content, in the fields that the list gives. */
const matches = (record: object, content: string) => {
  const listed = record as Record<string, unknown>
  return Object.entries(JSON.parse(content)).every(
    ([name, value]) => name === 'ID' || listed[name] === undefined || String(listed[name]) === String(value),
  )
}

/** Lays a form's content over a record. Servers read names in any case, so each field must go in one spelling only. */
function merged(record: object, content: string) {
  const changes: object = JSON.parse(content)
  const names = Object.keys(changes).map(name => name.toLowerCase())
  const others = Object.entries(record).filter(([name]) => !names.includes(name.toLowerCase()))
  return { ...Object.fromEntries(others), ...changes }
}

/** `newDraft` for a record of the main server: creates it, or updates the one with this `id`. Answers the id, if known. */
export function useDraft<ID extends string | number>(
  { create, update, idName = 'ID', list, read }: Endpoints<ID>,
  id?: ID,
) {
  const store = newDraft(id)

  async function findId(tried: string[]): Promise<Reply<ID | undefined>> {
    const reply = list ? await list() : undefined
    if (!reply?.ok) return reply ?? { ok: true, data: undefined }
    const rows = reply.data.list?.filter(row => tried.some(content => matches(row, content))) ?? []
    const ids = rows.map(row => (row as { [name in typeof idName]: ID })[idName])
    // An older record may have the same content: the newest is ours.
    return { ok: true, data: ids.sort((a, b) => (a > b ? 1 : -1)).at(-1) }
  }

  return (record: object, { fingerprint = '', ...options }: Partial<RequestOptions> = {}) => {
    const content = JSON.stringify(record)

    async function sendCreate(draft: string): Promise<Reply<ID | undefined>> {
      const sent = { url: create, method: 'POST', data: content, fingerprint: draft + fingerprint }
      const reply = await apiaxios<Named<ID>>({ ...sent, ...options })
      if (!reply.ok) return reply
      const { data } = reply
      return { ok: true, data: typeof data === 'object' ? (data.id ?? data.ID ?? data._id) : data }
    }

    async function sendUpdate(id: ID | undefined, tried: string[]): Promise<Reply<unknown>> {
      if (id === undefined) {
        const found = await findId(tried)
        // Without a record of an earlier try there is nothing to correct.
        if (!found.ok || found.data === undefined) return found
        id = found.data
      }
      const current = await read?.(id)
      if (current && !current.ok) return current
      const data = JSON.stringify({ ...merged(current?.data ?? {}, content), [idName]: id })
      return apiaxios({ url: update, method: 'PUT', ...options, data })
    }

    return store(content, sendCreate, sendUpdate)
  }
}
