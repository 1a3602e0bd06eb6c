/** A figure always with two decimals; a large one in units of ten thousand. */
export const figure = (value: number, unit = '') =>
  value >= 10_000 ? `${(value / 10_000).toFixed(2)}万${unit}` : `${value.toFixed(2)}${unit}`
