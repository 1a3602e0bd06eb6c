/** One of the values that a field may take, and what the user reads for it. */
export interface Option<T = string | number> {
  value: T
  text: string
}

/** Options of a list of names, whose values are the names' places in it. */
export const optionsOf = (names: readonly string[]): Option<number>[] =>
  names.map((text, value) => ({ value, text }))
