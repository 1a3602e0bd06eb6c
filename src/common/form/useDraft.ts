import { apiaxios, type Reply, type RequestOptions } from '@/common/request'
import { dialog } from '@/runtime/feedback'
import { randomText } from '@/runtime/random'

/**
 * Makes one record, whatever is changed in it between the tries: an answer that was lost may have been about older
 * content, which the record gives up then. `create` sends the name that it gets as `isNew`.
 */
export function newDraft<ID>(id?: ID) {
  const name = randomText()
  /** What the record may hold, as long as no answer has come. */
  const tried = new Set<string>()

  return async function store(
    content: string,
    create: (name: string) => Promise<Reply<ID>>,
    update: (id: ID) => Promise<Reply<unknown>>,
  ): Promise<Reply<ID>> {
    if (id === undefined) {
      tried.add(content)
      const reply = await create(name)
      if (!reply.ok) {
        if (reply.why === 'refused') tried.clear()
        return reply
      }
      id = reply.data
      if (tried.size === 1) return reply
    }
    const reply = await update(id)
    return reply.ok ? { ok: true, data: id } : reply
  }
}

/**
 * In place of `update`, for what can't be changed once it is published: its user looks which of their words those are.
 */
export const askToLook = (name: string) => async (): Promise<Reply<unknown>> => {
  const message = `${name}已发布。上次提交时没有收到回应，发布的可能是修改前的内容，请在列表中核对。`
  await dialog({ title: '提示', message, alert: true })
  return { ok: true, data: {} }
}

interface Endpoints {
  create: string
  update: string
  /** What the server calls the id. */
  idName?: 'ID' | '_id'
}

type Named<ID> = ID | { [name in 'id' | 'ID' | '_id']?: ID }

/** The record of the main server that a form makes, or changes where it has an `id`. Answers the id. */
export function useDraft<ID extends string | number>({ create, update, idName = 'ID' }: Endpoints, id?: ID) {
  const store = newDraft(id)

  return (record: object, options: Partial<RequestOptions> = {}) => {
    const content = JSON.stringify(record)
    return store(
      content,
      async isNew => {
        const reply = await apiaxios<Named<ID>>({
          url: create,
          method: 'POST',
          data: content,
          isNew,
          ...options,
        })
        if (!reply.ok) return reply
        const { data } = reply
        return { ok: true, data: typeof data === 'object' ? (data.id ?? data.ID ?? data._id)! : data }
      },
      known => {
        const data = JSON.stringify({ ...record, [idName]: known })
        return apiaxios({ url: update, method: 'PUT', ...options, data })
      },
    )
  }
}
