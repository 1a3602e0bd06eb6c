/** Fields of a form that belong together. */
export interface Section<V> {
  title?: string
  note?: string
  fields: readonly (keyof V)[]
}
