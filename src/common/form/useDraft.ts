import type { PageOf } from '@/common/usePagedList'
import { apiaxios, type Reply, type RequestOptions } from '@/common/request'
import { dialog } from '@/runtime/feedback'

/**
 * Makes one record, whatever is changed in it between the tries: an answer that was lost may have been about older
 * content, which the record gives up then. `create` sends a `wish` that its content doesn't change.
 */
export function newDraft<ID>(id?: ID) {
  /** What the record may hold, as long as no answer has come. */
  const tried = new Set<string>()
  let stored: string | undefined

  return async function store(
    content: string,
    create: () => Promise<Reply<ID | undefined>>,
    /** Without an id, `tried` tells what the record may hold. */
    update: (id: ID | undefined, tried: string[]) => Promise<Reply<unknown>>,
  ): Promise<Reply<ID | undefined>> {
    if (content === stored) return { ok: true, data: id }
    if (id === undefined) {
      tried.add(content)
      const reply = await create()
      if (!reply.ok) {
        if (reply.why === 'refused') tried.delete(content)
        return reply
      }
      id = reply.data
      if (tried.size === 1) {
        stored = content
        return reply
      }
    }
    const reply = await update(id, [...tried])
    if (!reply.ok) return reply
    stored = content
    return { ok: true, data: id }
  }
}

/**
 * In place of `update`, for what can't be changed once it is handed in: its user looks which of their words those are.
 */
export const askToLook = (name: string) => async (): Promise<Reply<unknown>> => {
  const message = `${name}已提交。上次提交时没有收到回应，生效的可能是修改前的内容，请核对。`
  await dialog({ title: '提示', message, alert: true })
  return { ok: true, data: {} }
}

interface Endpoints {
  create: string
  update: string
  /** What the server calls the id. */
  idName?: 'ID' | '_id'
  /** Lists the user's records, where a new one's id is not answered. */
  list?: () => Promise<Reply<PageOf<object>>>
}

type Named<ID> = ID | { [name in 'id' | 'ID' | '_id']?: ID }

/** Whether a listed record holds this; what a list doesn't tell is left out of account. */
const holds = (record: object, content: string) => {
  const told = record as Record<string, unknown>
  return Object.entries(JSON.parse(content)).every(
    ([name, value]) => name === 'ID' || told[name] === undefined || String(told[name]) === String(value),
  )
}

/** The record of the main server that a form makes, or changes where it has an `id`. Answers the id, if that is known. */
export function useDraft<ID extends string | number>(
  { create, update, idName = 'ID', list }: Endpoints,
  id?: ID,
) {
  const store = newDraft(id)

  async function find(tried: string[]): Promise<Reply<ID | undefined>> {
    const reply = list ? await list() : undefined
    if (!reply?.ok) return reply ?? { ok: true, data: undefined }
    const rows = reply.data.list?.filter(row => tried.some(content => holds(row, content))) ?? []
    const ids = rows.map(row => (row as { [name in typeof idName]: ID })[idName])
    // An older record may hold the same.
    return {
      ok: true,
      data: ids.reduce<ID | undefined>((a, b) => (a !== undefined && a > b ? a : b), undefined),
    }
  }

  return (record: object, { wish = 'new', ...options }: Partial<RequestOptions> = {}) => {
    const content = JSON.stringify(record)
    return store(
      content,
      async () => {
        const reply = await apiaxios<Named<ID>>({
          url: create,
          method: 'POST',
          data: content,
          wish,
          ...options,
        })
        if (!reply.ok) return reply
        const { data } = reply
        return { ok: true, data: typeof data === 'object' ? (data.id ?? data.ID ?? data._id) : data }
      },
      async (known, tried) => {
        const found: Reply<ID | undefined> =
          known === undefined ? await find(tried) : { ok: true, data: known }
        if (!found.ok) return found
        const data = JSON.stringify({ ...record, [idName]: found.data })
        return apiaxios({ url: update, method: 'PUT', ...options, data })
      },
    )
  }
}
