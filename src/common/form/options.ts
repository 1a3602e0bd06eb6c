/** One of the values that a field may take, and what the user reads for it. */
export interface Option<T = string | number> {
  value: T
  text: string
}
