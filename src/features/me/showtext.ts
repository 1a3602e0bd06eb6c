/** Large figures are told in units of ten thousand; "--" is one that is not known. */
export function showtext(figure?: number) {
  if (figure === undefined) return '--'
  return figure > 10_000 ? `${(figure / 10_000).toFixed(2)}万` : String(figure)
}
