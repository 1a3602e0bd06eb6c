import type { FastifyInstance, FastifyRequest } from 'fastify'
import { allFields, fields, type Input, inputOf, type Shape, text } from './input'
import type { Mall } from './mall'
import { Refusal } from './replies'
import { sideOf, type Sides, type Speaker } from './speaker'
import { list, type ListRules, type New, type Row, type Table } from './store'

interface Crud<T extends Row, F extends keyof T> {
  /** Whose a record is: nobody else changes it, nor sees it unless `isPublic`. */
  sides: (row: T) => Sides
  /** Everybody may read the records, guests too. */
  isPublic?: boolean
  /** What a caller may write. */
  fields: Shape<Pick<T, F>>
  /** The rest of a new record: above all whose it is. */
  born: (speaker: Speaker) => Omit<New<T>, F>
  rules?: ListRules<T>
  /** The routes that exist. A path may name another method than the usual one: "POST /user/getthings". */
  list?: string
  /** With the name under which the answer holds the record. */
  find?: [path: string, name: string]
  create?: string
  update?: string
  /** Takes `ID` or `id`, or several in `ids`. */
  delete?: string
}

/** The plain routes of a table. What needs more than this is written by hand, with `speaker` and `sideOf`. */
export function crud<T extends Row, F extends keyof T>(
  app: FastifyInstance,
  { speaker }: Mall,
  table: Table<T>,
  { sides, isPublic, fields: shape, born, rules, ...routes }: Crud<T, F>,
) {
  function on(
    usual: string,
    route: string | undefined,
    answer: (input: Input, r: FastifyRequest) => unknown,
  ) {
    if (!route) return
    const [url, method = usual] = route.split(' ').reverse()
    app.route({ method, url, handler: async request => answer(inputOf(request), request) })
  }
  /** A stranger's record and a missing one look alike. */
  function own(request: FastifyRequest, id: unknown) {
    const asking = speaker(request)
    const row = table.find(id)
    if (!row || !sideOf(asking, sides(row))) throw new Refusal('记录不存在')
    return row
  }

  on('GET', routes.list, (input, request) => {
    if (isPublic) return list(table.all(), input, rules)
    const asking = speaker(request)
    const seen = table.all().filter(row => sideOf(asking, sides(row)))
    return list(seen, input, rules)
  })

  on('GET', routes.find?.[0], (input, request) => {
    const row = isPublic ? table.find(input.ID) : own(request, input.ID)
    if (!row) throw new Refusal('记录不存在')
    return { [routes.find![1]]: row }
  })

  on('POST', routes.create, (input, request) => {
    const asking = speaker(request)
    const row = { ...allFields(input, shape), ...born(asking) } as unknown as New<T>
    if (!sideOf(asking, sides(row as T))) throw new Refusal('没有权限')
    const made = table.create(row)
    return { ...made, id: made.ID }
  })

  on('PUT', routes.update, (input, request) => {
    const { ID } = own(request, input.ID)
    return table.update(ID, fields(input, shape) as Partial<T>)
  })

  on('DELETE', routes.delete, (input, request) => {
    const ids = text(input.ids ?? input.ID ?? input.id).split(',')
    for (const { ID } of ids.map(id => own(request, id))) table.delete(ID)
    return {}
  })
}
