/** The hours, minutes, seconds and tenths of a second that are left of the local day. */
export function untilMidnight(now: Date) {
  const midnight = new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1)
  const tenths = Math.floor((midnight.getTime() - now.getTime()) / 100)
  const seconds = Math.floor(tenths / 10)
  const two = (count: number) => String(count).padStart(2, '0')
  return [
    two(Math.floor(seconds / 3600)),
    two(Math.floor(seconds / 60) % 60),
    two(seconds % 60),
    String(tenths % 10),
  ]
}
