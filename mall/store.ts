import { flag, type Input, number, text } from './input'

export interface Row {
  ID: number
}

/** A record before the table has given it its ID and the time. */
export type New<T> = Omit<T, 'ID' | 'CreatedAt'> & { CreatedAt?: string }

/** The records of one kind, in the order they were made. */
export class Table<T extends Row> {
  private rows = new Map<number, T>()
  private lastId = 0

  constructor(private now: () => number) {}

  /** Takes in records that have their IDs already. */
  fill(rows: T[]) {
    for (const row of structuredClone(rows)) this.put(row)
  }

  private put(row: T) {
    this.rows.set(row.ID, row)
    this.lastId = Math.max(this.lastId, row.ID)
    return row
  }

  all = () => [...this.rows.values()]
  find = (id: unknown) => this.rows.get(number(id))
  create = (fields: New<T>) =>
    this.put({
      CreatedAt: new Date(this.now()).toISOString(),
      ...fields,
      ID: this.lastId + 1,
    } as unknown as T)
  delete = (id: unknown) => this.rows.delete(number(id))

  update(id: unknown, fields: Partial<T>) {
    const row = this.find(id)
    return row && Object.assign(row, fields)
  }
}

export type RowOf<T> = T extends Table<infer R> ? R : never

/** Makes an empty table on the mall's clock. */
export type TableOf = <T extends Row>() => Table<T>

export interface ListRules<T> {
  /** Parameters that narrow the list; an empty one narrows nothing. */
  filters?: Record<string, (row: T, value: string) => boolean>
  /** The sort fields that a caller may name, and where they stand in the row. */
  sorts?: Record<string, keyof T>
}

/** Filters, sorts and pages rows as a request asks. Without a page size the list is whole. */
export function list<T>(rows: T[], input: Input, { filters = {}, sorts = {} }: ListRules<T> = {}) {
  const asked = Object.entries(filters).filter(([name]) => text(input[name]) !== '')
  const found = rows.filter(row => asked.every(([name, fits]) => fits(row, text(input[name]))))

  const order = ['', '_sec'].flatMap(level => {
    const name = text(input[`order_field${level}`])
    const field = Object.hasOwn(sorts, name) && sorts[name]
    return field ? [{ field, sign: flag(input[`order_desc_sort${level}`]) ? -1 : 1 }] : []
  })
  if (order.length) {
    found.sort((a, b) => {
      for (const { field, sign } of order) {
        if (a[field] !== b[field]) return a[field] > b[field] ? sign : -sign
      }
      return 0
    })
  }

  const page = Math.max(1, number(input.page))
  const pageSize = number(input.pageSize ?? input.rows) || found.length
  return { list: found.slice((page - 1) * pageSize, page * pageSize), total: found.length, page, pageSize }
}
