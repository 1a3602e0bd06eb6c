/** The curve's own units: it is as wide as its place. */
export const width = 340
export const height = 150
const [left, right, top, bottom] = [30, 14, 14, 26]

/** The next round number above, in steps that people count in. */
export function roundUp(value: number) {
  const least = Math.max(value, 4)
  const unit = 10 ** Math.floor(Math.log10(least))
  return [1, 2, 4, 5, 10].map(step => step * unit).find(step => step >= least)!
}

/** Where each count stands, and the lines behind them. */
export function curveOf(counts: number[]) {
  const most = roundUp(Math.max(0, ...counts))
  const step = (width - left - right) / Math.max(1, counts.length - 1)
  const y = (count: number) => top + (1 - count / most) * (height - top - bottom)
  return {
    points: counts.map((count, index) => ({ x: left + index * step, y: y(count) })),
    lines: [0, most / 2, most].map(count => ({ count, y: y(count) })),
  }
}
