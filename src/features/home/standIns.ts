import type { LoadGoods } from './mallHosts'

/** The goods of a category; where it has none, others stand in for them. */
export function withStandIns(own: LoadGoods, others: LoadGoods): LoadGoods {
  /** Whether a category is empty, as its first page says. Pages that are asked for beside that one wait for it. */
  const empty = new Map<unknown, Promise<boolean | undefined>>()

  return async filter => {
    const { first_id, ...everywhere } = filter
    if (!first_id) return own(filter)
    const known = empty.get(first_id)
    if (filter.page > 1) return (await known) ? others(everywhere) : own(filter)

    const first = own(filter)
    const isEmpty = first.then(reply => (reply.ok ? !reply.data.list?.length : known))
    empty.set(first_id, isEmpty)
    const reply = await first
    return reply.ok && (await isEmpty) ? others(everywhere) : reply
  }
}
